/*
 * Draws a home row under its head, as a poster rail or as a wrapping grid of cards.
 * HomeRowViewBody sends collections to their own component and the rest to TitlesRow, which
 * settles items, route and head, and then hands one renderTile to whichever body fits the style.
 * Rail and grid each place their own ad and call renderTile with the item's index, not the cell's.
 * HomeRailTile is shared further: the list and the tail also use it for single cards.
 */
import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAds } from '../../ads/AdsRuntimeProvider';
import { LIST_AD_FIRST_ROW } from '../../ads/placements';
import { useChromePosture } from '../../chrome/screen/posture';
import { useContentWindowDimensions } from '../../design/contentInsets';
import { designEl } from '../../design/elementIds';
import { LIST_AD_ROW_PX, LIST_ROW_MIN_HEIGHT } from '../../design/rows';
import { RAIL_GEOMETRY } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useListAdCandidate } from '../../lists/ads/listAdLedger';
import { cardGridMetrics } from '../../lists/gridMetrics';
import { appRouter } from '../../navigation/routerBinding';
import { itemSummaryForCard } from '../../titles/actions/itemTargets';
import { LibraryItemActions } from '../../titles/actions/LibraryItemActions';
import type { ItemStyle } from '../../titles/cards/itemStyles';
import { HOME_CARD_HEAD, HOME_GUTTER } from '../../titles/cards/posterGrid';
import { HomeTitleCard } from '../../titles/cards/TitleCard';
import type { LibraryOverlays } from '../../titles/marks/overlay';
import type { LibraryOverlay } from '../../titles/marks/overlayApi';
import type { CatalogCard } from '../../titles/types';
import type { HomeRow, PersonalHomeRow } from '../feed/homeRecords';
import { HOME_ROW_KEY_RELEASED_THIS_WEEK, homeRowTitle, seeAllToClientRoute } from '../homeRules';
import { HomeCollectionsRow } from './CollectionsRow';
import { homeCardRowAdKey } from './listEntries';
import { PosterRail } from './PosterRail';
import { RowHead, SeeAllLink } from './RowHead';

const { gapPx } = RAIL_GEOMETRY.card;

type HomeRowViewBodyProps = {
  locale: LocaleCode;
  row: HomeRow;
  personal: PersonalHomeRow | null;
  presentation: ItemStyle;
  overlays: LibraryOverlays;
  continueWatchingNode?: ReactNode;
  /** The first row of the page: nothing parts it from what is above. */
  firstRail?: boolean;
  /** The list draws the cards itself; only the head is drawn here. */
  cardsAsEntries?: boolean;
};

/** One row of home: its head, and its titles as a rail of posters or a grid of cards. */
export const HomeRowViewBody = memo(function HomeRowViewBody(props: HomeRowViewBodyProps) {
  const { locale, row, firstRail = false } = props;
  // Branching here, ahead of TitlesRow, keeps that component's hooks from running for collections.
  // The key gives another collection in the same spot a fresh component instead of the old one's
  // state.
  if (row.kind === 'COLLECTION') {
    return <HomeCollectionsRow key={row.rowKey} locale={locale} row={row} firstRail={firstRail} />;
  }
  return <TitlesRow {...props} />;
});

function TitlesRow({
  locale,
  row,
  personal,
  presentation,
  overlays,
  continueWatchingNode,
  firstRail = false,
  cardsAsEntries = false,
}: HomeRowViewBodyProps) {
  const { colors } = useTheme();
  const { width } = useContentWindowDimensions();
  // A null from listAdFor means that home shows no ads at the moment, so neither body asks for a
  // candidate.
  const adsOn = useAds().listAdFor('home') !== null;
  // Doors belong to the card style. Poster rows keep the "See all" link at the end of the head
  // even where the posture allows doors.
  const hasDoor = useChromePosture().homeRowDoor && presentation === 'card';

  const isPoster = presentation === 'poster';
  // Flat means cards in a single column; posters are never flat.
  const isFlat = !isPoster && cardGridMetrics(width, HOME_GUTTER).columns === 1;

  // A personal list replaces the row's own even when it is empty, because ?? passes over only null
  // and undefined.
  const items = personal?.items ?? row.items;
  const route = seeAllToClientRoute(row.seeAll || personal?.seeAll);
  // Both are needed: a node from the caller and at least one entry to continue.
  const continues = Boolean(continueWatchingNode) && (personal?.continueWatching?.length ?? 0) > 0;
  // A row with nothing to show disappears, head included. The exception is a personal row with a
  // route, whose head stays as the way to the full list. The hooks above must stay ahead of this
  // return.
  if (!continues && items.length === 0 && !(personal && route)) return null;

  // The route has to bring its own leading slash: locale 'en' and '/catalog' give '/en/catalog'.
  // Leaving this undefined makes a door's heading plain text and drops the "See all" link.
  const openAll = route === null ? undefined : () => appRouter.push(`/${locale}${route}`);
  // Each tile gets its own overlay, not the whole map. A changed mark therefore redraws one
  // memoized tile and leaves the others alone.
  const renderTile = (card: CatalogCard, index: number, tileWidth: number) => (
    <HomeRailTile
      card={card}
      locale={locale}
      posterMode={isPoster}
      tileWidth={tileWidth}
      weekMeta={row.rowKey === HOME_ROW_KEY_RELEASED_THIS_WEEK}
      last={index === items.length - 1}
      flatRow={isFlat}
      overlay={overlays.get(card.id) ?? null}
    />
  );

  // The 'rows' test id moves with the content: here when only the head is left, on the body when
  // there are titles. With cardsAsEntries and titles it is set in neither place, as the list's
  // lead card has it. The key on PosterRail keeps one row's seen record and scroll position from
  // passing to another. The first row of the page has no ad in its grid, though its rail may have
  // one.
  return (
    <View testID={!continues && items.length === 0 ? designEl('rows') : undefined}>
      <RowHead
        title={homeRowTitle(row)}
        subtitle={row.subtitle}
        reason={personal?.reason}
        door={hasDoor ? { onPress: openAll, band: !firstRail, locale } : undefined}
        action={
          !hasDoor && openAll ? (
            <SeeAllLink label={t(locale, 'home.rows.seeAll')} color={colors.accent} onPress={openAll} />
          ) : undefined
        }
      />
      {continues && <View testID={designEl('continueWatching')}>{continueWatchingNode}</View>}
      {items.length > 0 && !cardsAsEntries && (
        <View testID={designEl('rows')}>
          {isPoster ? (
            <PosterRail key={row.rowKey} {...{ rowKey: row.rowKey, items, width, adsOn, renderTile }} />
          ) : (
            <CardGrid {...{ rowKey: row.rowKey, items, width, renderTile }} adsOn={adsOn && !firstRail} />
          )}
        </View>
      )}
    </View>
  );
}

