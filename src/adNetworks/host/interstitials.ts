import { inAdRecoveryWindow, PRE_PRESENT_TIMEOUT_MS, runOnceAfter } from '../../ads/adGates';
import { ADS_OFF, placementOn, type AdsConfig } from '../../ads/adsConfig';
import { startAdWait } from '../../ads/adWait';
import type { AdCoordinator } from '../../ads/coordinator';
import { AD_WAIT_CAP_MS, type FullScreenAd, type InterstitialRouter } from '../../ads/interstitialRouter';
import type { PlacementKey } from '../../ads/placements';
import type { AdCancelReason, AdWaitHooks } from '../../ads/runtime';
import { noteStaggerEmptyMoment } from '../../ads/startStagger';
import { logger } from '../../core/logger';
import { noteEmptyAdMoment } from './emptyMoments';
import { presentAd } from './presentAd';

export type InterstitialStep = (
  placement: PlacementKey | null,
  proceed: () => void,
  prepareWindow?: () => Promise<unknown>,
  wait?: AdWaitHooks,
) => void;

export type InterstitialConditions = {
  config: AdsConfig;
  canRequest: boolean;
  /** Null while no pool is open. */
  router: InterstitialRouter | null;
  /** Only the gentle start on a small phone keeps the pools closed. */
  heldByStagger: boolean;
};

/** Shows the ad of a placement before a step, if it is due and there is one; the step follows in any case, once. */
export function createInterstitials(coordinator: AdCoordinator, heldAdsDead: () => boolean = () => false) {
  let conditions: InterstitialConditions = {
    config: ADS_OFF,
    canRequest: false,
    router: null,
    heldByStagger: false,
  };

  const step: InterstitialStep = (placement, proceed, prepareWindow, wait) => {
    const { config, canRequest, router, heldByStagger } = conditions;
    const isOn = canRequest && placementOn(config, placement);
    if (!router && isOn && heldByStagger) noteStaggerEmptyMoment();
    const mayShow = !inAdRecoveryWindow() && coordinator.mayShow('interstitial');
    if (!placement || !isOn || !router || !mayShow) {
      proceed();
      return;
    }
    if (heldAdsDead()) {
      noteEmptyAdMoment('interstitial');
      proceed();
      return;
    }

    let cancelled: { reason: AdCancelReason | null } | null = null;
    runOnceAfter(
      async (presenting, attempting) => {
        const taken = await takeAd(router, placement, wait);
        if (!taken.ad) {
          if (taken.cancelled) cancelled = taken;
          else noteEmptyAdMoment('interstitial');
          return;
        }
        // A press that went on without its ad must not be met by it later: the next one may have it.
        if (wait?.expired?.() || !coordinator.tryAcquire('interstitial')) {
          router.shelve(taken.ad);
          return;
        }
        await prepare(prepareWindow);
        attempting();
        wait?.onAttempting?.();
        await presentAd(taken.ad, coordinator, {
          kind: 'interstitial',
          openWithinMs: PRE_PRESENT_TIMEOUT_MS,
          onGone: wait?.onGone,
          onOpened() {
            presenting();
            wait?.onOpened?.();
          },
        });
      },
      () => {
        if (cancelled && wait?.onCancelled) wait.onCancelled(cancelled.reason ?? undefined);
        else proceed();
      },
    );
  };

  return {
    step,
    follow(next: InterstitialConditions) {
      conditions = next;
    },
  };
}

type Taken = { ad: FullScreenAd | null; cancelled: boolean; reason: AdCancelReason | null };

async function takeAd(
  router: InterstitialRouter,
  placement: PlacementKey,
  wait?: AdWaitHooks,
): Promise<Taken> {
  if (!wait) return { ad: await router.take(placement), cancelled: false, reason: null };
  const { browse, deadlineAt, onPending } = wait;
  const longest = deadlineAt === undefined ? AD_WAIT_CAP_MS : Math.max(0, deadlineAt - Date.now());
  const adWait = startAdWait();
  try {
    const ad = await router.takeWaiting(placement, longest, adWait, browse ? { onPending } : undefined);
    return { ad, cancelled: adWait.cancelled(), reason: adWait.reason() };
  } finally {
    adWait.dispose();
  }
}

async function prepare(prepareWindow?: () => Promise<unknown>): Promise<void> {
  try {
    await prepareWindow?.();
  } catch (error) {
    logger.warn('ADS', 'the window could not be prepared for the ad; showing it anyway', error);
  }
}
