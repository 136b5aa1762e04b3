import { useEffect, useLayoutEffect, useState } from 'react';

import { errorMessage, isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';
import { createStore, useStore } from '../../core/store';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { hasMoreCatalogPages } from '../listings';
import type { CatalogReadResult, CursorPage } from '../records';

/** What a page says beside its items is the listing's own. */
type Page<T, More> = CursorPage<T> & More;

/** A catalogue listing read page after page, each page naming the next. */
export type CursorPagesState<T, More> = {
  phase: 'loading' | 'ready' | 'error' | 'missing' | 'gone';
  items: T[];
  /** What the first page said beside its items. */
  firstPage: Page<T, More> | null;
  lastPage: Page<T, More> | null;
  cursor: string | null;
  error: string | null;
  removedTitle: string | null;
  loadingMore: boolean;
  /** No page is asked for until somebody asks again. */
  stalled: boolean;
  moreError: string | null;
};

export type CursorPagesSource<T, More> = {
  read: (cursor: string | undefined, signal: AbortSignal) => Promise<CatalogReadResult<Page<T, More>>>;
  locale: LocaleCode;
  log: { namespace: string; first: string; next: string };
  /** Given: what a later page repeats is left out. */
  keyOf?: (item: T) => string;
};

const NO_ITEMS = { items: [], firstPage: null, lastPage: null, cursor: null };
const NO_TROUBLE = { loadingMore: false, stalled: false, moreError: null };

function createCursorPages<T, More>(source: () => CursorPagesSource<T, More>) {
  const state = createStore<CursorPagesState<T, More>>({
    ...NO_ITEMS,
    ...NO_TROUBLE,
    phase: 'loading',
    error: null,
    removedTitle: null,
  });
  let first: AbortController | null = null;
  let next: AbortController | null = null;

  const change = (part: Partial<CursorPagesState<T, More>>) => state.set({ ...state.get(), ...part });
  const cursorOf = (page: Page<T, More>) => (hasMoreCatalogPages(page) ? (page.nextCursor ?? null) : null);
  const stop = () => {
    first?.abort();
    next?.abort();
    first = next = null;
  };

  /** What is shown stays until the answer lands. The old cursor goes at once: it belongs to the old pages. */
  async function start(): Promise<void> {
    stop();
    const token = new AbortController();
    first = token;
    change({ ...NO_TROUBLE, cursor: null });
    const { read, locale, log } = source();
    try {
      const answer = await read(undefined, token.signal);
      if (token.signal.aborted) return;
      first = null;
      if (answer.kind !== 'ok') {
        change({
          ...NO_ITEMS,
          phase: answer.kind,
          removedTitle: answer.kind === 'gone' ? answer.title : null,
        });
        return;
      }
      const { data } = answer;
      change({
        phase: 'ready',
        items: data.items,
        firstPage: data,
        lastPage: data,
        cursor: cursorOf(data),
        error: null,
      });
    } catch (error) {
      if (token.signal.aborted || isAbortError(error)) return;
      first = null;
      logger.warn(log.namespace, log.first, error);
      change({ phase: 'error', error: errorMessage(error, locale) });
    }
  }

  async function loadMore(): Promise<void> {
    const { cursor } = state.get();
    if (cursor === null || first || next) return;
    const token = new AbortController();
    next = token;
    change({ loadingMore: true, moreError: null });
    const { read, locale, log, keyOf } = source();
    const stall = (moreError: string) => change({ loadingMore: false, stalled: true, moreError });
    try {
      const answer = await read(cursor, token.signal);
      if (token.signal.aborted) return;
      next = null;
      if (answer.kind !== 'ok') return stall(t(locale, 'common.unexpectedError'));
      const { items } = state.get();
      const known = keyOf && new Set(items.map(keyOf));
      const fresh = answer.data.items.filter((item) => !(keyOf && known?.has(keyOf(item))));
      change({
        loadingMore: false,
        items: [...items, ...fresh],
        lastPage: answer.data,
        cursor: cursorOf(answer.data),
      });
    } catch (error) {
      if (token.signal.aborted || isAbortError(error)) return;
      next = null;
      logger.warn(log.namespace, log.next, error);
      stall(errorMessage(error, locale));
    }
  }

  return {
    state,
    start,
    stop,
    loadMore: () => void loadMore(),
    stall: () => change({ stalled: true }),
    /** After a stall: pages follow by themselves again. */
    resume() {
      change({ stalled: false });
      void loadMore();
    },
    retry() {
      change({ phase: 'loading', error: null });
      void start();
    },
    /** For another choice of the person's: the old rows go, and loading shows. */
    clear: () => change({ ...NO_TROUBLE, phase: 'loading', items: [], cursor: null }),
  };
}

/** Reads anew whenever `inputs` changes; the text names all that the answer depends on. */
export function useCursorPages<T, More>(inputs: string, source: CursorPagesSource<T, More>) {
  const [latest] = useState(() => createStore(source));
  const [pages] = useState(() => createCursorPages<T, More>(latest.get));
  useLayoutEffect(() => latest.set(source));
  useEffect(() => {
    void pages.start();
    return pages.stop;
  }, [pages, inputs]);

  const { loadMore, stall, resume, retry, clear } = pages;
  return { ...useStore(pages.state), loadMore, stall, resume, retry, clear };
}