type CardGridProps = {
  rowKey: string;
  items: readonly CatalogCard[];
  width: number;
  adsOn: boolean;
  renderTile: (card: CatalogCard, index: number, tileWidth: number) => ReactNode;
};

function CardGrid({ rowKey, items, width, adsOn, renderTile }: CardGridProps) {
  const ads = useAds();
  const { columns, tileWidth } = cardGridMetrics(width, HOME_GUTTER);
  // These are the cards an ad may stand before. A row with no more than LIST_AD_FIRST_ROW cards
  // has none, so its key is null and no place is offered.
  const places = adsOn ? items.slice(LIST_AD_FIRST_ROW) : [];
  // One offset per place, in the same order, so the index that comes back can be turned into a
  // card position. Cards side by side share an offset: with a first row of 6 and two columns,
  // cards 6 and 7 both give grid row 3, three line heights down.
  const { ad, index } = useListAdCandidate({
    surface: 'home',
    key: places.length > 0 ? homeCardRowAdKey(rowKey) : null,
    anchor: rowKey,
    offsets: places.map(
      (_, place) => Math.floor((LIST_AD_FIRST_ROW + place) / columns) * LIST_ROW_MIN_HEIGHT.oneLine,
    ),
  });
  // With a first row of 6 and an index of 1, the ad goes before card 7. A negative index counts as
  // the first place, and -1 matches no card when there is no ad.
  const adAt = ad ? LIST_AD_FIRST_ROW + Math.max(0, index) : -1;
  const cell = { width: tileWidth };
  // The ad takes a grid cell of its own and pushes later cards along. Card keys use the item's
  // position, so they don't change when the ad arrives, and a title listed twice still has two
  // keys.
  return (
    <View testID="home-card-grid" style={styles.grid}>
      {items.flatMap((card, at) => [
        ad && at === adAt && (
          <View key="home-rail-ad" testID="home-rail-ad" style={[cell, { height: LIST_AD_ROW_PX }]}>
            {ads.renderListAd(ad, LIST_AD_ROW_PX, 'row')}
          </View>
        ),
        <View key={`${at}:${card.id}`} testID="home-card-cell" style={cell}>
          {renderTile(card, at, tileWidth)}
        </View>,
      ])}
    </View>
  );
}

type HomeRailTileProps = {
  card: CatalogCard;
  locale: LocaleCode;
  posterMode: boolean;
  tileWidth: number;
  weekMeta?: boolean;
  last?: boolean;
  flatRow?: boolean;
  overlay: LibraryOverlay | null;
};

/** One title of a row, with the member's marks on it. */
export const HomeRailTile = memo(function HomeRailTile({
  card,
  locale,
  posterMode,
  tileWidth,
  weekMeta = false,
  last = false,
  flatRow = false,
  overlay,
}: HomeRailTileProps) {
  const shared = { locale, catalogRef: card.id, kind: card.type, overlay };
  // Posters carry their actions as a chip on the artwork. Cards have a save control instead, which
  // also needs a summary of the title.
  const actions = posterMode ? (
    <LibraryItemActions {...shared} layout="chip" onArt testIDPrefix={`poster-actions-${card.id}`} />
  ) : (
    <LibraryItemActions {...shared} layout="save" item={itemSummaryForCard(card, locale)} />
  );
  // Cards get no width of their own, so tileWidth has no effect outside poster mode; the cell or
  // inset around a card sizes it.
  return (
    <HomeTitleCard
      card={card}
      locale={locale}
      variant={posterMode ? 'poster' : 'card'}
      tileWidth={posterMode ? tileWidth : undefined}
      weekMeta={weekMeta}
      last={last}
      flatRow={flatRow}
      sheetMarks={{ overlay }}
      actions={actions}
    />
  );
});

const styles = StyleSheet.create({
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: gapPx,
    paddingHorizontal: HOME_GUTTER,
    // The next row's band follows at once.
    paddingBottom: HOME_CARD_HEAD.abovePx,
  },
});
