/*
 * Opens a rewarded session whose ad is MAX's: the shared session drives it, and MAX's events reach
 * it in translation. The ad first asks whether the unit has something ready, loads only if not,
 * and is shown with the nonce as custom data. Releasing it ends the listening but destroys no ad.
 */
import type { RewardNonce } from '../../ads/rewardedResets';
import { logger } from '../../core/logger';
import { openRewardedSession, type RewardedAd, type RewardedAdEvent } from '../host/rewardedSession';
import type { RewardedSession } from '../network';
import { isMaxReady, listenMax, loadMax, showMax, type MaxAdEvent } from './events';

export const MAX_BONUS_PLACEMENT = 'rewarded_int_handoff_bonus';

/** The nonce goes with the show: MAX reports it to the backend once the ad was watched. */
export function createMaxRewardedSession(
  unitId: string,
  mint: RewardNonce,
  identity: string,
  now = Date.now(),
  placement = 'rewarded_handoff_reset',
): RewardedSession {
  return openRewardedSession({
    mint,
    identity,
    now,
    name: 'MAX rewarded ad',
    request: (tell) => requestAd(unitId, placement, mint.nonce, tell),
  });
}

/** A unit has one ad at a time, which several sessions may wait for: whoever shows first has it. */
function requestAd(
  unitId: string,
  placement: string,
  nonce: string,
  tell: (event: RewardedAdEvent) => void,
): RewardedAd {
  let released = false;
  // Listening starts before the readiness question, so a load that another session began is heard
  // here too.
  const stopListening = listenMax('rewarded', unitId, (event) => tell(translate(event)));
  const load = (isReady: boolean) => {
    // The readiness answer can come after release, and must not start a load then.
    if (released) return;
    if (isReady) tell({ type: 'loaded' });
    else loadMax('rewarded', unitId);
  };
  // An unreadable answer counts as not ready, and the unit is loaded.
  isMaxReady('rewarded', unitId).then(load, (error: unknown) => {
    logger.warn('ADS', 'MAX rewarded readiness unreadable; loading', error);
    load(false);
  });

  return {
    show: () => showMax('rewarded', unitId, placement, nonce),
    async isReady() {
      try {
        return await isMaxReady('rewarded', unitId);
      } catch (error) {
        logger.warn('ADS', 'MAX rewarded readiness unreadable at the tap; showing', error);
        // At the tap the doubt goes the other way: an unreadable answer counts as ready, so the
        // show is at least tried.
        return true;
      }
    },
    release() {
      released = true;
      stopListening();
    },
  };
}

function translate(event: MaxAdEvent): RewardedAdEvent {
  switch (event.type) {
    case 'displayed':
      return { type: 'opened' };
    case 'reward':
      return { type: 'rewarded' };
    case 'hidden':
      return { type: 'closed' };
    case 'load_failed':
      return { type: 'load_failed', error: event.reason };
    case 'display_failed':
      return { type: 'show_failed', error: event.error };
    default:
      return { type: 'loaded' };
  }
}
