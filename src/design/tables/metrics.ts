/*
 * Holds the measures, colours and ratios of cards, rows and grids, with the small functions that
 * choose or compute from them. A window's width is first turned into a design size, which then
 * decides such things as the number of columns, while a caption's font size follows from its tile.
 * The exported tables are frozen at every depth, so a reader cannot adjust them for itself.
 */
import { frozen } from './frozen';

/**
 * Lengths are density-independent pixels. The end of a name tells the unit: Px, Ms, Percent, Alpha, Rgba, or Em for
 * a multiple of the font size.
 */
export type DesignSize = 'mobile' | 'tablet' | 'desktop';

export const DESIGN_BREAKPOINTS = frozen({ mobileMax: 639, tabletMax: 1023 });

/**
 * The limits are tested in rising order, so each size needs only its upper one, which still
 * belongs to it. A width of 639.5 is already `tablet`, and NaN fails both comparisons and ends as
 * `desktop`.
 */
export function sizeForWidth(width: number): DesignSize {
  if (width <= DESIGN_BREAKPOINTS.mobileMax) return 'mobile';
  return width <= DESIGN_BREAKPOINTS.tabletMax ? 'tablet' : 'desktop';
}

/**
 * Some groups leave out a design size. Each group is typed by its own keys, so under strict
 * settings indexing it with any `DesignSize` does not compile until the missing size is dealt
 * with.
 */
export const RAIL_GEOMETRY = frozen({
  card: {
    columnsMinPx: { desktop: 300, tablet: 280, mobile: 260 },
    gapPx: 8,
    thumbPx: { mobile: 34 },
    rowPaddingEndPx: { mobile: 40 },
  },
  phoneRow: {
    thumbPx: 34,
    paddingVerticalPx: 10,
    dividerPx: 1,
    minHeightPx: { oneLine: 56, twoLine: 72 },
  },
  poster: {
    tilePx: { desktop: 196, tablet: 248, mobile: 114 },
    mobilePerScreen: 3,
    gapPx: { desktop: 12, tablet: 12, mobile: 7 },
    caption: {
      paddingTopPx: { mobile: 8 },
      paddingHorizontalPx: { mobile: 7 },
      paddingBottomPx: { mobile: 9 },
      gapPx: { mobile: 3 },
      panelRgba: 'rgba(255,255,255,0.05)',
    },
  },
  browseGrid: {
    posterColumns: { desktop: 6 },
    posterTabletColumnMinPx: 160,
    // `desktop` serves tablets too.
    posterRowGapPx: { desktop: 24, mobile: 16 },
    posterColumnGapPx: { desktop: 16, mobile: 10 },
    cardColumnMinPx: 240,
    cardGapPx: 8,
  },
  fab: {
    heightPx: 50,
    paddingXPx: 20,
    endInsetPx: 22,
    bottomInsetNativePx: 28,
    gapPx: 8,
    labelSizePx: 14,
  },
  collections: {
    posterColumns: 3,
    widePosterColumns: 2,
    cardColumns: 1,
    rowGapPx: 14,
    columnGapPx: 10,
    homeRow: { widePosterTilePx: 160 },
    sortTabPaddingPx: { top: 11, sides: 4, bottom: 10 },
    sortTabFontSizePx: 13.5,
    sortUnderlineHeightPx: 2,
    sortUnderlineInsetPercent: 14,
    detailCoverWidthPx: 104,
    detailTitleSizePx: 23,
    detailBarGapPx: 14,
    memberPosterRowGapPx: 16,
    memberPosterColumnGapPx: 10,
  },
  lists: {
    rowGapPx: 14,
    columnGapPx: 10,
    newTilePosterAspect: '2/3',
    newTilePaddingPx: 14,
    newTileBorderWidthPx: 1.5,
    newTileGapPx: 4,
    newTileDiscPx: 46,
    newTileDiscAccentAlpha: 0.14,
    newTileTitleSizePx: 14,
    newTileSubSizePx: 11.5,
    newTileSubMaxWidthPx: 160,
    headGapPx: 12,
    headMarginBottomPx: 16,
    headTitleSizePx: 18,
    headCountSizePx: 13,
  },
});

