import { useState } from 'react';

import { isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';
import type { NumberedPage } from '../../core/state/paging';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';
import { usePagedList } from '../../lists/paged/pagedList';
import { COLLECTION_SORT_DEFAULT, type CollectionSort } from '../browsing';
import { browseCollections } from '../collectionsApi';
import type { CollectionRecord } from '../records';

/** What the last first page was about: an empty one is worded by it. */
type Facts = { hasQuery: boolean; trending: boolean; anyPublic?: boolean };

/** Everybody's public collections, by their order and by words to look for. */
export function useBrowseList(locale: LocaleCode, pageSize: number) {
  const toast = useToast();
  const [sort, setSort] = useState<CollectionSort>(COLLECTION_SORT_DEFAULT);
  const [query, setQuery] = useState('');
  const [facts, setFacts] = useState<Facts>({ hasQuery: false, trending: true });

  const list = usePagedList<CollectionRecord>(
    async (page, signal) => {
      const asked = { sort, q: query || undefined, page, size: pageSize };
      const answer = await browseCollections(asked, { signal, locale });
      if (page === 0) {
        const anyPublic = await probeAnyPublic(answer, { sort, query, locale, signal });
        if (!signal.aborted) setFacts({ hasQuery: query !== '', trending: sort === 'trending', anyPublic });
      }
      return answer;
    },
    {
      queryKey: `${sort}|${query}|${pageSize}`,
      keyOf: ({ id }) => id,
      pageSize,
      locale,
      keepRowsOnQueryChange: true,
      onRefreshError: (message) => toast.show(message, { tone: 'error' }),
    },
  );
  return { list, sort, setSort, setQuery, facts };
}

/** Nothing trending may still mean that there are collections. Undefined where nobody needs to know, or can. */
async function probeAnyPublic(
  { items }: NumberedPage<CollectionRecord>,
  {
    sort,
    query,
    ...options
  }: { sort: CollectionSort; query: string; locale: LocaleCode; signal: AbortSignal },
): Promise<boolean | undefined> {
  if (items.length > 0 || query) return undefined;
  if (sort !== 'trending') return false;
  try {
    return (await browseCollections({ sort: 'newest', page: 0, size: 1 }, options)).totalElements > 0;
  } catch (error) {
    if (isAbortError(error)) throw error;
    logger.warn('CollectionsBrowseScreen', 'any-public probe failed', error);
    return undefined;
  }
}
