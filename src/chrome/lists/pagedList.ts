import { useEffect, useLayoutEffect, useState } from 'react';

import type { NumberedPage } from '../../core/paging';
import { createStore, useStore } from '../../core/store';
import { createPagedRows, isExhausted, type PagedListSource } from './pagedListEngine';

export type PagedListOptions<T> = Omit<PagedListSource<T>, 'fetchPage'> & {
  /** All that changes the answer; another text starts the list anew. */
  queryKey: string;
  enabled?: boolean;
  /** The rows stay while the first page of a new query is read. */
  keepRowsOnQueryChange?: boolean;
};

export type PagedList<T> = {
  items: T[];
  phase: 'loading' | 'error' | 'ready' | 'empty';
  error: string | null;
  loadingMore: boolean;
  moreError: string | null;
  exhausted: boolean;
  totalElements: number;
  totalPages: number;
  refreshing: boolean;
  replacing: boolean;
  loadMore(): void;
  retryMore(): void;
  refresh(): void;
  reload(): void;
  remove(key: string): void;
  update(key: string, change: (row: T) => T): void;
  restore(row: T, index: number): void;
  move(key: string, index: number): void;
};

/** Every page-numbered list of the app reads through this. */
export function usePagedList<T>(
  fetchPage: (page: number, signal: AbortSignal) => Promise<NumberedPage<T>>,
  options: PagedListOptions<T>,
): PagedList<T> {
  const { queryKey, enabled = true, keepRowsOnQueryChange = false, ...source } = options;
  const query = `${queryKey}|${enabled}`;

  // A change of the reader alone starts nothing, but the next read uses the new one.
  const [latest] = useState(() => createStore({ fetchPage, ...source }));
  const newRows = (kept?: Parameters<typeof createPagedRows<T>>[1]) => createPagedRows<T>(latest.get, kept);
  const [stored, setStored] = useState(() => ({ query, list: newRows() }));
  const keeps = keepRowsOnQueryChange && enabled;
  const current =
    stored.query === query ? stored : { query, list: newRows(keeps ? stored.list.rows.get() : undefined) };
  if (current !== stored) setStored(current);
  const { list } = current;

  // Operations live longer than a query: an undo that comes late acts on the rows as they are then.
  const [held] = useState(() => createStore(list));
  const [operations] = useState(() => ({
    loadMore: () => held.get().loadMore(),
    retryMore: () => held.get().retryMore(),
    refresh: () => held.get().refresh(),
    reload: () => held.get().reload(),
    remove: (key: string) => held.get().remove(key),
    update: (key: string, change: (row: T) => T) => held.get().update(key, change),
    restore: (row: T, index: number) => held.get().restore(row, index),
    move: (key: string, index: number) => held.get().move(key, index),
  }));

  useLayoutEffect(() => {
    latest.set({ fetchPage, ...source });
    held.set(list);
  });
  useEffect(() => {
    if (!enabled) return;
    list.start();
    return list.stop;
  }, [list, enabled]);

  const rows = useStore(list.rows);
  const exhausted = isExhausted(rows);
  return {
    ...operations,
    items: rows.items,
    phase: phaseOf(rows, exhausted),
    error: rows.error,
    loadingMore: rows.pending === 'more',
    moreError: rows.moreError,
    exhausted,
    totalElements: rows.totalElements,
    totalPages: rows.totalPages,
    refreshing: rows.pending === 'refresh',
    replacing: rows.loaded && rows.pending === 'first',
  };
}

function phaseOf(
  { loaded, items, error }: { loaded: boolean; items: unknown[]; error: string | null },
  exhausted: boolean,
): PagedList<unknown>['phase'] {
  if (!loaded) return error === null ? 'loading' : 'error';
  return items.length === 0 && exhausted ? 'empty' : 'ready';
}
