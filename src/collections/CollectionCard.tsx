/*
 * Draws a collection as a link, either as a wide card with a small cover beside the words or as a
 * poster with the words below a large cover, and works out the grids that hold them. The cover
 * layout, the privacy badge and the words are prepared once, and the two modes then place them
 * differently. The grid functions are separate from the drawing: a caller takes the tile width
 * from them, and in poster mode can hand it back as the cover's width.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';

import { avatarUrlWithVersion } from '../core/routes/profilePaths';
import { FactsRow } from '../design/FactsRow';
import { HIDDEN } from '../design/ghosts';
import { LinkIcon, LockIcon } from '../design/icons';
import { AppImage } from '../design/images/AppImage';
import { ArtPlaceholder } from '../design/images/ArtPlaceholder';
import { Pressable } from '../design/Pressable';
import {
  COLLECTION_CARD_GRID,
  collectionPosterColumns,
  RAIL_GEOMETRY,
  sizeForWidth,
} from '../design/tables/metrics';
import { useTheme } from '../design/theme/ThemeProvider';
import { Spacing } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { appRouter } from '../navigation/routerBinding';
import { useItemStyle } from '../titles/cards/itemStyle';
import type { ItemStyle } from '../titles/cards/itemStyles';
import { compactVoteCount } from '../titles/ratings';
import { COVER, styles } from './collectionCardStyles';
import { CollectionCover } from './CollectionCover';
import { collectionCoverArtTiles, collectionCoverSource } from './covers';
import { shouldShowCollectionPrivacyBadge, type CollectionRecord } from './records';

const GLYPH = 22;

export type CollectionCardProps = {
  collection: CollectionRecord;
  locale: LocaleCode;
  /** In place of the collection's own cover. */
  posters?: Parameters<typeof collectionCoverArtTiles>[0];
  /** Poster mode: the cell's width. */
  coverWidth?: number;
  /**
   * Left out, the saves are shown on a card and not on a poster.
   */
  showSaves?: boolean;
  /** The name of the collection's privacy; without it the card doesn't tell. */
  privacyLabel?: string;
  /** Card mode: room for a control that the caller lays over the card's end. */
  endReserve?: number;
  /** Card mode: the card fills its cell. */
  fill?: boolean;
  mode?: ItemStyle;
};

/** One collection in a list or grid; a press opens it. */
export function CollectionCard({
  collection,
  locale,
  posters,
  coverWidth,
  showSaves,
  privacyLabel,
  endReserve = 0,
  fill = false,
  mode,
}: CollectionCardProps) {
  const { colors } = useTheme();
  const { itemStyle } = useItemStyle();
  // The caller's mode comes before the style from the hook.
  const isPoster = (mode ?? itemStyle) === 'poster';
  // Only null or undefined posters fall back to the collection's own cover. An empty list counts
  // as given.
  const layout = collectionCoverArtTiles(posters ?? collectionCoverSource(collection));
  // Both are needed: a label that isn't empty, and a collection whose privacy is to be shown. The
  // caller can therefore pass a label for every collection.
  const hasBadge = Boolean(privacyLabel) && shouldShowCollectionPrivacyBadge(collection);
  const badge = hasBadge && (
    <PrivacyBadge isPrivate={collection.privacy === 'PRIVATE'} label={privacyLabel} />
  );
  const open = () => appRouter.push(`/${locale}/collections/${collection.id}`);

  // Shared by both modes. The badge is handed to the meta line on a card only, because a poster
  // floats it over the cover; otherwise it would appear twice.
  const words = (
    <>
      <Text numberOfLines={2} style={[styles.title, { color: colors.text }]}>
        {collection.title}
      </Text>
      <MetaLine
        collection={collection}
        locale={locale}
        badge={!isPoster && badge}
        showSaves={showSaves ?? !isPoster}
      />
      <Byline owner={collection.owner} locale={locale} />
    </>
  );

  if (isPoster) {
    // The width covers the border on both sides, so both are taken off before pictures are asked
    // for. An unknown width stays undefined and doesn't turn into NaN.
    const inside = coverWidth === undefined ? undefined : coverWidth - 2 * COVER.border;
    return (
      <Pressable accessibilityRole="link" onPress={open} style={styles.posterCard}>
        <View style={[styles.posterCover, { borderColor: colors.border }]}>
          <CollectionCover layout={layout} glyphSize={GLYPH} boxWidth={inside} />
          {badge && (
            <View
              style={[
                styles.floating,
                { borderColor: colors.border, backgroundColor: colors.surfaceElevated },
              ]}
            >
              {badge}
            </View>
          )}
        </View>
        <View style={styles.words}>{words}</View>
      </Pressable>
    );
  }
  // The cover has a fixed size here, so its inner box is known without measuring. `endReserve`
  // pads the words alone: they keep clear of the caller's control, while the card's own frame
  // still reaches the end.
  return (
    <Pressable
      accessibilityRole="link"
      onPress={open}
      style={[
        styles.card,
        { borderColor: colors.border, backgroundColor: colors.surfaceElevated },
        fill && styles.filling,
      ]}
    >
      <View style={[styles.cover, { borderColor: colors.border }]}>
        <CollectionCover
          layout={layout}
          glyphSize={GLYPH}
          boxWidth={COVER.width - 2 * COVER.border}
          boxHeight={COVER.height - 2 * COVER.border}
        />
      </View>
      <View style={[styles.words, styles.beside, fill && styles.topAligned, { paddingEnd: endReserve }]}>
        {words}
      </View>
    </Pressable>
  );
}

