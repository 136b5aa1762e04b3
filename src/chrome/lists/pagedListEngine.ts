/*
 * Keeps the rows of one query in a store and decides which page to read next. An action such as
 * `loadMore` or `refresh` marks the store as pending and hands a request to `read`, which ends in
 * `land` or `fail`, and those write the outcome back. One read counts at a time: a new one aborts
 * the one before, and late answers of an aborted read are dropped. Local removals are counted
 * alongside, so that paging neither skips rows nor brings removed ones back from a running read.
 */
import { errorMessage, isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';
import { hasMoreLibraryPages, type NumberedPage } from '../../core/paging';
import { createStore } from '../../core/store';

/** After a read that added nothing, at most this many more pages are read unasked. */
export const PAGED_LIST_EMPTY_RUN = 3;

export type ReadMode = 'first' | 'more' | 'refresh';

export type PagedListSource<T> = {
  fetchPage: (page: number, signal: AbortSignal) => Promise<NumberedPage<T>>;
  keyOf: (row: T) => string;
  locale: string;
  /**
   * Needed to work out the right page after removals. Without it the last page is read again.
   */
  pageSize?: number;
  onRefreshError?: (message: string) => void;
};

export type PagedRows<T> = {
  items: T[];
  lastPage: number;
  totalPages: number;
  totalElements: number;
  loaded: boolean;
  pending: ReadMode | null;
  error: string | null;
  moreError: string | null;
};

/**
 * Keeps the first row of each key, in order: [a, b] with [b, c, c] gives [a, b, c]. Repeats within
 * `incoming` are dropped too.
 */
export function appendUniqueRows<T>(
  existing: readonly T[],
  incoming: readonly T[],
  keyOf: (row: T) => string,
): T[] {
  const keys = new Set(existing.map(keyOf));
  const fresh = incoming.filter((row) => {
    const key = keyOf(row);
    if (keys.has(key)) return false;
    keys.add(key);
    return true;
  });
  return [...existing, ...fresh];
}

const NO_ROWS = { items: [], lastPage: 0, totalPages: 0, totalElements: 0, loaded: false };

export function isExhausted({ loaded, lastPage, totalPages }: PagedRows<unknown>): boolean {
  return loaded && !hasMoreLibraryPages(lastPage, totalPages);
}

/**
 * The rows of one query, read page after page. Rows may be taken out locally: the server's later rows then slide
 * forward, which `drift` counts, so that the next read starts where they went.
 */
export function createPagedRows<T>(source: () => PagedListSource<T>, kept?: PagedRows<T>) {
  // `shift` is the part of `drift` this request already allows for when it is sent.
  type Request = { page: number; mode: ReadMode; shift: number };

  const rows = createStore<PagedRows<T>>({
    ...NO_ROWS,
    ...kept,
    pending: 'first',
    error: null,
    moreError: null,
  });
  // The latest request stays here after it ends, so that `start` and `retryMore` can repeat it.
  let request: Request = { page: 0, mode: 'first', shift: 0 };
  let reading: AbortController | null = null;
  let drift = 0;
  let emptyRun = 0;
  /** Taken out since the running read began: its answer still holds them. */
  let removedMeanwhile = new Set<string>();

  const change = (part: Partial<PagedRows<T>>) => rows.set({ ...rows.get(), ...part });

  // Changes nothing in the store, so callers set `pending` first.
  function read(next: Request): void {
    request = next;
    reading?.abort();
    const token = new AbortController();
    reading = token;
    removedMeanwhile = new Set();
    // A reader that throws at once fails like any other.
    Promise.resolve()
      .then(() => source().fetchPage(next.page, token.signal))
      .then(
        (answer) => token.signal.aborted || land(next, answer),
        (error: unknown) => token.signal.aborted || isAbortError(error) || fail(next, error),
      );
  }

  function land({ mode, shift }: Request, answer: NumberedPage<T>): void {
    const { keyOf } = source();
    // A first read or a refresh starts from nothing and so replaces the rows. Only 'more' adds to
    // them.
    const base = mode === 'more' ? rows.get().items : [];
    const items = appendUniqueRows(
      base,
      answer.items.filter((row) => !removedMeanwhile.has(keyOf(row))),
      keyOf,
    );
    const { page: lastPage, totalPages, totalElements } = answer;
    // Removals made during the read stay counted: sent with a shift of 2 and one more row taken
    // out since, 3 - 2 leaves 1.
    drift = Math.max(0, drift - shift);
    change({ items, lastPage, totalPages, totalElements, loaded: true });

    const grew = items.length > base.length;
    // Three follow-up reads may add nothing. When the third does too, the run ends and `pending`
    // is cleared, even if pages remain.
    if (grew || !hasMoreLibraryPages(lastPage, totalPages) || emptyRun === PAGED_LIST_EMPTY_RUN) {
      emptyRun = 0;
      change({ pending: null, error: null, moreError: null });
      goOnWhileEmpty();
    } else {
      emptyRun += 1;
      // `pending` is left as it was, so the list still shows as refreshing. The request itself
      // becomes 'more', since the refresh has already replaced the rows.
      read({ page: lastPage + 1, mode: mode === 'refresh' ? 'more' : mode, shift: 0 });
    }
  }

  function fail({ mode }: Request, error: unknown): void {
    logger.warn('usePagedList', 'page read failed', { error });
    emptyRun = 0;
    const { locale, onRefreshError } = source();
    const message = errorMessage(error, locale);
    // A failed 'more' keeps the rows and sets `moreError`, a failed first read clears them, and a
    // failed refresh keeps them and tells the callback.
    if (mode === 'more') change({ pending: null, moreError: message });
    else if (mode === 'first') change({ ...NO_ROWS, pending: null, error: message });
    else {
      change({ pending: null });
      onRefreshError?.(message);
    }
  }

  /** A list whose rows were all taken out, or were all known, reads on until it finds one. */
  function goOnWhileEmpty(): void {
    setTimeout(() => {
      // By the time the timer fires the list may have been stopped or filled again, so both are
      // looked at here.
      if (reading && !reading.signal.aborted && rows.get().items.length === 0) loadMore();
    }, 0);
  }

  function loadMore(): void {
    const now = rows.get();
    // A standing `moreError` blocks further loading, so a list scrolled to its end doesn't repeat
    // a failing read. `retryMore` or a refresh clears it.
    if (!now.loaded || now.pending || now.moreError !== null || isExhausted(now)) return;
    emptyRun = 0;
    change({ pending: 'more' });
    read({ page: nextPage(now.lastPage), mode: 'more', shift: drift });
  }

  function nextPage(lastPage: number): number {
    const { pageSize } = source();
    if (drift === 0) return lastPage + 1;
    // With 20 rows a page, last page 2 and a drift of 1, 59 / 20 rounds down to 2: that page is
    // read again for the row that slid into it. Rows already known are dropped on landing.
    return pageSize ? Math.max(0, Math.floor(((lastPage + 1) * pageSize - drift) / pageSize)) : lastPage;
  }

  return {
    rows,
    /** Begins, or begins again after `stop`, with the read that is due. */
    start() {
      if (rows.get().pending) read(request);
    },
    stop() {
      // `pending` stays set, because the aborted read no longer reports back. That is how `start`
      // knows to repeat it.
      reading?.abort();
    },
    loadMore,
    retryMore() {
      if (rows.get().pending) return;
      change({ moreError: null, pending: 'more' });
      // Takes page and shift from the failed request instead of working them out again.
      read({ ...request, mode: 'more' });
    },
    refresh() {
      const { pending, loaded } = rows.get();
      if (pending === 'refresh') return;
      emptyRun = 0;
      const mode = loaded ? 'refresh' : 'first';
      change({ moreError: null, pending: mode });
      // Reading from page 0 makes up for all removals so far, so the whole drift goes along as
      // shift.
      read({ page: 0, mode, shift: drift });
    },
    reload() {
      emptyRun = 0;
      drift = 0;
      // Empties the list at once, whereas a refresh leaves the rows in place until the answer
      // lands.
      change({ ...NO_ROWS, pending: 'first', error: null, moreError: null });
      read({ page: 0, mode: 'first', shift: 0 });
    },
    remove(key: string) {
      const { items, totalElements } = rows.get();
      const { keyOf } = source();
      // Noted before the search, so a row not in the list yet is still held back from the running
      // read's answer.
      removedMeanwhile.add(key);
      const left = items.filter((row) => keyOf(row) !== key);
      if (left.length === items.length) return;
      drift += 1;
      change({ items: left, totalElements: Math.max(0, totalElements - 1) });
      if (left.length === 0) goOnWhileEmpty();
    },
    restore(row: T, index: number) {
      const { items, totalElements } = rows.get();
      const { keyOf } = source();
      removedMeanwhile.delete(keyOf(row));
      // A read may have brought the row back already. Adding it again would give two rows one key.
      if (items.some((present) => keyOf(present) === keyOf(row))) return;
      drift = Math.max(0, drift - 1);
      change({
        items: withRow(items, row, clamp(index, items.length)),
        totalElements: totalElements + 1,
      });
    },
    update(key: string, edit: (row: T) => T) {
      const { keyOf } = source();
      change({ items: rows.get().items.map((row) => (keyOf(row) === key ? edit(row) : row)) });
    },
    move(key: string, index: number) {
      const { items } = rows.get();
      const from = items.findIndex((row) => source().keyOf(row) === key);
      const row = items[from];
      // The index counts after the row is taken out: moving a to 2 in [a, b, c] gives [b, c, a].
      // An unknown key finds no row and changes nothing.
      const to = clamp(index, items.length - 1);
      if (row === undefined || from === to) return;
      change({
        items: withRow(
          items.filter((_, at) => at !== from),
          row,
          to,
        ),
      });
    },
  };
}

const withRow = <T>(items: readonly T[], row: T, at: number) => [
  ...items.slice(0, at),
  row,
  ...items.slice(at),
];

const clamp = (index: number, most: number) => Math.min(Math.max(index, 0), most);
