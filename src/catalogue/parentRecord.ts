import type { CatalogKind } from '../core/catalogRefs';
import type { Warning } from '../core/logger';
import { useRead } from '../core/state/useRead';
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
  warning: Warning,
): CatalogRecordByKind[K] | null {
  const read = async (signal: AbortSignal) => {
    const answer = kind && (await fetchCatalogRecord(kind, ref, locale, { signal }));
    return answer?.kind === 'ok' ? answer.data : null;
  };
  return useRead(kind ? ref : null, read, { again: locale, warning }).value;
}
