/*
 * Runs whole rewarded resets against scripted backend answers and a clock that moves only when the
 * code sleeps, so minutes of polling pass at once and the exact poll times can be compared.
 * Further tests mint nonces and read their status through the real request functions, and count
 * what is logged when no ad appears.
 */
import { discardDownloadDeviceToken, getDownloadDeviceToken } from '../core/api/downloadDeviceToken';
import { ApiError } from '../core/errors';
import { logger } from '../core/logger';
import {
  mintRewardNonce,
  noteNoRewardedAd,
  rewardIdentityAvailable,
  rewardStatus,
  runRewardedReset,
  type RewardedResetSteps,
  type RewardStatus,
} from './rewardedResets';

/** Polls take no time here, pauses do. `answers` repeats its last entry. */
function stepsWith(answers: (RewardStatus | number)[], change: Partial<RewardedResetSteps> = {}) {
  let now = 0;
  const polledAt: number[] = [];
  const steps: RewardedResetSteps = {
    mintNonce: async () => ({ nonce: 'n' }),
    showRewarded: async () => 'earned',
    async status() {
      polledAt.push(now);
      // The last answer stays in the list and repeats; an empty list reads as PENDING. A number
      // becomes an ApiError with that status.
      const answer = (answers.length > 1 ? answers.shift() : answers[0]) ?? 'PENDING';
      if (typeof answer === 'number') throw new ApiError({ status: answer });
      return answer;
    },
    sleep: async (ms) => void (now += ms),
    now: () => now,
    ...change,
  };
  return { steps, polledAt };
}

const refuse = async () => {
  throw new Error('no');
};

// The test-ad row polls at 0, 0.5, 1 and 2 s and stops at 3 s; a window below the default ends as
// not_confirmed instead of timeout. 429 and 503 are polled past, 404 ends the run.
test.each<[string, (RewardStatus | number)[], Partial<RewardedResetSteps>, string]>([
  ['applied after a while', ['PENDING', 'APPLIED'], {}, 'applied'],
  ['nothing left for today', ['CAPPED'], {}, 'capped'],
  ['the nonce is too old', ['EXPIRED'], {}, 'not_confirmed'],
  ['an unknown nonce', [404], {}, 'failed'],
  ['trouble on the way', [429, 503, 'APPLIED'], {}, 'applied'],
  ['a test ad, which reports nothing', ['PENDING'], { confirmWindowMs: 3_000 }, 'not_confirmed'],
  ['no nonce', [], { mintNonce: refuse }, 'failed'],
  ['an ad that fails', [], { showRewarded: refuse }, 'no_ad'],
  ['closed early', [], { showRewarded: async () => 'closed' }, 'not_watched'],
])('a rewarded reset, %s', async (_, answers, change, kind) => {
  expect(await runRewardedReset('DOWNLOAD', stepsWith(answers, change).steps)).toEqual({ kind });
});

test('a reward that comes after the window is told once, if somebody listens', async () => {
  const onLateApplied = jest.fn();
  // Eleven PENDING answers fill the 15 s window and two the first late polls, so APPLIED arrives
  // at 25.5 s.
  const pending = Array<RewardStatus>(13).fill('PENDING');
  const late = stepsWith([...pending, 'APPLIED'], { onLateApplied });
  expect(await runRewardedReset('DOWNLOAD', late.steps)).toEqual({ kind: 'timeout' });
  // The reset doesn't wait for the late watch. The fake sleep sets no timer, so one turn lets the
  // watch finish.
  await new Promise(process.nextTick);
  expect(onLateApplied).toHaveBeenCalledTimes(1);
  expect(late.polledAt.map((ms) => ms / 1000)).toEqual([
    0, 0.5, 1, 2, 3, 4.5, 6.5, 8.5, 10.5, 12.5, 14.5, 19.5, 22.5, 25.5,
  ]);

  const unheard = stepsWith(['PENDING']);
  await runRewardedReset('DOWNLOAD', unheard.steps);
  await new Promise(process.nextTick);
  expect(unheard.polledAt).toHaveLength(11);
});

test('a cancelled reset asks no more', async () => {
  const token = new AbortController();
  const { steps, polledAt } = stepsWith(['PENDING'], { onLateApplied: jest.fn() });
  // Aborts after the ad was earned but before the first poll, hence no poll times at all.
  steps.onPhase = () => token.abort();
  expect(await runRewardedReset('DOWNLOAD', steps, token.signal)).toEqual({ kind: 'timeout' });
  await new Promise(process.nextTick);
  expect(polledAt).toEqual([]);
});

test('the backend credits a download device once a day, and nobody else', async () => {
  await discardDownloadDeviceToken();
  expect(await rewardIdentityAvailable()).toBe(false);
  await expect(mintRewardNonce('DOWNLOAD')).rejects.toMatchObject({ status: 400 });

  await getDownloadDeviceToken();
  expect(await rewardIdentityAvailable()).toBe(true);
  const watch = async () => {
    const { nonce, expiresAt } = await mintRewardNonce('DOWNLOAD');
    expect(expiresAt).toBeGreaterThan(Date.now());
    return [await rewardStatus(nonce), await rewardStatus(nonce)];
  };
  expect(await watch()).toEqual(['PENDING', 'APPLIED']);
  expect(await watch()).toEqual(['PENDING', 'CAPPED']);
});

test('a network without ads is reported once; a busy screen never', () => {
  const error = jest.spyOn(logger, 'error').mockReturnValue();
  const warn = jest.spyOn(logger, 'warn').mockReturnValue();
  // Goes first to show that a busy screen doesn't use up the single error; the second load_failed
  // is then only a warning.
  noteNoRewardedAd('DOWNLOAD', 'busy');
  noteNoRewardedAd('DOWNLOAD', 'load_failed');
  noteNoRewardedAd('DOWNLOAD', 'load_failed');
  expect([error.mock.calls.length, warn.mock.calls.length]).toEqual([1, 2]);
});
