import { useEffect, useLayoutEffect, useState } from 'react';

import { errorMessage } from '../../core/errors';
import { logger } from '../../core/logger';
import { createPages, NO_PAGES, type Pages } from '../../core/state/pages';
import { createStore, patchStore, useStore } from '../../core/state/store';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { hasMoreCatalogPages } from '../listings';
import type { CatalogReadResult } from '../records';
import type { CursorPage } from '../types';

/** What a page says beside its items is the listing's own. */
type Page<T, More> = CursorPage<T> & More;
type Answer<T, More> = CatalogReadResult<Page<T, More>>;

type Listing<T, More> = {
  items: T[];
  /** What the first page said beside its items; null where the record isn't there. */
  firstPage: Page<T, More> | null;
  lastPage: Page<T, More> | null;
  absence: Exclude<Answer<T, More>, { kind: 'ok' }> | null;
};

export type CursorPagesSource<T, More> = {
  read: (cursor: string | undefined, signal: AbortSignal) => Promise<Answer<T, More>>;
  locale: LocaleCode;
  log: { namespace: string; first: string; next: string };
  /** Given: what a later page repeats is left out. */
  keyOf?: (item: T) => string;
};

const NOTHING = { items: [], firstPage: null, lastPage: null, absence: null };

const LATER_PAGE_ABSENT = new Error('The listing went away between two of its pages');

const cursorOf = ({ lastPage }: { lastPage: CursorPage<unknown> | null }) =>
  hasMoreCatalogPages(lastPage) ? (lastPage?.nextCursor ?? null) : null;

/** A catalogue listing read page after page, each page naming the next. */
function createCursorPages<T, More>(source: () => CursorPagesSource<T, More>) {
  const state = createStore<Pages<Listing<T, More>>>(NO_PAGES);
  const pages = createPages<Listing<T, More>, Answer<T, More>>(state, {
    async read(held, signal) {
      const answer = await source().read((held && cursorOf(held)) ?? undefined, signal);
      if (held && answer.kind !== 'ok') throw LATER_PAGE_ABSENT;
      return answer;
    },
    join(held, answer) {
      if (answer.kind !== 'ok') return { ...NOTHING, absence: answer };
      const { data } = answer;
      if (!held) return { items: data.items, firstPage: data, lastPage: data, absence: null };
      const { keyOf } = source();
      const known = keyOf && new Set(held.items.map(keyOf));
      const fresh = data.items.filter((item) => !(keyOf && known?.has(keyOf(item))));
      return { ...held, items: [...held.items, ...fresh], lastPage: data };
    },
    hasMore: (held) => cursorOf(held) !== null,
    fail(error, reading) {
      const { log, locale } = source();
      if (error === LATER_PAGE_ABSENT) return { moreError: t(locale, 'common.unexpectedError') };
      const message = errorMessage(error, locale);
      logger.warn(log.namespace, reading === 'more' ? log.next : log.first, error);
      return reading === 'more' ? { moreError: message } : { phase: 'error', error: message };
    },
  });
  return { state, ...pages };
}

/** Reads anew whenever `inputs` changes; the text names all that the answer depends on. */
export function useCursorPages<T, More>(inputs: string, source: CursorPagesSource<T, More>) {
  const [latest] = useState(() => createStore(source));
  const [pages] = useState(() => createCursorPages<T, More>(latest.get));
  useLayoutEffect(() => latest.set(source));
  useEffect(() => {
    pages.ask({ staysWarm: true });
    return pages.stop;
  }, [pages, inputs]);

  const { phase, held, reading, error, moreError } = useStore(pages.state);
  const { items, firstPage, lastPage, absence } = held ?? NOTHING;
  const isReady = phase === 'ready';
  const { loadMore, retryMore } = pages;
  return {
    phase: isReady && absence ? absence.kind : phase,
    items: isReady ? items : NOTHING.items,
    firstPage,
    lastPage,
    /** Null at the end, and while the rows wait for their successors. */
    cursor: held && isReady && reading !== 'first' ? cursorOf(held) : null,
    removedTitle: absence?.kind === 'gone' ? absence.title : null,
    error,
    moreError,
    loadingMore: reading === 'more',
    loadMore,
    retryMore,
    retry: pages.retry,
    /** For another choice of the person's: the old rows go, and loading shows. */
    clear: () => patchStore(pages.state, { phase: 'loading' }),
  };
}
