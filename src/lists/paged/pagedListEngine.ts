import { errorMessage } from '../../core/errors';
import { logger } from '../../core/logger';
import { createPages, NO_PAGES, type PageRead, type Pages } from '../../core/state/pages';
import { hasMoreLibraryPages, type NumberedPage } from '../../core/state/paging';
import { createStore, patchStore } from '../../core/state/store';

/** After a read that added nothing, at most this many more pages are read unasked. */
export const PAGED_LIST_EMPTY_RUN = 3;

export type PagedListSource<T> = {
  fetchPage: (page: number, signal: AbortSignal) => Promise<NumberedPage<T>>;
  keyOf: (row: T) => string;
  locale: string;
  pageSize?: number;
  onRefreshError?: (message: string) => void;
  /** For a list whose failures are more than a warning in the log. */
  logFailure?: (error: unknown, reading: PageRead) => void;
};

const logWarning = (error: unknown) => logger.warn('usePagedList', 'page read failed', { error });

export type PagedRows<T> = { items: T[]; lastPage: number; totalPages: number; totalElements: number };

export const NO_ROWS = { items: [], lastPage: 0, totalPages: 0, totalElements: 0 };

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

export function hasMoreRows({ lastPage, totalPages }: PagedRows<unknown>): boolean {
  return hasMoreLibraryPages(lastPage, totalPages);
}

/**
 * The rows of one query, read page after page. Rows may be taken out locally: the server's later rows then slide
 * forward, which `drift` counts, so that the next read starts where they went.
 */
export function createPagedRows<T>(source: () => PagedListSource<T>, kept: PagedRows<T> | null) {
  const store = createStore<Pages<PagedRows<T>>>({
    ...NO_PAGES,
    ...(kept && { phase: 'ready', held: kept }),
  });
  let drift = 0;
  /** What the running read accounts for. */
  let shift = 0;
  /** Taken out since the running read began: its answer still holds them. */
  let removedMeanwhile = new Set<string>();
  let goingOn: ReturnType<typeof setTimeout> | undefined;
  /** A list that is switched off, or whose screen has gone, reads nothing. */
  let isOn = false;
  const whileOn =
    <Options extends unknown[]>(read: (...options: Options) => void) =>
    (...options: Options) => {
      if (isOn) read(...options);
    };

  const pages = createPages<PagedRows<T>, NumberedPage<T>>(store, {
    read(held, signal, reading) {
      shift = drift;
      removedMeanwhile = new Set();
      if (held) return source().fetchPage(pageAfter(held), signal);
      return fetchUpTo(reading === 'check' ? rows().lastPage : 0, signal);
    },
    join(held, { items, page: lastPage, totalPages, totalElements }) {
      const { keyOf } = source();
      const fresh = items.filter((row) => !removedMeanwhile.has(keyOf(row)));
      drift = Math.max(0, drift - shift);
      return {
        items: appendUniqueRows(held?.items ?? [], fresh, keyOf),
        lastPage,
        totalPages,
        totalElements,
      };
    },
    hasMore: hasMoreRows,
    readsOn: (before, { items }, run) =>
      items.length === (before?.items.length ?? 0) && run <= PAGED_LIST_EMPTY_RUN,
    onPage: goOnWhileEmpty,
    fail(error, reading) {
      const { locale, onRefreshError, logFailure = logWarning } = source();
      logFailure(error, reading);
      const message = errorMessage(error, locale);
      if (reading === 'more') return { moreError: message };
      if (reading === 'first' || store.get().phase !== 'ready')
        return { phase: 'error', held: null, error: message };
      onRefreshError?.(message);
      return {};
    },
  });

  /** The first pages as one. */
  async function fetchUpTo(last: number, signal: AbortSignal): Promise<NumberedPage<T>> {
    const numbers = Array.from({ length: last + 1 }, (_, number) => number);
    const answers = await Promise.all(numbers.map((number) => source().fetchPage(number, signal)));
    return { ...answers.at(-1)!, items: answers.flatMap(({ items }) => items) };
  }

  function pageAfter({ lastPage }: PagedRows<T>): number {
    const { pageSize } = source();
    if (drift === 0) return lastPage + 1;
    return pageSize ? Math.max(0, Math.floor(((lastPage + 1) * pageSize - drift) / pageSize)) : lastPage;
  }

  /** A list whose rows were all taken out, or were all known, reads on until it finds one. */
  function goOnWhileEmpty({ items }: PagedRows<T>): void {
    clearTimeout(goingOn);
    if (isOn && items.length === 0) goingOn = setTimeout(pages.loadMore, 0);
  }

  const rows = () => store.get().held ?? NO_ROWS;
  /** Before its first page a list has nothing to change: rows of ours would pass for an answer. */
  const change = (part: Partial<PagedRows<T>>) => {
    const { held } = store.get();
    if (held) patchStore(store, { held: { ...held, ...part } });
  };

  return {
    store,
    start() {
      isOn = true;
      pages.start();
    },
    stop() {
      isOn = false;
      clearTimeout(goingOn);
      pages.stop();
    },
    loadMore: whileOn(pages.loadMore),
    retryMore: whileOn(pages.retryMore),
    pull: whileOn(() => {
      if (store.get().reading !== 'pull') pages.pull();
    }),
    check: whileOn(pages.check),
    retry: whileOn(() => {
      drift = 0;
      patchStore(store, { held: null });
      pages.retry();
    }),
    remove(key: string) {
      const { items, totalElements } = rows();
      const { keyOf } = source();
      removedMeanwhile.add(key);
      const left = items.filter((row) => keyOf(row) !== key);
      if (left.length === items.length) return;
      drift += 1;
      change({ items: left, totalElements: Math.max(0, totalElements - 1) });
      goOnWhileEmpty(rows());
    },
    restore(row: T, index: number) {
      const { items, totalElements } = rows();
      const { keyOf } = source();
      removedMeanwhile.delete(keyOf(row));
      if (items.some((present) => keyOf(present) === keyOf(row))) return;
      drift = Math.max(0, drift - 1);
      change({
        items: withRow(items, row, clamp(index, items.length)),
        totalElements: totalElements + 1,
      });
    },
    update(key: string, edit: (row: T) => T) {
      const { keyOf } = source();
      change({ items: rows().items.map((row) => (keyOf(row) === key ? edit(row) : row)) });
    },
    move(key: string, index: number) {
      const { items } = rows();
      const from = items.findIndex((row) => source().keyOf(row) === key);
      const row = items[from];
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
