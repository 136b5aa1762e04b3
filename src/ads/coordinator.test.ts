/*
 * Pins who may take the screen and when an app-open ad is due, mostly with times given as plain
 * numbers. The coordinator tests lead one hold through acquire, release and timeout, and read the
 * reload guard beside it, because a hold also keeps updates from reloading the app. The
 * consent-form flag and the hand-over stamp belong to the module and not to one coordinator, so a
 * test that sets them has to leave them cleared.
 */
import { otaReloadBlocker } from '../core/app/reloadGuard';
import {
  createAdCoordinator,
  markConsentFormOnScreen,
  noteExternalHandoff,
  shouldShowAppOpen,
  takeHandoffTrip,
  type AppOpenInput,
} from './coordinator';

test('one ad holds the screen, and no update reloads the app under it', () => {
  let now = 1_000;
  const ads = createAdCoordinator(() => now);
  expect([ads.tryAcquire('interstitial'), ads.tryAcquire('app_open')]).toEqual([true, false]);
  // The release names a kind that doesn't hold the screen, so the interstitial keeps it.
  ads.release('app_open');
  expect([ads.showing(), otaReloadBlocker()]).toEqual(['interstitial', 'hold']);

  now = 2_000;
  ads.release('interstitial');
  expect([ads.mayShow('app_open'), ads.lastDismissedAt(), otaReloadBlocker()]).toEqual([true, 2_000, null]);
  ads.tryAcquire('rewarded');
  // With `dismissed` false the screen is freed, but the earlier dismissal time stays.
  ads.release('rewarded', false);
  expect(ads.lastDismissedAt()).toBe(2_000);
});

test('an ad that never ends loses the screen', () => {
  let now = 0;
  const ads = createAdCoordinator(() => now);
  ads.tryAcquire('interstitial');
  now = 179_999;
  expect(ads.showing()).toBe('interstitial');
  // No timer ends the hold: asking `showing()` does. It has to come first in the array, or the
  // other two would still see the old state.
  now = 180_000;
  expect([ads.showing(), ads.lastDismissedAt(), otaReloadBlocker()]).toEqual([null, 180_000, null]);
});

test('no ad covers the consent form', () => {
  const ads = createAdCoordinator();
  markConsentFormOnScreen(true);
  expect([ads.mayShow('app_open'), ads.tryAcquire('app_open')]).toEqual([false, false]);
  markConsentFormOnScreen(false);
  expect(ads.tryAcquire('app_open')).toBe(true);
});

// Each row changes a base input that would show on home. After 40,000 ms away the last ad must lie
// at least 42,000 ms back, so 41,000 fails and 42,000 just passes.
test.each<[string, Partial<AppOpenInput>, boolean]>([
  ['a start whose screen is not known yet', { surface: 'none' }, true],
  ['a start on a screen without ads', { surface: 'community' }, false],
  ['a start on home', {}, true],
  ['a start before the consent', { consentResolved: false }, false],
  ['29 s away', { trigger: 'resume', awayMs: 29_000 }, false],
  ['29 s away, in the download manager', { trigger: 'resume', awayMs: 29_000, handoffReturn: true }, true],
  ['left through an ad', { trigger: 'resume', awayMs: 40_000, msSinceLastAdDismissed: 41_000 }, false],
  ['left well after an ad', { trigger: 'resume', awayMs: 40_000, msSinceLastAdDismissed: 42_000 }, true],
  ['back on a screen without ads', { trigger: 'resume', awayMs: 40_000, surface: 'none' }, false],
])('app-open ad, %s: %j → %s', (_, change, shows) => {
  const input: AppOpenInput = {
    enabled: true,
    consentResolved: true,
    fullScreenShowing: false,
    trigger: 'cold_start',
    surface: 'home',
    awayMs: 0,
    msSinceLastAdDismissed: null,
  };
  expect(shouldShowAppOpen({ ...input, ...change })).toBe(shows);
});

test.each([
  ['launched', undefined, 2_500, 9_000, true],
  ['left too late for the launch', undefined, 3_500, 9_000, false],
  ['back too soon', undefined, 2_500, 6_000, false],
  ['copied, then left', 60_000, 51_000, 61_000, true],
])('a trip to the download manager: %s', (_, windowMs, leftAt, backAt, isTrip) => {
  // The stamp is 1,000 and the default window 2,000: leaving at 2,500 is 1,500 after it and fits,
  // 3,500 is 2,500 after it and doesn't. Back at 6,000 makes a trip of 3,500, under the minimum of
  // 5,000.
  noteExternalHandoff(windowMs, 1_000);
  expect(takeHandoffTrip(leftAt, backAt)).toBe(isTrip);
  // The first call took the stamp, so the same trip can't count again.
  expect(takeHandoffTrip(leftAt, backAt)).toBe(false);
});
