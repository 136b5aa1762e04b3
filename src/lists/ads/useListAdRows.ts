/*
 * Weaves ad rows into a catalog list's rows. Each render works out the candidate places from the
 * rows; after the commit the placer gets them, and its decisions come back through the store's
 * snapshot, where each key decided as an ad is drawn as a row. The list's visibility reports flow
 * to the placer counted in items, so drawn ads don't shift the numbers.
 */
import { useEffect, useLayoutEffect, useState } from 'react';
import type { FlashListProps, ViewToken } from '@shopify/flash-list';

import { useAds } from '../../ads/AdsRuntimeProvider';
import { LIST_AD_EVERY, LIST_AD_FIRST_ROW, type AdSurface } from '../../ads/placements';
import type { CatalogListRow, ItemsRow } from '../listRows';
import { createListAdPlacer } from './listAdPlacer';
import {
  listAdCandidates,
  useListAdSnapshot,
  useListAdStore,
  withListAdRows,
  type ListAdCandidate,
} from './listAds';

/**
 * One shared array, so `candidates` keeps its identity while nothing is served and doesn't rerun
 * the layout effect below.
 */
const NO_CANDIDATES: readonly ListAdCandidate[] = [];

/** The rows with the ads that have found their place among them, and what the list must report for it. */
export function useListAdRows<T>(
  rows: ItemsRow<T>[],
  columns: number,
  surface: AdSurface | undefined,
): {
  drawn: CatalogListRow<T>[];
  visibility: FlashListProps<CatalogListRow<T>>['viewabilityConfigCallbackPairs'];
} {
  const ads = useAds();
  const store = useListAdStore();
  const snapshot = useListAdSnapshot(store);
  const [placer] = useState(() => createListAdPlacer(store));

  const served = surface !== undefined && ads.listAdFor(surface) !== null;
  const candidates = served ? listAdCandidates(rows, LIST_AD_FIRST_ROW, LIST_AD_EVERY) : NO_CANDIDATES;
  const holdsAds = [...snapshot.values()].some(({ kind }) => kind === 'ad');
  const drawn =
    served && holdsAds
      ? withListAdRows(rows, LIST_AD_FIRST_ROW, LIST_AD_EVERY, (key) => {
          const decision = snapshot.get(key);
          return decision?.kind === 'ad' ? decision : null;
        })
      : rows;

  const hasRows = rows.length > 0;
  // Layout effects run before passive ones, so the placer has its inputs before `placer.pass` is
  // handed to `onListAdReady`.
  useLayoutEffect(() => {
    placer.update({ ads, surface, candidates, columns }, hasRows);
  }, [placer, ads, surface, candidates, columns, hasRows]);
  // The effect returns `leave` itself, so it runs as cleanup and not on mount.
  useEffect(() => placer.leave, [placer]);
  useEffect(() => {
    if (served) return ads.onListAdReady?.(surface, placer.pass);
    // A surface that stops being served gives up the ads it still holds; without a surface the
    // store is left alone.
    if (surface !== undefined && holdsAds) store.dispose();
    return undefined;
  }, [served, ads, surface, placer, store, holdsAds]);

  // The list takes its visibility handler at its first drawing and never again.
  const [visibility] = useState(() => [
    {
      viewabilityConfig: { itemVisiblePercentThreshold: 1, minimumViewTime: 0 },
      onViewableItemsChanged: ({ viewableItems }: { viewableItems: ViewToken<CatalogListRow<T>>[] }) => {
        const seen = viewableItems.flatMap(({ item }) => (item.kind === 'items' ? [item] : []));
        // With only ad rows in view, `Math.max` of no values would report -Infinity.
        if (seen.length === 0) return;
        // Rows starting at items 3 and 6 with three items each give a `lastVisible` of 8 and a
        // `count` of 6.
        placer.see({
          lastVisible: Math.max(...seen.map(({ first, items }) => first + items.length - 1)),
          count: seen.reduce((count, { items }) => count + items.length, 0),
        });
      },
    },
  ]);
  return { drawn, visibility };
}