function PrivacyBadge({ isPrivate, label }: { isPrivate: boolean; label?: string }) {
  const { colors } = useTheme();
  // Everything but a private collection gets the link glyph, so whether a badge is due at all has
  // to be settled before this is drawn.
  const Glyph = isPrivate ? LockIcon : LinkIcon;
  return (
    <View style={styles.badge}>
      <Glyph size={12} color={colors.text} />
      <Text numberOfLines={1} style={[styles.caption, styles.shrinks, { color: colors.text }]}>
        {label}
      </Text>
    </View>
  );
}

function MetaLine({
  collection: { memberCount, saveCount },
  locale,
  badge,
  showSaves,
}: {
  collection: CollectionRecord;
  locale: LocaleCode;
  badge: ReactNode;
  showSaves: boolean;
}) {
  const { colors } = useTheme();
  const ink = [styles.caption, { color: colors.textSecondary }];
  const members = (
    <Text style={ink}>{t(locale, 'library.collections.memberCount', { count: memberCount })}</Text>
  );
  // A lone member count has nothing to be separated from, so it goes without the row and its dots.
  if (!badge && !showSaves) return members;
  // The translation gets the exact number as well as the shortened text: 1200 and "1.2K" in
  // English.
  const saves = { n: saveCount, count: compactVoteCount(saveCount, locale) };
  return (
    <FactsRow
      gapPx={Spacing.one}
      align="center"
      dot={{ 'aria-hidden': true, style: [styles.caption, { color: colors.textMuted }] }}
    >
      {badge}
      {members}
      {showSaves && <Text style={ink}>{t(locale, 'library.collections.saveCount', saves)}</Text>}
    </FactsRow>
  );
}

function Byline({ owner, locale }: Pick<CollectionRecord, 'owner'> & { locale: LocaleCode }) {
  const { colors } = useTheme();
  const ink = [styles.caption, styles.shrinks, { color: colors.textSecondary }];
  // Comes before the name is read: a removed owner may still carry a handle and a display name,
  // and neither may be shown.
  if (owner?.removed) return <Text style={ink}>{t(locale, 'library.collections.ownerDeleted')}</Text>;
  // An empty display name falls through to the handle, as null does.
  const name = owner?.displayName || owner?.handle;
  // Without an owner or any name the whole line is left out, avatar included.
  if (!owner || !name) return null;
  const avatar = avatarUrlWithVersion(owner.avatarUrl, owner.avatarVersion);
  // The placeholder is hidden from screen readers because its label is the name that stands beside
  // it.
  return (
    <View style={styles.byline}>
      {avatar ? (
        <AppImage source={{ uri: avatar }} contentFit="cover" recyclingKey={avatar} style={styles.avatar} />
      ) : (
        <View {...HIDDEN}>
          <ArtPlaceholder kind="person" label={name} locale={locale} style={styles.avatar} />
        </View>
      )}
      <Text numberOfLines={1} style={ink}>
        {name}
      </Text>
    </View>
  );
}

/** The columns and tiles of a grid of cards. */
export function collectionCardGrid(
  windowWidth: number,
  contentWidth: number,
  gap: number,
): { columns: number; tileWidth: number } {
  const size = sizeForWidth(windowWidth);
  // The smallest windows get one column whatever the content's width. The lower bound of 1 keeps
  // the tile's width positive even before there is any room.
  if (size === 'mobile') return { columns: 1, tileWidth: Math.max(1, Math.floor(contentWidth)) };
  const least = size === 'desktop' ? COLLECTION_CARD_GRID.wideMinTilePx : COLLECTION_CARD_GRID.minTilePx;
  // A row of n tiles has n - 1 gaps, so one gap is added to the width before dividing. With a
  // least width of 300 and a gap of 10, a content of 768 gives 778 / 310, so 2 columns. Content
  // too narrow for one tile still gets one column.
  const columns = Math.max(1, Math.floor((contentWidth + gap) / (least + gap)));
  // Rounded down, so that a row never comes out wider than its content: (768 - 10) / 2 is 379.
  // What is left over stays unused.
  return { columns, tileWidth: Math.max(1, Math.floor((contentWidth - gap * (columns - 1)) / columns)) };
}

/** The same for posters, which span the window. */
export function collectionPosterTile(
  windowWidth: number,
  sidePadding: number = Spacing.three,
): { columns: number; gap: number; tileWidth: number } {
  const columns = collectionPosterColumns(windowWidth);
  const gap = RAIL_GEOMETRY.collections.columnGapPx;
  // Both side paddings and the gaps between columns come off the window. At 800, with a padding of
  // 16, a gap of 10 and 2 columns, 758 remains and each tile is 379 wide.
  const inner = windowWidth - 2 * sidePadding - gap * (columns - 1);
  return { columns, gap, tileWidth: Math.max(1, Math.floor(inner / columns)) };
}
