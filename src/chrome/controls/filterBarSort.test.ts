/*
 * Pins the sort's form and its capped width to sample measurements.
 */
import { filterBarSortFitWidth, filterBarSortMode } from './filterBarSort';

// With a gap of 8, chips of 240 leave 112 of 360, enough for 'fit'; chips of 260 leave 92, under
// the minimum of 96; chips of 310 leave 42, too little even for the icon.
test.each([
  [360, 0, 200, 120, 'full'],
  [360, 0, 240, 120, 'fit'],
  [360, 0, 260, 120, 'icon'],
  [360, 0, 310, 120, 'shrink'],
  [400, 100, 0, 120, 'icon'],
  [320, 0, null, 120, 'full'],
  [319, 0, null, 120, 'icon'],
  [null, 0, null, null, 'shrink'],
] as const)(
  'a bar of %s with %s taken, chips of %s and a sort of %s: %s',
  (width, trailingWidth, chipsWidth, sortWidth, mode) => {
    expect(filterBarSortMode({ width, trailingWidth, chipsWidth, sortWidth })).toBe(mode);
  },
);

test('a capped sort takes what the chips leave', () => {
  expect(filterBarSortFitWidth({ width: 360, trailingWidth: 0, chipsWidth: 240 })).toBe(112);
});
