/*
 * Checks which trailer size is picked for a connection, with 720 as the usual target and 360 as
 * the constrained one.
 */
import { pickTrailerRendition } from './trailers';

const slow = { effectiveType: '3g', wifi: true };

// For example, 900 and 540 both lie 180 from 720, and 480 and 240 both lie 120 from 360.
test.each([
  ['the nearest size', [480, 1080], {}, 480],
  ['the lower of two equally near ones', [900, 540], {}, 540],
  ['a small one for a slow connection', [720, 480, 240], slow, 240],
  ['a small one for an old network', [720, 360], { cellularGeneration: '3g' }, 360],
  ['the usual one over Wi-Fi', [720, 360], { wifi: true, cellularGeneration: '3g' }, 720],
  ['the first when no size is known', [null, undefined], {}, null],
])('picks %s', (_, heights, network, height) => {
  expect(
    pickTrailerRendition(
      heights.map((known) => ({ height: known })),
      network,
    )?.height,
  ).toBe(height);
});
