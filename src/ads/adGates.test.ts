/*
 * Checks the press gate and the watchdogs of adGates on fake timers, which move `Date.now()` as
 * well, so marks run out when a test advances the clock. The module's memories outlive a single
 * test, and several tests share the action 'handoff'.
 */
import { actionIsGated, runAfterAd, runOnceAfter, takeActionGated } from './adGates';
import { mountAdsRuntime, NO_ADS, type AdWaitHooks } from './runtime';

beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  // Lets the release timer of each press fire while the fake clock still runs; otherwise 'handoff'
  // would stay in flight and the next test's press would be refused.
  jest.advanceTimersByTime(60_000);
  jest.useRealTimers();
});

test('a press counts once, and its arrival meets no second ad', () => {
  const proceed = jest.fn();
  expect(runAfterAd('handoff', proceed)).toBe(true);
  expect(runAfterAd('handoff', proceed)).toBe(false);
  expect(proceed).toHaveBeenCalledTimes(1);
  expect(takeActionGated('handoff')).toBe(true);
  // The first take cut the mark from ten seconds to one, so this is one millisecond past its end.
  jest.advanceTimersByTime(1_001);
  expect(takeActionGated('handoff')).toBe(false);
});

test('a press that did not act leaves no gate', () => {
  runAfterAd('handoff', () => false);
  expect(actionIsGated('handoff')).toBe(false);
});

test('a cancelled wait frees the action at once', () => {
  let wait: AdWaitHooks | undefined;
  const unmount = mountAdsRuntime({
    ...NO_ADS,
    // Keeps the hooks and never proceeds, so the wait stays open until the test cancels it.
    beforeAction: (_action, _proceed, _window, hooks) => void (wait = hooks),
  });
  const proceed = jest.fn();
  const cancelled = jest.fn();
  runAfterAd('handoff', proceed, undefined, cancelled);
  wait?.onCancelled?.('back');
  expect(cancelled).toHaveBeenCalledTimes(1);
  expect(runAfterAd('handoff', proceed, undefined, cancelled)).toBe(true);
  expect(proceed).not.toHaveBeenCalled();
  // The second press has replaced `wait`, so this cancels that one and leaves nothing in flight.
  wait?.onCancelled?.('back');
  unmount();
});

test.each([
  ['nothing happens', [], 60_000],
  ['the ad never opens', ['attempt'], 8_000],
  ['the ad stays open', ['attempt', 'present'], 180_000],
])('%s: the step ends by itself, once', (_, phases, ms) => {
  const done = jest.fn();
  runOnceAfter((presenting, attempting) => {
    if (phases.includes('attempt')) attempting();
    if (phases.includes('present')) presenting();
    // Never settles, so only a watchdog can end the step.
    return new Promise(() => {});
  }, done);
  jest.advanceTimersByTime(ms - 1);
  expect(done).not.toHaveBeenCalled();
  jest.advanceTimersByTime(1);
  expect(done).toHaveBeenCalledTimes(1);
});
