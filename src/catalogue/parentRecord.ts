import { useEffect, useState } from 'react';

import type { CatalogKind } from '../core/catalogRefs';
import { isAbortError } from '../core/errors';
import { logger } from '../core/logger';
import type { LocaleCode } from '../i18n/locales';
import { type CatalogRecordByKind, fetchCatalogRecord } from '../titles/records';

/**
 * The record that a page of its credits, episodes or seasons hangs under, once it's there. The page works without it,
 * so a failure is only logged.
 */
export function useParentRecord<K extends CatalogKind>(
  kind: K | undefined,
  ref: string,
  locale: LocaleCode,
  log: { namespace: string; message: string },
): CatalogRecordByKind[K] | null {
  const [read, setRead] = useState<{ ref: string; record: CatalogRecordByKind[K] } | null>(null);
  const { namespace, message } = log;

  useEffect(() => {
    if (!kind) return;
    const token = new AbortController();
    fetchCatalogRecord(kind, ref, locale, { signal: token.signal }).then(
      (answer) => {
        if (!token.signal.aborted && answer.kind === 'ok') setRead({ ref, record: answer.data });
      },
      (error) => {
        if (!token.signal.aborted && !isAbortError(error)) logger.warn(namespace, message, error);
      },
    );
    return () => token.abort();
  }, [kind, ref, locale, namespace, message]);

  return read?.ref === ref ? read.record : null;
}
