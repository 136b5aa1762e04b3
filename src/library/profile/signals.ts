import { useEffect, useEffectEvent, useRef } from 'react';

/*
 * A pane inside another screen's list hears from that list by numbers that rise: at its end, and at a pull. The number
 * that a pane finds when it opens means nothing.
 */

export function useLoadMoreOnSignal(
  signal: number | undefined,
  {
    nextCursor,
    loadingMore,
    moreError,
    loadMore,
  }: { nextCursor: string | null; loadingMore: boolean; moreError: string | null; loadMore: () => void },
): void {
  const heard = useRef(signal);
  const hear = useEffectEvent(() => {
    if (signal === undefined || signal === heard.current) return;
    heard.current = signal;
    if (nextCursor !== null && moreError === null) loadMore();
  });
  // What comes while a page is on its way is heard when that has arrived.
  useEffect(() => {
    if (!loadingMore) hear();
  }, [signal, loadingMore]);
}

export function useReloadOnSignal(signal: number | undefined, reload: () => void): void {
  const heard = useRef(signal);
  const hear = useEffectEvent(() => {
    if (signal === undefined || signal === heard.current) return;
    heard.current = signal;
    reload();
  });
  useEffect(() => hear(), [signal]);
}
