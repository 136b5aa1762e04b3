/*
 * Opens a rewarded session on top of a Google ad. The shared session decides when to request.
 * `requestAd` then creates the ad, translates the SDK's events into the session's own through
 * `tell`, and returns a handle to show or release it.
 */
import type { RewardNonce } from '../../ads/rewardedResets';
import { logger } from '../../core/logger';
import { googleAds } from '../../device/googleAds';
import { openRewardedSession, type RewardedAd, type RewardedAdEvent } from '../host/rewardedSession';
import type { RewardedSession } from '../network';

type Format = 'rewarded' | 'rewarded_interstitial';

/** The nonce goes with the request: Google reports it to the backend once the ad was watched. */
export function createRewardedSession(
  unitId: string,
  mint: RewardNonce,
  identity: string,
  now = Date.now(),
  format: Format = 'rewarded',
): RewardedSession {
  return openRewardedSession({
    mint,
    identity,
    now,
    name: 'rewarded ad',
    request: (tell) => requestAd(unitId, mint.nonce, format, tell),
  });
}

function requestAd(
  unitId: string,
  nonce: string,
  format: Format,
  tell: (event: RewardedAdEvent) => void,
): RewardedAd {
  const { AdEventType, RewardedAdEventType, RewardedAd, RewardedInterstitialAd } = googleAds;
  // The same nonce stays with this ad for its whole life, as it is fixed when the ad is created.
  const options = { serverSideVerificationOptions: { customData: nonce } };
  const ad =
    format === 'rewarded'
      ? RewardedAd.createForAdRequest(unitId, options)
      : RewardedInterstitialAd.createForAdRequest(unitId, options);
  // The SDK has one error event for loading and showing. An error before LOADED becomes
  // load_failed; after it, show_failed.
  let loaded = false;
  const stops = [
    ad.addAdEventListener(RewardedAdEventType.LOADED, () => {
      loaded = true;
      tell({ type: 'loaded' });
    }),
    ad.addAdEventListener(AdEventType.OPENED, () => tell({ type: 'opened' })),
    ad.addAdEventListener(RewardedAdEventType.EARNED_REWARD, () => tell({ type: 'rewarded' })),
    ad.addAdEventListener(AdEventType.CLOSED, () => tell({ type: 'closed' })),
    ad.addAdEventListener(AdEventType.ERROR, (error) =>
      tell({ type: loaded ? 'show_failed' : 'load_failed', error }),
    ),
  ];
  // Comes after the listeners are attached, so that no event of the load can be missed.
  ad.load();

  return {
    show: () => ad.show(),
    release() {
      // `splice(0)` empties the list while handing it over, so a second release finds no listener
      // to stop. The listeners go before the ad does, which keeps events of its destruction from
      // reaching the session.
      stops.splice(0).forEach((stop) => stop());
      try {
        ad.destroy();
      } catch (error) {
        // A failed destroy is only logged, so the caller's own cleanup can go on.
        logger.warn('ADS', 'rewarded ad destroy failed', error);
      }
    },
  };
}
