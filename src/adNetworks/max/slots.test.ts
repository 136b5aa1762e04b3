/*
 * Drives one interstitial slot with a false MAX and fake timers through retries, a silent load,
 * lending and replacement. The slot loads as soon as it is created, after the mocks were cleared,
 * so each test starts with one load counted.
 */
import { max, NO_FILL, tellMax } from '../../../tools/jest/falseMaxAds';
import type { PooledAd } from '../network';
import { createMaxSlot, MAX_AD_STALE_MS, rearmMaxSlots, type MaxSlot } from './slots';

const UNIT = 'd'.repeat(16);
const seconds = (count: number) => jest.advanceTimersByTime(count * 1_000);
const loads = () => max.load.mock.calls.length;
let slot: MaxSlot;

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  slot = createMaxSlot('interstitial', UNIT, { placement: 'int_to_details' });
});
// Takes the slot out of the shared set, or rearmMaxSlots would also wake slots of earlier tests.
afterEach(() => slot.destroy());

async function poll(): Promise<PooledAd | null> {
  const answer = await slot.poll();
  return answer.status === 'filled' ? (answer.ad as PooledAd) : null;
}

test('a unit that never fills is asked less and less, and in the end only when somebody moves', () => {
  const reasons: unknown[] = [];
  slot.addListener(({ error }) => reasons.push(error?.reason));
  // The eight waits are the eight retries: doubling from 2 seconds, then staying at 64.
  for (const wait of [2, 4, 8, 16, 32, 64, 64, 64]) {
    tellMax('interstitial', 'LOAD_FAILED', UNIT, NO_FILL);
    const before = loads();
    expect(slot.nextLoadAt()).toBe(Date.now() + wait * 1_000);
    // Stops one millisecond early, to prove that the load does not come before its time.
    seconds(wait - 0.001);
    expect(loads()).toBe(before);
    seconds(0.001);
    expect(loads()).toBe(before + 1);
  }
  tellMax('interstitial', 'LOAD_FAILED', UNIT, NO_FILL);
  expect([slot.nextLoadAt(), new Set(reasons)]).toEqual([Infinity, new Set(['no-fill'])]);
  rearmMaxSlots();
  // Ten loads: the first, eight retries and the one after the rearm.
  expect([slot.nextLoadAt(), loads()]).toEqual([null, 10]);
});

test('a load without an answer ends, and its ad is welcome when it comes after all', async () => {
  seconds(90);
  expect(await poll()).toBeNull();
  tellMax('interstitial', 'LOADED', UNIT);
  // The retry set by the timeout comes due in this minute, but finds an ad and loads nothing.
  seconds(60);
  expect(loads()).toBe(1);
  expect(await poll()).not.toBeNull();
});

test('one borrower at a time; an unseen ad comes back, after a seen one the next loads', async () => {
  tellMax('interstitial', 'LOADED', UNIT);
  // Both polls see the ad and wait for MAX's answer; the first to go on takes it, and the second
  // looks again and finds it lent.
  const [first, second] = await Promise.all([poll(), poll()]);
  expect([first === null, second]).toEqual([false, null]);
  first?.destroy();
  first?.destroy();
  await expect(first?.show()).rejects.toThrow('given back');

  const again = await poll();
  const events: string[] = [];
  again?.addAdEventListener('opened', () => events.push('opened'));
  again?.addAdEventListener('closed', () => events.push('closed'));
  await again?.show();
  expect(max.show).toHaveBeenCalledWith(UNIT, 'int_to_details', undefined);
  tellMax('interstitial', 'DISPLAYED', UNIT);
  // An event of another unit must not reach this borrower.
  tellMax('interstitial', 'HIDDEN', 'e'.repeat(16));
  tellMax('interstitial', 'HIDDEN', UNIT);
  // Closing the ad does not load the next one; giving it back does.
  expect([events, loads()]).toEqual([['opened', 'closed'], 1]);
  again?.destroy();
  expect(loads()).toBe(2);
});

test.each([
  ['too old', () => jest.advanceTimersByTime(MAX_AD_STALE_MS + 1)],
  ['gone at the network', () => void max.ready.mockResolvedValueOnce(false)],
])('an ad that is %s is replaced, not lent', async (_, happens) => {
  tellMax('interstitial', 'LOADED', UNIT);
  happens();
  // The poll that finds the ad unusable answers empty and starts the second load itself.
  expect([await poll(), loads()]).toEqual([null, 2]);
});
