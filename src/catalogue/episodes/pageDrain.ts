import { useEffect, type RefObject } from 'react';

import { hasMoreCatalogPages } from '../../titles/listings';

export const DRAIN_MAX_PAGES = 60;

export type PageDrain = {
  ready: boolean;
  stalled: boolean;
  loadingMore: boolean;
  nextCursor: string | null | undefined;
  /** Set to 0 by the owner whenever it reads a first page. */
  drainedPagesRef: RefObject<number>;
  setStalled: (stalled: boolean) => void;
  loadMore: () => void;
};

/** Reads a listing to its end without waiting for the reader to scroll, up to a cap. */
export function usePageDrain({
  ready,
  stalled,
  loadingMore,
  nextCursor,
  drainedPagesRef,
  setStalled,
  loadMore,
}: PageDrain): void {
  useEffect(() => {
    if (!ready || stalled || loadingMore || !hasMoreCatalogPages({ nextCursor })) return;
    if (drainedPagesRef.current >= DRAIN_MAX_PAGES) return setStalled(true);
    drainedPagesRef.current += 1;
    loadMore();
  }, [ready, stalled, loadingMore, nextCursor, drainedPagesRef, setStalled, loadMore]);
}
