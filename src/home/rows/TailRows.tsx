/*
 * Draws the tail of home, where each list entry is one row of cards. useHomeTailAds registers
 * groups of rows as possible ad places with the ledger, and each HomeTailEntry then checks whether
 * the decision for its group fell on its own row. If so, the ad is drawn above the row within the
 * same entry. Margins are corrected for the gap that the list itself adds, and a custom comparison
 * spares rows that a longer tail or new marks leave unchanged.
 */
import { useMappingHelper } from '@shopify/flash-list';
import { memo, useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAds } from '../../ads/AdsRuntimeProvider';
import { Bone } from '../../design/bones';
import { ListGhost, repeat } from '../../design/ghosts';
import { LIST_AD_ROW_PX } from '../../design/rows';
import { HOME_ROW_GAP_PX } from '../../design/tables/metrics';
import { Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { useListAdLedger, type ListAdLedger } from '../../lists/ads/listAdLedger';
import { useListAdDecision, useListAdStore } from '../../lists/ads/listAds';
import { HomeTitleCard } from '../../titles/cards/TitleCard';
import type { LibraryOverlays } from '../../titles/marks/overlay';
import type { CatalogCard } from '../../titles/types';
import {
  homeTailAdCandidates,
  homeTailAdSlot,
  homeTailEntryKey,
  type HomeTailLayout,
} from '../feed/exploreTail';
import { HomePosterTileGhost } from '../../titles/cards/PosterTileGhost';
import { HomeRailTile } from './RowView';

export const HOME_TAIL_GHOSTS = 3;
/** The list parts its entries by a row's gap; the tail's rows stand closer. */
const LIST_GAP = HOME_ROW_GAP_PX.nativePhone;

/** Offers the tail's places for ads while the page shows. */
export function useHomeTailAds(ledger: ListAdLedger, adsOn: boolean, count: number, columns: number): void {
  // A new count or column number withdraws all earlier registrations before the new ones are made,
  // so no group stays behind with outdated rows. With ads off, nothing is registered.
  useLayoutEffect(() => {
    if (!adsOn) return;
    const withdrawals = homeTailAdCandidates(count, columns).map(({ key, firsts }) =>
      ledger.register(key, {
        surface: 'home',
        places: firsts.map((first) => ({ anchor: homeTailEntryKey(first), offset: 0 })),
      }),
    );
    return () => withdrawals.forEach((withdraw) => withdraw());
  }, [ledger, adsOn, count, columns]);
}

export type HomeTailRowProps = {
  locale: LocaleCode;
  cards: readonly CatalogCard[];
  /** The place of the first card in the tail. */
  first: number;
  layout: HomeTailLayout;
  /**
   * True for the row at the top of the tail.
   */
  leading: boolean;
  last: boolean;
  afterAd?: boolean;
  /** The member's marks, in card style only. */
  overlays?: LibraryOverlays;
};

/** One row of the tail, with the ad that found its place above it. */
export function HomeTailEntry(props: HomeTailRowProps) {
  const { first, layout } = props;
  const ads = useAds();
  // Hooks can't be called conditionally, so this store is taken each time, though it serves only
  // where there is no ledger around.
  const ownStore = useListAdStore();
  const slot = homeTailAdSlot(first, layout.columns);
  const decision = useListAdDecision(useListAdLedger()?.store ?? ownStore, slot?.key ?? null);
  // The rows of a group share one key and so one decision; the index picks the single row that
  // shows the ad. A row outside the groups has no slot, and its undefined index never equals a
  // number.
  const ad =
    ads.listAdFor('home') !== null && decision?.kind === 'ad' && decision.index === slot?.index
      ? decision.ad
      : null;
  if (!ad) return <HomeTailRow {...props} />;
  // Inside this entry the list adds no gap, so the row below the ad is told to bring its full row
  // gap itself.
  return (
    <View>
      <View
        testID="home-tail-ad"
        style={{
          height: LIST_AD_ROW_PX,
          marginTop: layout.rowGap - LIST_GAP,
          paddingHorizontal: layout.gutter,
        }}
      >
        {ads.renderListAd(ad, LIST_AD_ROW_PX, 'row')}
      </View>
      <HomeTailRow {...props} afterAd />
    </View>
  );
}

export const HomeTailRow = memo(function HomeTailRow({
  locale,
  cards,
  first,
  layout,
  leading,
  last,
  afterAd = false,
  overlays,
}: HomeTailRowProps) {
  const { getMappingKey } = useMappingHelper();
  const { poster, columns, tileWidth, columnGap, rowGap, gutter } = layout;
  const isGrid = poster || columns > 1;
  // With a row gap of 12 and a list gap of 24, the margin is -12, which leaves 12 to see. The
  // leading row takes back the whole list gap. After an ad there is no list gap to take back, so
  // the margin is 12.
  const above = afterAd ? rowGap : (leading ? 0 : rowGap) - LIST_GAP;

  const tiles = cards.map((card, place) => {
    // Inside a FlashList the helper returns keys that suit recycling, so a reused row updates its
    // tiles instead of mounting new ones. The position in the tail keeps repeated titles apart.
    const key = getMappingKey(`${first + place}:${card.id}`, place);
    const isLast = last && place === cards.length - 1;
    const shared = { card, locale, last: isLast, flatRow: columns === 1 };
    // Posters stay without marks even if overlays are passed.
    const tile =
      poster || !overlays ? (
        <HomeTitleCard
          key={key}
          {...shared}
          variant={poster ? 'poster' : 'card'}
          tileWidth={poster ? tileWidth : undefined}
          browseCaption={poster}
        />
      ) : (
        <HomeRailTile
          key={key}
          {...shared}
          posterMode={false}
          tileWidth={tileWidth}
          overlay={overlays.get(card.id) ?? null}
        />
      );
    // A single column of cards needs no cell around the tile, which is why the tile has the key as
    // well.
    if (!isGrid) return tile;
    return (
      <View key={key} testID={poster ? undefined : 'home-tail-cell'} style={{ width: tileWidth }}>
        {tile}
      </View>
    );
  });

  return (
    <View
      testID="home-tail-row"
      style={[{ marginTop: above, paddingHorizontal: gutter }, isGrid && [styles.grid, { columnGap }]]}
    >
      {tiles}
    </View>
  );
}, sameHomeTailRow);

/** A longer tail and new marks redraw only the rows that they touch. */
export function sameHomeTailRow(a: HomeTailRowProps, b: HomeTailRowProps): boolean {
  // Cards are compared one by one, so a new array with the same card objects redraws nothing. The
  // layout is compared by identity, so its owner must keep the same object while nothing in it
  // changes. A prop added to the row must be added here too, or its changes won't show.
  return (
    a.locale === b.locale &&
    a.first === b.first &&
    a.layout === b.layout &&
    a.leading === b.leading &&
    a.last === b.last &&
    a.afterAd === b.afterAd &&
    a.cards.length === b.cards.length &&
    a.cards.every(
      (card, index) => card === b.cards[index] && a.overlays?.get(card.id) === b.overlays?.get(card.id),
    )
  );
}

/** Stands at the tail's end while more can be read. */
export function HomeTailGhosts({ layout }: { layout: HomeTailLayout }) {
  const { poster, columns, tileWidth, columnGap, gutter } = layout;
  if (!poster && columns === 1) {
    return (
      <View testID="home-tail-ghosts" style={{ paddingHorizontal: gutter }}>
        <ListGhost rows={HOME_TAIL_GHOSTS} trailing="disc" testID="home-tail-ghost" />
      </View>
    );
  }
  // One row of ghosts, never more than there are columns: two columns show 2, five show 3.
  return (
    <View testID="home-tail-ghosts" style={[styles.grid, { columnGap, paddingHorizontal: gutter }]}>
      {repeat(Math.min(HOME_TAIL_GHOSTS, columns), (index) => (
        <View key={index} testID="home-tail-ghost" style={{ width: tileWidth }}>
          {poster ? (
            <HomePosterTileGhost width={tileWidth} />
          ) : (
            <Bone width={tileWidth} height={LIST_AD_ROW_PX - Spacing.two} radius={Radius.md} />
          )}
        </View>
      ))}
    </View>
  );
}

/**
 * Tiles keep their own heights instead of stretching to the tallest in the row.
 */
const styles = StyleSheet.create({ grid: { flexDirection: 'row', alignItems: 'flex-start' } });
