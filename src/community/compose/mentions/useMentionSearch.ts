import { useEffect, useState } from 'react';

import { logger } from '../../../core/logger';
import { MENTION_PICKER } from '../../../design/tables/surfaces';
import type { LocaleCode } from '../../../i18n/locales';
import { fetchCommunityMentions } from '../../model/client/reads';
import type { CommunityMentionPicker } from '../../model/records/findings';

const PAUSE_MS = 220;

export type MentionSearch = {
  /** What was found for the words that stand there now; null is a failed search, undefined a search under way. */
  found: CommunityMentionPicker | null | undefined;
  isRetrying: boolean;
  retry(): void;
  forget(): void;
};

/** Looks up what can be mentioned once the typing pauses. Null looks up nothing. */
export function useMentionSearch(query: string | null, locale: LocaleCode): MentionSearch {
  const [last, setLast] = useState<{ query: string; found: CommunityMentionPicker | null } | null>(null);
  const [retries, setRetries] = useState(0);
  const [isRetrying, setRetrying] = useState(false);

  useEffect(() => {
    if (query === null) return;
    const token = new AbortController();
    const { signal } = token;
    const keep = (found: CommunityMentionPicker | null) => {
      setRetrying(false);
      setLast({ query, found });
    };
    const fail = (error: unknown) => {
      logger.warn('CommunityMentions', "The mention picker's read failed", error);
      keep(null);
    };
    const search = () =>
      fetchCommunityMentions(query, MENTION_PICKER.rowsPerScope, { locale, signal }).then(
        (found) => signal.aborted || keep(found),
        (error) => signal.aborted || fail(error),
      );
    const timer = setTimeout(search, PAUSE_MS);
    return () => {
      clearTimeout(timer);
      token.abort();
    };
  }, [query, locale, retries]);

  return {
    found: last?.query === query ? last.found : undefined,
    isRetrying,
    retry() {
      setRetrying(true);
      setRetries((count) => count + 1);
    },
    forget: () => setLast(null),
  };
}
