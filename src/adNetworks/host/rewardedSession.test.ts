/*
 * Tests rewarded sessions by playing the ad network by hand: open() collects the ads that the
 * session requests, and tell() sends events to the newest one. Faked time starts at 0, so the load
 * retry, the limit for opening and the watchdog pass without real waiting. The checks look at the
 * outcome of show() and at how many ads were requested, shown and released.
 */
import { markConsentFormOnScreen } from '../../ads/coordinator';
import { logger } from '../../core/logger';
import { openRewardedSession, type RewardedAdEvent } from './rewardedSession';

const MINUTE = 60_000;
const error = new Error('no');

/** The ads that the session asked for, one after the other. */
function open({ isReady }: { isReady?: () => Promise<boolean> } = {}) {
  const ads: { tell: (event: RewardedAdEvent) => void; show: jest.Mock; release: jest.Mock }[] = [];
  const session = openRewardedSession({
    mint: { nonce: 'n', expiresAt: null },
    identity: 'me',
    name: 'ad',
    request(tell) {
      const ad = { tell, show: jest.fn(async () => {}), release: jest.fn(), isReady };
      ads.push(ad);
      return ad;
    },
  });
  // Events go to the latest ad, so after a retry the second one speaks.
  return { session, ads, tell: (event: RewardedAdEvent) => ads.at(-1)?.tell(event) };
}

beforeEach(() => {
  jest.useFakeTimers({ now: 0 });
  jest.spyOn(logger, 'warn').mockImplementation();
});

// The number is how long the clock runs after the events: 8_000 reaches the limit for opening, and
// three minutes are enough for the watchdog. A failure after the reward still ends as 'closed',
// while a missing close keeps 'earned'.
test.each<[string, RewardedAdEvent[], number, string]>([
  ['watched to the end', [{ type: 'opened' }, { type: 'rewarded' }, { type: 'closed' }], 0, 'earned'],
  ['closed early', [{ type: 'opened' }, { type: 'closed' }], 0, 'closed'],
  [
    'broken after it opened',
    [{ type: 'opened' }, { type: 'rewarded' }, { type: 'show_failed', error }],
    0,
    'closed',
  ],
  ['broken before', [{ type: 'show_failed', error }], 0, 'no_ad'],
  ['never opened', [], 8_000, 'no_ad'],
  ['never closed', [{ type: 'opened' }, { type: 'rewarded' }], 3 * MINUTE, 'earned'],
])('an ad that was %s', async (_, events, afterMs, expected) => {
  const { session, ads, tell } = open();
  tell({ type: 'loaded' });
  const outcome = session.show();
  // Lets show() get past its awaits; events told before the session is presenting would be
  // dropped.
  await jest.advanceTimersByTimeAsync(0);
  events.forEach(tell);
  await jest.advanceTimersByTimeAsync(afterMs);
  expect(await outcome).toBe(expected);
  // However it ended, the session is off the screen, can't be reused and has released its ad
  // exactly once.
  expect([session.presenting(), session.fresh(Date.now(), 'me'), ads[0]?.release.mock.calls.length]).toEqual([
    false,
    false,
    1,
  ]);
  expect(await session.show()).toBe('no_ad');
});

test('a press waits for the second load, and there is no third', async () => {
  const { session, ads, tell } = open();
  const outcome = session.show();
  tell({ type: 'load_failed', error });
  // The pause before the retry is 3_000 ms, so the second ad is requested just now.
  await jest.advanceTimersByTimeAsync(3_000);
  expect([ads.length, session.state()]).toEqual([2, 'loading']);
  tell({ type: 'load_failed', error });
  expect([await outcome, session.state()]).toEqual(['no_ad', 'failed']);
  await jest.advanceTimersByTimeAsync(MINUTE);
  expect(ads).toHaveLength(2);
});

test('who cancels while it waits hears so at once, and nothing more is loaded', async () => {
  const { session, ads, tell } = open();
  const outcome = session.show();
  tell({ type: 'load_failed', error });
  // The retry timer is running here; cancelling clears it and wakes the waiting show().
  session.cancel();
  expect(await outcome).toBe('no_ad');
  await jest.advanceTimersByTimeAsync(MINUTE);
  expect(ads).toHaveLength(1);
});

test('a prepared ad is kept for its owner, until its nonce is about to end', async () => {
  const { session, tell } = open();
  tell({ type: 'loaded' });
  markConsentFormOnScreen(true);
  // Being refused because of the form doesn't spend the session, so it is still fresh below.
  expect(await session.show()).toBe('no_ad');
  markConsentFormOnScreen(false);
  // Without an expiry the nonce lasts 600_000 ms from 0; less the margin of 120_000 that leaves
  // 480_000, which is 8 minutes and no longer counts as fresh.
  expect([
    session.fresh(8 * MINUTE - 1, 'me'),
    session.fresh(8 * MINUTE, 'me'),
    session.fresh(0, 'you'),
  ]).toEqual([true, false, false]);
});

test('an ad that another session has used is replaced at the press', async () => {
  // The second ad would say no as well, but is shown, because show() asks only once.
  const { session, ads, tell } = open({ isReady: async () => false });
  tell({ type: 'loaded' });
  const outcome = session.show();
  await jest.advanceTimersByTimeAsync(0);
  tell({ type: 'loaded' });
  await jest.advanceTimersByTimeAsync(0);
  expect(ads.map(({ show }) => show.mock.calls.length)).toEqual([0, 1]);
  tell({ type: 'opened' });
  tell({ type: 'closed' });
  expect(await outcome).toBe('closed');
});