/**
 * The `tint` entries must stay in falling order: with 0.7 first, a score of 0.9 would turn green
 * and gold would never be reached. A score under 0.7 reaches neither entry.
 */
export const CARD_META = frozen({
  separator: '·',
  typeToken: {
    SERIES: 'TV',
    MINI_SERIES: 'TV',
    EPISODE: 'TV',
    SEASON: 'TV',
    SPECIAL: 'TV',
    default: 'MOVIE',
  },
  /** The first entry whose threshold the normalised score reaches gives the tint. */
  tint: [
    { minNormalised: 0.88, token: 'rating-gold' },
    { minNormalised: 0.7, token: 'rating-green' },
  ],
  fontSizePx: 12.5,
  gapPx: 6,
  scoreLabelGapPx: 4,
  posterCaption: {
    gapPx: 3,
    fontSizeMinPx: 11,
    fontSizeMaxPx: 12,
    fontSizeTileRatio: 0.095,
    nativeLines: 2,
  },
  posterCaptionWide: { fontSizePx: 14, gapPx: 5, fontSizeMinPx: 10, fontSizeTileRatio: 0.07 },
  browseCaption: { gapPx: 4, lines: 2, fontSizeMinPx: 12, fontSizeMaxPx: 13, fontSizeTileRatio: 0.08 },
});

/**
 * The touch area is larger than the disc that is drawn: 44 against 32 leaves 6 px on each side
 * when centred.
 */
export const CARD_ACTIONS = frozen({
  discPx: 32,
  hitPx: 44,
  gapPx: 4,
  islandRgba: 'rgba(0,0,0,0.45)',
  islandBorderRgba: 'rgba(255,255,255,0.35)',
  posterInsetPx: 7,
  lightDisc: {
    fillRgba: 'rgba(255,255,255,0.9)',
    borderRgba: 'rgba(0,0,0,0.12)',
    shadow: { offsetYPx: 1, blurPx: 2, rgba: 'rgba(0,0,0,0.25)' },
  },
  darkDisc: {
    fillRgba: 'rgba(0,0,0,0.5)',
    borderRgba: 'rgba(255,255,255,0.35)',
    glyphRgba: 'rgba(255,255,255,1)',
  },
  savedDisc: { contentAlpha: 0.16 },
});

export const HOME_ROW_GAP_PX = frozen({ compact: 20, nativePhone: 16 });

export const COLLECTION_CARD_GRID = frozen({ minTilePx: 300, wideMinTilePx: 320 });

/**
 * Phones get three columns, and windows from just over 639 px get two: wider windows show fewer
 * but larger posters.
 */
export function collectionPosterColumns(width: number): number {
  const { posterColumns, widePosterColumns } = RAIL_GEOMETRY.collections;
  return sizeForWidth(width) === 'mobile' ? posterColumns : widePosterColumns;
}

/**
 * A Map has no inherited keys, so a type called `constructor` falls back to the default instead of
 * finding a function, as it would on a plain object.
 */
const TOKEN_BY_TYPE = new Map<string, string>(Object.entries(CARD_META.typeToken));

/**
 * Gives a translation key, not a text. The match is case-sensitive: `EPISODE` ends in `tv`, but
 * `episode` is not found and ends in `movie`.
 */
export function cardTypeLabelKey(type: string): string {
  const token = TOKEN_BY_TYPE.get(type) ?? CARD_META.typeToken.default;
  return `catalog.card.type.${token.toLowerCase()}`;
}

export function captionFontSizePx(
  tileWidth: number,
  paddingHorizontal: number,
  caption: { fontSizeMinPx: number; fontSizeTileRatio: number },
  largest: number,
): number {
  // The padding counts on both sides. With no padding and the ratio 0.08, a 160 px tile wants
  // 12.8, which stands between 12 and 13; a 240 px tile wants 19.2 and gets 13.
  const wanted = (tileWidth - 2 * paddingHorizontal) * caption.fontSizeTileRatio;
  // The upper limit is applied last, so it wins if it is ever below the minimum.
  return Math.min(largest, Math.max(caption.fontSizeMinPx, wanted));
}
