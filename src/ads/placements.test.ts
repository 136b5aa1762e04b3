/*
 * Pins down the placement rules with literal examples: which surface a path belongs to, which ad a
 * move or action earns in each app, where list ads stand and how much height the exit dialog can
 * spare.
 */
import {
  bannerFor,
  exitDialogMediaHeight,
  interstitialBeforeAction,
  interstitialFor,
  interstitialPoolFor,
  listAdBefore,
  surfaceFromPath,
} from './placements';

// The query is ignored. A deeper search path carries no surface of its own, while deeper library
// and community paths still do.
test.each([
  ['/en', 'home'],
  ['/en/search?q=x', 'search'],
  ['/en/search/anything', 'none'],
  ['/en/movie/mv_0123456789?x=1', 'details'],
  ['/en/movie/mv_0123456789/credits', 'credits'],
  ['/en/series/sr_0123456789/seasons', 'sublist'],
  ['/en/person/pn_0123456789/filmography', 'filmography'],
  ['/en/get/mv_0123456789', 'handoff'],
  ['/en/get/accept/mv_0123456789', 'personal'],
  ['/en/library/watchlist', 'personal'],
  ['/en/community/p/1', 'community'],
  ['/en/ip-blocked', 'auth'],
])('%s is the surface %s', (path, surface) => expect(surfaceFromPath(path)).toBe(surface));

// The nulls for seravin-to come from its list of keys, which holds neither handoff placement. The
// tab switch resolves to the lead of lumora's shared pool.
test('a move earns what its two ends say, and only what the app has', () => {
  expect(interstitialFor('lumora', 'person', 'details', 'push')).toBe('int_to_details');
  expect(interstitialFor('lumora', 'details', 'credits', 'push')).toBe('int_details_to_person');
  expect(interstitialFor('lumora', 'home', 'search', 'tab')).toBeNull();
  expect(interstitialFor('seravin-to', 'details', 'handoff', 'push')).toBeNull();
  expect(interstitialBeforeAction('lumora', 'play')).toBeNull();
  expect(interstitialBeforeAction('lumora', 'handoff')).toBe('int_details_to_handoff');
  expect(bannerFor('seravin-to', 'handoff')).toBeNull();
  expect(interstitialPoolFor('lumora', 'int_tab_switch')).toBe('int_to_details');
  expect(interstitialPoolFor('lumora', 'int_details_to_handoff')).toBe('int_details_to_handoff');
});

test('list ads stand before rows 6, 16, 26', () => {
  expect([...Array(30).keys()].filter((row) => listAdBefore(row))).toEqual([6, 16, 26]);
});

test.each([
  [800, 1, 160],
  [700, 1, 120],
  [699, 1, null],
  [900, 1.3, 147],
])('a window %d high at text size %d leaves %s for media', (height, scale, media) => {
  expect(exitDialogMediaHeight(height, scale)).toBe(media);
});
