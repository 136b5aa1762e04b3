/*
 * Loads the quick replies of one context and holds them together with the key they were read for.
 * A changed context, language or reading number gives a new key, and what is held under the old
 * one is no longer returned.
 */
import { useEffect, useState } from 'react';

import { errorMessage, isAbortError } from '../../../../core/errors';
import { logger } from '../../../../core/logger';
import { useDoubts } from '../../../../core/state/inDoubt';
import type { LocaleCode } from '../../../../i18n/locales';
import type { CommunityQuickReplyPage } from '../../../model/rules/quickReplies';
import { listCommunityQuickReplies } from './quickRepliesApi';

type Held = { key: string; list: CommunityQuickReplyPage | null; error: string | null };

/** The quick replies of one place, read anew at each opening; what was read last stays in sight meanwhile. */
export function useQuickReplyList(
  locale: LocaleCode,
  context: string,
  enabled: boolean,
  /** With another number, the list that was read is out of date. */
  readings: number,
): Pick<Held, 'list' | 'error'> {
  // For example, 'REQUEST|en|0' becomes 'REQUEST|en|1' after a write, and the list is null until
  // the new answer arrives.
  const key = [context, locale, readings].join('|');
  const [held, setHeld] = useState<Held>({ key, list: null, error: null });

  const doubts = useDoubts();
  useEffect(() => {
    if (!enabled) return;
    const token = new AbortController();
    listCommunityQuickReplies(context, { locale, signal: token.signal }).then(
      (list) => token.signal.aborted || setHeld({ key, list, error: null }),
      (error: unknown) => {
        // A read that was replaced or left behind is no failure, so it is neither logged nor
        // shown.
        if (token.signal.aborted || isAbortError(error)) return;
        logger.warn('CommunityQuickReplies', 'the quick replies did not load', error);
        // Under the same key an earlier list stays beside the error; one from another key is
        // dropped.
        setHeld((now) => ({
          key,
          list: now.key === key ? now.list : null,
          error: errorMessage(error, locale),
        }));
      },
    );
    return () => token.abort();
  }, [key, context, locale, enabled, doubts]);

  return held.key === key ? held : { list: null, error: null };
}
