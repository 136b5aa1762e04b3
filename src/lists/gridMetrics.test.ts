/*
 * Pins the columns and tile widths of each grid at sample screen widths, and how aspect ratios are
 * read from text.
 */
import {
  aspectRatioOf,
  browseGridMetrics,
  cardGridMetrics,
  castGridMetrics,
  gridMetrics,
} from './gridMetrics';

test.each([
  [390, true, 3, 112],
  [430, true, 4, 92],
  [390, false, 1, 358],
  [800, true, 4, 180],
  [800, false, 2, 380],
  [1200, true, 6, 181],
  [1200, false, 3, 384],
])('%d wide, posters %s: %d columns of %d', (width, posters, columns, tileWidth) => {
  expect(browseGridMetrics(width, posters, 16)).toMatchObject({ columns, tileWidth });
});

test('the other grids fill their width too, and no tile vanishes', () => {
  // Padding leaves 268; two columns would be 130 each, under 150, so one remains.
  expect(gridMetrics(300, { horizontalPadding: 16, gap: 8, minTileWidth: 150 })).toEqual({
    columns: 1,
    tileWidth: 268,
  });
  expect(castGridMetrics(800, 16)).toMatchObject({ columns: 7, tileWidth: 97 });
  expect(cardGridMetrics(800, 16)).toEqual({ columns: 2, tileWidth: 380 });
  // Padding exceeds the width here, and the tile still keeps one pixel.
  expect(browseGridMetrics(10, true, 16).tileWidth).toBe(1);
});

test.each([
  [' 16 / 9 ', 16 / 9],
  ['3/2/1', 1.5],
  ['4/0', 1],
  ['abc', 1],
])('%s is %d wide for its height', (text, ratio) => expect(aspectRatioOf(text)).toBe(ratio));
