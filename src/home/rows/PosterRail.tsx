/*
 * Draws a row's posters as a horizontal list and puts at most one ad among them, just past the
 * tiles that fill the first screen. A watch object, made once per rail, records the farthest cell
 * seen and asks the ledger to refresh whenever visibility changes. The ad candidate reads that
 * record through its passed callback. The ad is exactly as wide as a poster, so the layout
 * arithmetic holds with or without it.
 */
import { useLayoutEffect, useState, type ReactNode } from 'react';
import { FlatList, StyleSheet, View, type ViewToken } from 'react-native';

import { useAds } from '../../ads/AdsRuntimeProvider';
import { useListAdCandidate, useListAdLedger, type ListAdLedger } from '../../lists/ads/listAdLedger';
import {
  HOME_GUTTER,
  posterAdFloorFor,
  posterGapFor,
  posterTileWidthFor,
} from '../../titles/cards/posterGrid';
import type { CatalogCard } from '../../titles/types';
import { homeCardRowAdKey } from './listEntries';

/**
 * Marks the ad's cell among the cards. Cards are objects, so comparing with this string can't
 * mistake one for the other.
 */
const AD = 'home-rail-ad';
/**
 * FlatList counts this in viewports: the visible one, and one on either side.
 */
const VIEWPORTS_KEPT = 3;

type PosterRailProps = {
  rowKey: string;
  items: readonly CatalogCard[];
  width: number;
  adsOn: boolean;
  renderTile: (card: CatalogCard, index: number, tileWidth: number) => ReactNode;
};

/** Remembers how far the rail was seen: an ad only ever goes where nobody has been yet. */
function createRailWatch() {
  // Highest cell index seen, -1 before any. It never goes down, so scrolling back doesn't reopen a
  // place.
  let farthest = -1;
  let ledger: ListAdLedger | null = null;
  return {
    follow: (next: ListAdLedger | null) => void (ledger = next),
    // Indices start at 0, so with a count of 5 this turns true once cell 4 has been seen.
    hasPassed: (count: number) => farthest + 1 >= count,
    onViewableItemsChanged({ viewableItems }: { viewableItems: ViewToken[] }) {
      const seen = viewableItems.flatMap(({ item, index }) => (item === AD || index === null ? [] : [index]));
      farthest = Math.max(farthest, ...seen);
      // Comes after the record is raised, so that a check made during the refresh sees the new
      // value.
      ledger?.refresh();
    },
  };
}

/** A row's posters, side by side. All tiles have one width, so the rail never measures. */
export function PosterRail({ rowKey, items, width, adsOn, renderTile }: PosterRailProps) {
  const ads = useAds();
  const ledger = useListAdLedger();
  // One watch for the rail's whole life: FlatList doesn't allow onViewableItemsChanged to change
  // after mounting.
  const [watch] = useState(createRailWatch);
  useLayoutEffect(() => watch.follow(ledger), [watch, ledger]);

  const tileWidth = posterTileWidthFor(width);
  const gap = posterGapFor(width);
  const stride = tileWidth + gap;
  // With a width of 400 and a stride of 130, four tiles reach the edge and one more makes 5. The
  // ad then becomes cell 5, and needs at least 6 items.
  const shownFirst = Math.ceil(width / stride) + 1;
  const { ad } = useListAdCandidate({
    surface: 'home',
    key: adsOn && items.length > shownFirst ? homeCardRowAdKey(rowKey) : null,
    anchor: rowKey,
    offsets: [0],
    offAxis: true,
    passed: () => watch.hasPassed(shownFirst),
  });
  const cells: (CatalogCard | typeof AD)[] = ad
    ? [...items.slice(0, shownFirst), AD, ...items.slice(shownFirst)]
    : [...items];

  return (
    <FlatList
      horizontal
      data={cells}
      keyExtractor={(cell, index) => (cell === AD ? AD : `${index}:${cell.id}`)}
      renderItem={({ item, index }) => {
        // Cells behind the ad are shifted by one. With the ad at 5, cell 6 is item 5 again, which
        // keeps the caller's test for the last item right.
        if (item !== AD)
          return <>{renderTile(item, ad && index > shownFirst ? index - 1 : index, tileWidth)}</>;
        return (
          <View testID={AD} style={[styles.ad, { width: tileWidth }]}>
            {ad && ads.renderListAd(ad, posterAdFloorFor(tileWidth), 'tile')}
          </View>
        );
      }}
      initialNumToRender={shownFirst}
      windowSize={VIEWPORTS_KEPT}
      getItemLayout={(_, index) => ({ length: stride, offset: HOME_GUTTER + index * stride, index })}
      viewabilityConfig={SEEN_AT_ALL}
      onViewableItemsChanged={watch.onViewableItemsChanged}
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      removeClippedSubviews={false}
      contentContainerStyle={[styles.content, { gap }]}
    />
  );
}

/**
 * One percent of a tile, for no minimum time, counts as seen. It is a constant because FlatList
 * doesn't accept a changed viewability config.
 */
const SEEN_AT_ALL = { itemVisiblePercentThreshold: 1, minimumViewTime: 0 };

const styles = StyleSheet.create({
  content: { paddingHorizontal: HOME_GUTTER },
  ad: { alignSelf: 'stretch' },
});
