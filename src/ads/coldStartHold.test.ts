/*
 * Checks how long a cold start is held and what ends the wait, with a fresh copy of the hold for
 * each test and a clock that starts at 100,000 ms. The hold keeps its state in module variables
 * and can't be armed again after an outcome, so tests can't share a copy. Results are read from
 * its getters, its signals and its trace lines.
 */
import { logger } from '../core/logger';

type Hold = typeof import('./coldStartHold');

let hold: Hold;
let lines: string[];

beforeEach(() => {
  jest.useFakeTimers({ now: 100_000 });
  lines = [];
  jest.isolateModules(() => {
    hold = jest.requireActual<Hold>('./coldStartHold');
    // The logger must come from the same isolated registry as the hold; a spy on the one imported
    // above would watch another object and lines would stay empty.
    const own = jest.requireActual<{ logger: typeof logger }>('../core/logger').logger;
    jest.spyOn(own, 'trace').mockImplementation((_, line) => void lines.push(line));
  });
});

test('a start that lost its time before the hold goes on at once', () => {
  // 8,000 ms since the launch exceed the 7,500 allowed, so the timer gets 0 ms. The outcome still
  // comes from the timer and not from this call, hence false until the clock runs.
  hold.armColdStartAdHold(Date.now, 8_000);
  expect(hold.coldStartAdSettled()).toBe(false);
  jest.advanceTimersByTime(0);
  expect(hold.coldStartAdSettled()).toBe(true);
  // The first outcome stands, so this adds no line.
  hold.settleColdStartAd('dismissed');
  expect(lines).toEqual([
    'cold-start app-open: deadline passed',
    'cold-start app-open: SDK never ready (7.5 s ceiling)',
  ]);
  hold.markColdStartInitCalled();
  hold.markColdStartInitCalled();
  expect(lines.slice(2)).toEqual(['cold-start app-open: init started after the window']);
});

test('a start that was settled before the hold is never held', () => {
  hold.settleColdStartAd('not_offered');
  // An outcome is already known, so arming does nothing.
  hold.armColdStartAdHold();
  expect([hold.coldStartHoldArmed(), hold.coldStartAdSettled()]).toEqual([false, true]);
});

test('no time passes while the consent form is open', () => {
  const consentOpen = jest.fn();
  hold.setColdStartLaunchSignals({ adPending: jest.fn(), consentOpen });
  // The launch counts as 1,000 ms old, which leaves 6,500. One more second passes before the form
  // opens, so 5,500 remain however long it stays open.
  hold.armColdStartAdHold(Date.now, 1_000);
  jest.advanceTimersByTime(1_000);
  hold.markColdStartConsentOpen(true);
  jest.advanceTimersByTime(1_000);
  hold.markColdStartSdkReady();
  // A repeated report must not move the start of the pause, or only 5,500 − 1,000 = 4,500 ms would
  // remain below.
  hold.markColdStartConsentOpen(true);
  jest.advanceTimersByTime(9_000);
  expect(hold.coldStartRemainingMs()).toBe(5_500);

  hold.markColdStartConsentOpen(false);
  jest.advanceTimersByTime(5_499);
  expect(hold.coldStartAdSettled()).toBe(false);
  jest.advanceTimersByTime(1);
  // The SDK became ready during the pause, so its time moves to the end of it, 111,000. The launch
  // moves by the 10,000 ms of the pause from 99,000 to 109,000, and the 2,000 between them give
  // this line.
  expect(lines).toEqual([
    'cold-start app-open: deadline passed',
    'cold-start app-open: SDK ready 1-3 s after launch',
  ]);
  expect(consentOpen.mock.calls).toEqual([[true], [true], [false]]);
});

test('an ad on screen has its own, longer deadline', () => {
  const changed = jest.fn();
  const signals = { adPending: jest.fn(), consentOpen: jest.fn(), adLoading: jest.fn() };
  hold.subscribeColdStart(changed);
  hold.setColdStartLaunchSignals(signals);
  hold.armColdStartAdHold();
  jest.advanceTimersByTime(5_000);
  // From here 60,000 ms count, whatever was left of the first deadline.
  hold.markColdStartAdShowing();
  expect([hold.coldStartLoadDone(), hold.coldStartAdSettled()]).toEqual([true, false]);
  jest.advanceTimersByTime(59_999);
  expect(hold.coldStartAdSettled()).toBe(false);
  jest.advanceTimersByTime(1);
  expect(hold.coldStartAdSettled()).toBe(true);
  // Once for the ad that shows and once for the outcome; arming tells no listener.
  expect(changed).toHaveBeenCalledTimes(2);
  expect(signals.adPending).toHaveBeenCalledTimes(1);
  expect(signals.adLoading.mock.calls).toEqual([[true], [false]]);
});

// No fill is final whatever the other numbers are, and the retries are checked before the time.
// Exactly 2,000 ms are still enough for a retry.
test.each([
  ['error', 1, 1_500, 'no_room'],
  ['error', 2, 5_000, 'exhausted'],
  ['error', 1, 2_000, 'retry'],
  ['mediation-no-fill', 5, 0, 'no_fill'],
])('a pool that fails with %s after %i retries and %i ms left: %s', (code, retries, left, decision) => {
  expect(hold.decideColdStartPoolFailure(code, retries, left)).toBe(decision);
});
