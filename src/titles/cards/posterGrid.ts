/*
 * Works out poster widths, gaps, columns and band height from a window width and the shared design
 * tables. Results are whole pixels where a division is involved, and counts and widths are held at
 * 1 or more, so a very narrow or zero width cannot give an empty grid or a negative tile.
 */
import { textLineHeight } from '../../design/bones';
import { CARD_META, RAIL_GEOMETRY, sizeForWidth } from '../../design/tables/metrics';
import { FEATURED_BAND } from '../../design/tables/surfaces';
import { Spacing } from '../../design/theme/tokens';
import { posterFillColumns } from '../../lists/gridMetrics';

/** The measures that home's pieces and their ghosts share, so that nothing moves when the rows arrive. */

export const HOME_CHIP_ROW_PADDING_TOP_PX = Spacing.two;
export const HOME_ROW_HEAD_MARGIN_BOTTOM_PX = Spacing.two;
export const HOME_CARD_HEAD = { bandPx: 6, titlePx: 18, abovePx: 12, belowPx: 4, chevronPx: 20 } as const;
export const HOME_CARD_HEAD_LINE_PX = textLineHeight(HOME_CARD_HEAD.titlePx);
export const POSTER_CAPTION_LINE_PX = textLineHeight(CARD_META.posterCaption.fontSizeMaxPx);
export const HOME_GUTTER = Spacing.three;

const { poster, browseGrid } = RAIL_GEOMETRY;

export type PosterGridMetrics = {
  columns: number;
  tileWidth: number;
  columnGap: number;
  rowGap: number;
  gutter: number;
};

export function posterTileWidthFor(width: number): number {
  const size = sizeForWidth(width);
  // Wider sizes take their fixed table width; only phones are fitted to the screen. With gutters
  // of 16, gaps of 10 and 3 tiles per screen, 360 px leaves 328, less 20 of gaps, and 308 / 3
  // rounds down to 102, unless the table's mobile width is smaller.
  if (size !== 'mobile') return poster.tilePx[size];
  const inner = width - 2 * HOME_GUTTER;
  const gaps = poster.gapPx.mobile * (poster.mobilePerScreen - 1);
  const fit = Math.max(1, Math.floor((inner - gaps) / poster.mobilePerScreen));
  return Math.min(fit, poster.tilePx.mobile);
}

export function posterGapFor(width: number): number {
  return poster.gapPx[sizeForWidth(width)];
}

export function posterGhostCountFor(width: number): number {
  const step = Math.max(1, posterTileWidthFor(width) + posterGapFor(width));
  // Rounded up so that a tile cut off by the edge has its ghost too: 328 px at a step of 112 gives
  // 3.
  return Math.max(1, Math.ceil((width - 2 * HOME_GUTTER) / step));
}

export function posterGridMetrics(width: number): PosterGridMetrics {
  const columnGap = posterGapFor(width);
  const inner = Math.max(0, width - 2 * HOME_GUTTER);
  const isPhone = sizeForWidth(width) === 'mobile';
  // One gap is added to the inner width because n tiles have n - 1 gaps between them. With 968 px
  // inside, a gap of 12 and tiles of 150, that is 980 / 162, so 6 columns.
  const columns = isPhone
    ? posterFillColumns(inner, columnGap)
    : Math.max(1, Math.floor((inner + columnGap) / (posterTileWidthFor(width) + columnGap)));
  const gaps = columnGap * (columns - 1);
  // The tiles then grow to fill the row: (968 - 60) / 6 rounds down to 151.
  const tileWidth = Math.max(1, Math.floor((inner - gaps) / columns));
  // Rounding leaves 968 - 966 = 2 px over; half goes into the gutter, which keeps the grid
  // centred.
  const left = Math.max(0, Math.floor((inner - (columns * tileWidth + gaps)) / 2));
  return {
    columns,
    tileWidth,
    columnGap,
    rowGap: browseGrid.posterRowGapPx[isPhone ? 'mobile' : 'desktop'],
    gutter: HOME_GUTTER + left,
  };
}

export function posterFillGridMetrics(width: number): PosterGridMetrics {
  return posterGridMetrics(width);
}

export function posterAdFloorFor(tileWidth: number): number {
  const { paddingTopPx, paddingBottomPx } = poster.caption;
  // The art's height plus the caption's vertical paddings, with no caption lines counted: a width
  // of 101 gives 151 before the paddings.
  return Math.floor((tileWidth * 3) / 2) + paddingTopPx.mobile + paddingBottomPx.mobile;
}

export function bandHeightFor(windowHeight: number, width: number): number {
  const { heightVh, minHeightPx, mobileMinHeightPx } = FEATURED_BAND;
  const least = sizeForWidth(width) === 'mobile' ? mobileMinHeightPx : minHeightPx;
  // heightVh is a percentage of the window: 60 of 800 px would give 480, unless the minimum for
  // this size is larger.
  return Math.max(least, Math.round((windowHeight * heightVh) / 100));
}
