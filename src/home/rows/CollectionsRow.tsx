/*
 * Shows the collections of a home row as a horizontal list, with a way to the page of them all.
 * The row's items are read again as collections, and without any the row draws nothing. Window
 * width and card style settle the tile width, from which the list's layout numbers follow. The
 * heading carries either a door or a "see all" link, and both open the same page.
 */
import { FlatList, StyleSheet, View } from 'react-native';

import { useChromePosture } from '../../chrome/screen/posture';
import { collectionFrom } from '../../collections/collectionAnswers';
import { CollectionCard, collectionPosterTile } from '../../collections/CollectionCard';
import { list } from '../../core/narrow';
import { useContentWindowDimensions } from '../../design/contentInsets';
import { designEl } from '../../design/elementIds';
import { COLLECTION_CARD_GRID, RAIL_GEOMETRY, sizeForWidth } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { useItemStyle } from '../../titles/cards/itemStyle';
import { HOME_CARD_HEAD, HOME_GUTTER } from '../../titles/cards/posterGrid';
import type { HomeRow } from '../feed/homeRecords';
import { homeRowTitle } from '../homeRules';
import { RowHead, SeeAllLink } from './RowHead';

export const COLLECTIONS_RAIL_WIDE_POSTER_TILE_PX = RAIL_GEOMETRY.collections.homeRow.widePosterTilePx;

/**
 * Used for the drawn gap and for the stride; the two must agree, or the list's computed offsets
 * drift from the real tiles.
 */
const GAP = RAIL_GEOMETRY.collections.columnGapPx;
/**
 * Counted in lengths of the visible list: the part on show and about one length on either side
 * stay rendered.
 */
const VIEWPORTS_KEPT = 3;

/**
 * The phone size is decided first, so there the poster style makes no difference. On larger
 * windows a poster has one fixed width, and other cards take the wider minimum on desktop.
 */
export function collectionsRailTileWidth(width: number, poster: boolean): number {
  const size = sizeForWidth(width);
  if (size === 'mobile') return collectionPosterTile(width).tileWidth;
  if (poster) return COLLECTIONS_RAIL_WIDE_POSTER_TILE_PX;
  return size === 'desktop' ? COLLECTION_CARD_GRID.wideMinTilePx : COLLECTION_CARD_GRID.minTilePx;
}

type HomeCollectionsRowProps = { locale: LocaleCode; row: HomeRow; firstRail?: boolean };

/** A row of members' collections, side by side. */
export function HomeCollectionsRow({ locale, row, firstRail = false }: HomeCollectionsRowProps) {
  const { colors } = useTheme();
  const { width } = useContentWindowDimensions();
  const isPoster = useItemStyle().itemStyle === 'poster';
  // The poster style always gets the link, even where the chrome asks for a door.
  const hasDoor = useChromePosture().homeRowDoor && !isPoster;
  const collections = list(row.items, collectionFrom);
  // Stays below the hooks above: they have to run in the same order in every render, also when the
  // row turns out empty.
  if (collections.length === 0) return null;

  const tileWidth = collectionsRailTileWidth(width, isPoster);
  // From the start of one tile to the start of the next. With tiles of 150 and a gap of 10 it is
  // 160: the third tile starts 320 after the gutter, and a window of 390 first renders 3 + 1 = 4
  // tiles.
  const stride = tileWidth + GAP;
  // Phones force the card's poster mode; elsewhere the mode is left to `CollectionCard`.
  const isPhone = sizeForWidth(width) === 'mobile';
  const openAll = () => appRouter.push(`/${locale}/collections`);
  return (
    <View testID="home-collections-row" style={hasDoor && styles.aboveBand}>
      <RowHead
        title={homeRowTitle(row)}
        subtitle={row.subtitle}
        door={hasDoor ? { onPress: openAll, band: !firstRail, locale } : undefined}
        action={
          hasDoor ? undefined : (
            <SeeAllLink
              testID="home-collections-see-all"
              label={t(locale, 'library.collections.seeAll')}
              color={colors.text}
              onPress={openAll}
            />
          )
        }
      />
      <View testID={designEl('rows')}>
        <FlatList
          horizontal
          data={collections}
          keyExtractor={({ id }) => id}
          renderItem={({ item }) => (
            <View testID="home-collection-tile" style={{ width: tileWidth }}>
              <CollectionCard
                collection={item}
                locale={locale}
                coverWidth={tileWidth}
                fill
                mode={isPhone ? 'poster' : undefined}
              />
            </View>
          )}
          initialNumToRender={Math.ceil(width / stride) + 1}
          windowSize={VIEWPORTS_KEPT}
          getItemLayout={(_, index) => ({ length: stride, offset: HOME_GUTTER + index * stride, index })}
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          removeClippedSubviews={false}
          contentContainerStyle={[styles.rail, hasDoor && styles.belowDoor]}
        />
      </View>
    </View>
  );
}

/**
 * The side padding and gap of `rail` are the same constants that `getItemLayout` counts with, so
 * change them in both places. The two door styles apply only when the heading has a door.
 */
const styles = StyleSheet.create({
  rail: { paddingHorizontal: HOME_GUTTER, gap: GAP },
  // As far below the heading as the pictures of a row of titles.
  belowDoor: { paddingTop: RAIL_GEOMETRY.phoneRow.paddingVerticalPx },
  aboveBand: { paddingBottom: HOME_CARD_HEAD.abovePx },
});
