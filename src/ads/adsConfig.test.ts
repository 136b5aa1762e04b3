/*
 * Follows the backend's answer through adsConfig: strict parsing, comparison, the stored copy and
 * the failed fetch. `fetch` is a mock, and the storage test relies on its default answer having
 * `app_open` on.
 */
import { asyncStore } from '../device/asyncStore';
import {
  ADS_OFF,
  fetchAdsConfigFresh,
  mediatorOf,
  parseAdsConfig,
  placementOn,
  readCachedAdsConfig,
  sameAdsConfig,
  writeCachedAdsConfig,
} from './adsConfig';
import type { AdsHomeApp } from './placements';

/**
 * Has to match the key that adsConfig builds for 'lumora', because a test overwrites the stored
 * copy directly.
 */
const CACHE = 'ads.config.v1.lumora';

// Each row gives a title, the app, the raw answer and the expected result. The text 'true' and a
// placement the app does not know both drop out, and so does `lowRamStagger: true`, since only an
// exact false is recorded.
test.each<[string, AdsHomeApp, unknown, object]>([
  ['no placements', 'lumora', { enabled: true }, ADS_OFF],
  ['nearly enabled', 'lumora', { enabled: 1, placements: {} }, ADS_OFF],
  [
    'what is exactly on and known',
    'lumora',
    { enabled: true, placements: { app_open: true, banner_home: 'true', int_before_play: true } },
    { enabled: true, placements: { app_open: true } },
  ],
  [
    'switches that are exactly off',
    'lumora',
    { enabled: true, placements: {}, mediator: 'max', lowRamStagger: true, deadAdRescue: false },
    { enabled: true, placements: {}, mediator: 'max', deadAdRescue: false },
  ],
  [
    'no other mediator for another app',
    'seravin-to',
    { enabled: true, placements: {}, mediator: 'max' },
    { enabled: true, placements: {} },
  ],
])('the backend orders %s', (_, app, body, config) => {
  expect(parseAdsConfig(app, body)).toEqual(config);
});

test('the order of the answer makes no difference', () => {
  const one = parseAdsConfig('lumora', { placements: { native_feed: true, app_open: true }, enabled: true });
  const other = parseAdsConfig('lumora', {
    enabled: true,
    placements: { app_open: true, native_feed: true },
  });
  // Holds because the parser adds placements in the order of `PLACEMENT_KEYS`, not in that of the
  // answer.
  expect(sameAdsConfig(one, other)).toBe(true);
});

test('what was fetched is there at the next start; a broken copy stays until it is replaced', async () => {
  const { config, fetched } = await fetchAdsConfigFresh('lumora');
  expect([fetched, placementOn(config, 'app_open'), mediatorOf(config)]).toEqual([true, true, 'admob']);
  await writeCachedAdsConfig('lumora', config);
  expect(await readCachedAdsConfig('lumora')).toEqual(config);

  await asyncStore.setItem(CACHE, '{');
  // Parsing `{` throws, which the reader turns into null without removing the entry.
  expect([await readCachedAdsConfig('lumora'), await asyncStore.getItem(CACHE)]).toEqual([null, '{']);
});

test('without an answer there are no ads', async () => {
  // The failure is caught inside, so the call still resolves, with `fetched` false.
  jest.mocked(fetch).mockRejectedValue(new Error('offline'));
  expect(await fetchAdsConfigFresh('lumora')).toEqual({ config: ADS_OFF, fetched: false });
});
