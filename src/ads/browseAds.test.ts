/*
 * Runs browse presses against a mounted runtime that only records the hooks it is given, so each
 * test plays the ad's part by calling them. Fake timers drive the waiting time. The last two tests
 * need no press: they check the trail of visited paths and the key that a path is reduced to.
 */
import { arrivalKey, browsePlacement, createArrivalTrail, runBrowseAd, takeBrowseGated } from './browseAds';
import { mountAdsRuntime, NO_ADS, type BrowsePressHooks } from './runtime';

let hooks: BrowsePressHooks;
let unmount: () => void;

beforeEach(() => {
  jest.useFakeTimers();
  unmount = mountAdsRuntime({ ...NO_ADS, browsePress: (_href, given) => void (hooks = given) });
});
afterEach(() => {
  // The press in flight lives in module state that outlasts a test. Ten seconds exceed the 2.5 s
  // limit, so a press still waiting for an ad to open ends here and can't block the next test.
  jest.advanceTimersByTime(10_000);
  unmount();
  jest.useRealTimers();
});

const title = '/en/movie/mv_0123456789';

test('no ad in time: the page opens, and a late ad is not wanted', () => {
  const navigate = jest.fn();
  runBrowseAd(title, navigate);
  // The first press is still in flight, so this one is refused and its page doesn't open.
  expect(runBrowseAd('/en/explore', navigate)).toBe(false);
  jest.advanceTimersByTime(2_500);
  expect(navigate).toHaveBeenCalledTimes(1);
  expect(hooks.wait.expired?.()).toBe(true);
});

test('an ad that opened is never cut short, and the page behind it shows no second one', () => {
  const navigate = jest.fn();
  runBrowseAd(title, navigate);
  hooks.gated();
  hooks.wait.onOpened?.();
  // Far beyond the limit: the opened ad cleared that timer, so only its end opens the page.
  jest.advanceTimersByTime(20_000);
  expect(navigate).not.toHaveBeenCalled();
  hooks.wait.onGone?.();
  expect(navigate).toHaveBeenCalledTimes(1);
  // Language, name and query don't count for the match, and the first match uses the mark up.
  expect(takeBrowseGated('/de/movie/mv_0123456789-name?from=home')).toBe(true);
  expect(takeBrowseGated(title)).toBe(false);
});

test('back takes the press back, and the next one works', () => {
  const navigate = jest.fn();
  runBrowseAd(title, navigate);
  // Of the cancel reasons only 'background' still opens the page.
  hooks.wait.onCancelled?.('back');
  expect(navigate).not.toHaveBeenCalled();
  expect(runBrowseAd(title, navigate)).toBe(true);
  hooks.go();
  expect(navigate).toHaveBeenCalledTimes(1);
});

test('going back earns no ad; leaving the acceptance page is not going back', () => {
  const trail = createArrivalTrail();
  trail.visit('/en');
  trail.visit(title);
  expect(browsePlacement('lumora', 'details', trail, '/en')).toBeNull();
  expect(trail.visit('/en').isBack).toBe(true);
  trail.visit(title);
  // The title is now the last but one visit, which would normally mean going back; leaving an
  // acceptance path is the exception.
  trail.visit('/en/get/accept/mv_0123456789');
  expect(trail.visit(title).isBack).toBe(false);
});

test('groups, names and queries do not make another place', () => {
  expect(arrivalKey('/en/(tabs)/(home)/movie/mv_0123456789-some-title?from=home')).toBe(title);
});
