/*
 * Turns a screen width into a column count and a tile width for the app's grids, and reads aspect
 * ratios from text. Each grid takes the padding off both sides, picks its columns, and lets `tile`
 * share out what remains after the gaps. Columns come from breakpoints, from a fixed number, or
 * from how many tiles of a least width fit.
 */
import { RAIL_GEOMETRY, sizeForWidth } from '../design/tables/metrics';
import { CAST_GRID } from '../design/tables/surfaces';
import { Breakpoint } from '../design/theme/tokens';

/** How many columns fit a width, and how wide each tile is. */
export type GridMetrics = { columns: number; tileWidth: number };
export type SpacedGridMetrics = GridMetrics & { columnGap: number; rowGap: number };

/** The narrowest poster for which a phone's grid takes a fourth column. */
export const POSTER_FILL_MIN_TILE_PX = 92;

const { browseGrid, card } = RAIL_GEOMETRY;

export function columnsForWidth(width: number): number {
  if (width >= Breakpoint.xl) return 6;
  if (width >= Breakpoint.lg) return 5;
  if (width >= Breakpoint.md) return 4;
  return width >= Breakpoint.sm ? 3 : 2;
}

/**
 * Rounds down so that a row doesn't outgrow its width: 358 with three columns and a gap of 10
 * gives 338 / 3, so 112.
 */
const tile = (inner: number, columns: number, gap: number) =>
  Math.max(1, Math.floor((inner - gap * (columns - 1)) / columns));

/**
 * There is one gap fewer than columns, so adding a gap to the width lets each column count as tile
 * plus gap. With 768 inside, a minimum of 300 and a gap of 8, 776 / 308 gives 2.
 */
const columnsOfAtLeast = (minimum: number, inner: number, gap: number) =>
  Math.max(1, Math.floor((inner + gap) / (minimum + gap)));

/**
 * Every size but mobile uses the desktop gaps.
 */
const gapSize = (width: number) => (sizeForWidth(width) === 'mobile' ? 'mobile' : 'desktop');

export function gridMetrics(
  width: number,
  { horizontalPadding, gap, minTileWidth }: { horizontalPadding: number; gap: number; minTileWidth: number },
): GridMetrics {
  const inner = Math.max(0, width - 2 * horizontalPadding);
  let columns = columnsForWidth(width);
  // Drops columns until the tiles are wide enough, but stops at one, even if that tile is below
  // the minimum.
  while (columns > 1 && (inner - gap * (columns - 1)) / columns < minTileWidth) columns -= 1;
  return { columns, tileWidth: tile(inner, columns, gap) };
}

/**
 * With a gap of 10, a width of 358 would give four tiles of 82, so it gets three columns; 398
 * gives exactly 92 and gets four.
 */
export function posterFillColumns(width: number, gap: number): number {
  return (width - 3 * gap) / 4 >= POSTER_FILL_MIN_TILE_PX ? 4 : 3;
}

export function browseGridMetrics(
  width: number,
  posterMode: boolean,
  horizontalPadding: number,
): SpacedGridMetrics {
  const inner = width - 2 * horizontalPadding;
  const size = sizeForWidth(width);
  const columnGap = posterMode ? browseGrid.posterColumnGapPx[gapSize(width)] : browseGrid.cardGapPx;
  const rowGap = posterMode ? browseGrid.posterRowGapPx[gapSize(width)] : browseGrid.cardGapPx;

  const cardMinimum = size === 'mobile' ? browseGrid.cardColumnMinPx : card.columnsMinPx[size];
  const posterColumns = () => {
    // Takes the inner width, as the padding is already off.
    if (size === 'mobile') return posterFillColumns(inner, columnGap);
    if (size === 'desktop') return browseGrid.posterColumns.desktop;
    return columnsOfAtLeast(browseGrid.posterTabletColumnMinPx, inner, columnGap);
  };
  const columns = posterMode ? posterColumns() : columnsOfAtLeast(cardMinimum, inner, columnGap);
  return { columns, tileWidth: tile(inner, columns, columnGap), columnGap, rowGap };
}

export function castGridMetrics(width: number, horizontalPadding: number): SpacedGridMetrics {
  const inner = width - 2 * horizontalPadding;
  const size = gapSize(width);
  const columnGap = CAST_GRID.columnGapPx[size];
  const columns =
    size === 'mobile'
      ? CAST_GRID.columns.mobile
      : columnsOfAtLeast(CAST_GRID.minTilePx.desktop, inner, columnGap);
  return { columns, tileWidth: tile(inner, columns, columnGap), columnGap, rowGap: CAST_GRID.rowGapPx[size] };
}

export function cardGridMetrics(width: number, horizontalPadding: number): GridMetrics {
  const inner = width - 2 * horizontalPadding;
  const columns = columnsOfAtLeast(card.columnsMinPx[sizeForWidth(width)], inner, card.gapPx);
  return { columns, tileWidth: tile(inner, columns, card.gapPx) };
}

/** A "2/3" as a number; 1 for anything else. */
export function aspectRatioOf(text: string): number {
  // A missing part defaults to NaN, and a blank one is made NaN because `Number('')` is 0. Parts
  // after the second are ignored, so "3/2/1" gives 1.5.
  const [width = NaN, height = NaN] = text
    .split('/')
    .map((part) => (part.trim() === '' ? NaN : Number(part)));
  return Number.isFinite(width) && Number.isFinite(height) && height !== 0 ? width / height : 1;
}
