/*
 * Stands for one rewarded ad that starts loading as soon as it is opened. It can be shown once,
 * and cancelling spends it just as showing does.
 */
import type { RewardedSession, RewardOrder } from '../network';
import { putOnStage } from './stage';
import { loadDemoAd } from './supply';

const NONCE_LIFE_MS = 10 * 60_000;
/** A nonce must outlive the ad that carries it. */
const REPLACE_BEFORE_EXPIRY_MS = 2 * 60_000;

export function openDemoReward({ nonce, identity, expiresAt }: RewardOrder): RewardedSession {
  // Without an expiry the nonce is given ten minutes, so the ad counts as fresh for eight.
  const replaceAt = (expiresAt ?? Date.now() + NONCE_LIFE_MS) - REPLACE_BEFORE_EXPIRY_MS;
  let state: 'loading' | 'loaded' | 'failed' = 'loading';
  let spent = false;
  let presenting = false;
  // Both outcomes are handled, so waiting for this promise does not throw.
  const loaded = loadDemoAd().then(
    () => (state = 'loaded'),
    () => (state = 'failed'),
  );

  return {
    nonce,
    identity,
    state: () => state,
    presenting: () => presenting,
    fresh: (now, owner) => !spent && state !== 'failed' && owner === identity && now < replaceAt,
    cancel() {
      spent = true;
    },
    async show(onOpened) {
      await loaded;
      // Checked after the wait, so a cancel during loading still prevents the show.
      if (spent || state === 'failed') return 'no_ad';
      // Spent before the stage opens, so a second call gets no_ad.
      spent = true;
      presenting = true;
      const earned = await putOnStage('rewarded', onOpened);
      presenting = false;
      return earned ? 'earned' : 'closed';
    },
  };
}
