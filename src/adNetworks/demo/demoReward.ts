/*
 * Plays a rewarded ad for the shared session: it loads, goes on stage, and reports each step
 * through `tell`.
 */
import { openRewardedSession } from '../host/rewardedSession';
import type { RewardedSession, RewardOrder } from '../network';
import { putOnStage } from './stage';
import { loadDemoAd } from './supply';

export function openDemoReward({ mint, identity }: RewardOrder): RewardedSession {
  return openRewardedSession({
    mint,
    identity,
    name: 'demonstration rewarded ad',
    request(tell) {
      let released = false;
      loadDemoAd().then(
        () => released || tell({ type: 'loaded' }),
        (error: unknown) => released || tell({ type: 'load_failed', error }),
      );
      return {
        release() {
          // Mutes an answer from a load that is still running.
          released = true;
        },
        async show() {
          const earned = await putOnStage('rewarded', () => tell({ type: 'opened' }));
          // The reward is told before the close, so the session knows of it by the time the ad
          // ends.
          if (earned) tell({ type: 'rewarded' });
          tell({ type: 'closed' });
        },
      };
    },
  });
}
