/*
 * Shows full-screen ads at two moments: while the launch screen is held, and on the return from
 * the background. `follow` takes in the pool, and the first usable one starts the launch;
 * `followAbsences` measures the time away and may start a resume. Both ask `isAllowed` and end in
 * `present`, which needs the coordinator's slot. They share one spare ad, kept when it came too
 * late to be shown.
 */
import { APP_OPEN_PRE_PRESENT_MS, inAdRecoveryWindow } from '../../ads/adGates';
import { placementOn } from '../../ads/adsConfig';
import {
  coldStartAdSettled,
  coldStartHoldArmed,
  coldStartRemainingMs,
  decideColdStartPoolFailure,
  markColdStartAdShowing,
  settleColdStartAd,
  traceColdStartPoolFailure,
} from '../../ads/coldStartHold';
import {
  consentFormOnScreen,
  shouldShowAppOpen,
  takeHandoffTrip,
  type AdCoordinator,
} from '../../ads/coordinator';
import { POLL_BUDGET_MS, type FullScreenAd, type PoolPoller } from '../../ads/interstitialRouter';
import type { AdSurface } from '../../ads/placements';
import { otaReloadBoot } from '../../core/app/reloadGuard';
import { logger } from '../../core/logger';
import { onAppStateChange } from '../../device/appState';
import type { AdPool } from '../network';
import { noteEmptyAdMoment } from './emptyMoments';
import type { HeldAds } from './heldAds';
import type { AdsPipeline } from './pipeline';
import { fromPool, onPoolFailure } from './poolPoller';
import { presentAd } from './presentAd';

const WINDOW_POLL_MS = 250;

type Trigger = { trigger: 'cold_start' | 'resume'; awayMs: number; handoffReturn?: boolean };

const COLD_START: Trigger = { trigger: 'cold_start', awayMs: 0 };

type Options = {
  pipeline: AdsPipeline;
  coordinator: AdCoordinator;
  surface: () => AdSurface;
  heldAds: Pick<HeldAds, 'areDead' | 'rearmWatch'>;
  /** An ad that opened blank may be ended. */
  rescueOn: () => boolean;
};

/** The ad that opens the app: once while the launch screen waits for it, and after a long enough absence. */
export function createAppOpenAds({ pipeline, coordinator, surface, heldAds, rescueOn }: Options) {
  let poller: PoolPoller | null = null;
  /** It came too late for its moment, and waits for the next. */
  let spare: FullScreenAd | null = null;
  // After an OTA reload the time of leaving comes from the guard, so the next return still counts
  // that absence.
  let leftAt = otaReloadBoot()?.backgroundedAt ?? null;
  let hasRun = false;

  const keepSpare = (ad: FullScreenAd | null) => {
    spare?.destroy();
    spare = ad;
  };

  // Reads everything afresh, because surface, consent and other ads can change while an ad loads;
  // the launch asks both before and after its wait.
  function isAllowed(moment: Trigger): boolean {
    const { config, consentResolved } = pipeline.snapshot();
    const dismissedAt = coordinator.lastDismissedAt();
    const due = shouldShowAppOpen({
      ...moment,
      surface: surface(),
      consentResolved,
      enabled: placementOn(config, 'app_open') && poller !== null,
      fullScreenShowing: coordinator.showing() !== null,
      msSinceLastAdDismissed: dismissedAt === null ? null : Date.now() - dismissedAt,
    });
    return due && !inAdRecoveryWindow() && coordinator.mayShow('app_open');
  }

  /** Whether the ad showed and was closed. The answer never waits longer for an ad to open than a person would. */
  async function present(ad: FullScreenAd, onShowing = () => {}): Promise<boolean> {
    // The caller gives the ad away for good: if it is stale or the slot is taken, it ends here.
    if (ad.isStale() || !coordinator.tryAcquire('app_open')) {
      ad.destroy();
      return false;
    }
    // Called only once the slot is held, so the launch is not marked as showing an ad that was
    // turned away.
    onShowing();
    return new Promise((resolve) => {
      presentAd(ad, coordinator, {
        kind: 'app_open',
        openWithinMs: APP_OPEN_PRE_PRESENT_MS,
        onLate() {
          const message = 'app-open did not open within the pre-present bound; the launch goes on';
          logger.warn('ADS', message);
          // The first answer stands: if the ad still opens or fails later, the second resolve does
          // nothing.
          resolve(false);
        },
      }).then(
        () => resolve(true),
        (error: unknown) => {
          logger.warn('ADS', 'app-open ad failed to show', error);
          resolve(false);
        },
      );
    });
  }

  async function showNow(ask: PoolPoller): Promise<void> {
    // Taken out before the first await, so that a second moment cannot present the same ad.
    const kept = spare;
    spare = null;
    if (kept && !kept.isStale()) {
      await present(kept);
      return;
    }
    kept?.destroy();

    // The budget ends the moment, not the poll. An ad that arrives afterwards is not shown over
    // what the person does by then; it becomes the spare, unless there is one already or it is
    // stale.
    let isOver = false;
    const endMoment = () => {
      isOver = true;
      noteEmptyAdMoment('app_open');
    };
    const budget = setTimeout(endMoment, POLL_BUDGET_MS);
    const ad = await pollOnce(ask, 'app-open poll failed');
    clearTimeout(budget);
    if (!ad) {
      // When the budget ran out first, the timer has noted the empty moment already, and it must
      // count once.
      if (!isOver) endMoment();
    } else if (!isOver) {
      await present(ad);
    } else if (spare || ad.isStale()) {
      ad.destroy();
    } else {
      spare = ad;
    }
  }

  function showIfAllowed(moment: Trigger, adsAreDead = false): void {
    if (!poller || consentFormOnScreen() || !isAllowed(moment)) return;
    // The held ads are being drained just now, and a poll could bring up a dead one.
    if (adsAreDead) noteEmptyAdMoment('app_open');
    else void showNow(poller);
  }

  /** The launch screen is still up. */
  async function openTheApp(pool: AdPool, ask: PoolPoller): Promise<void> {
    // While the consent form is up the gate is not asked, as its answer may still change; the wait
    // below holds any ad back until the form is gone.
    if (!consentFormOnScreen() && !isAllowed(COLD_START)) {
      settleColdStartAd('not_offered');
      return;
    }
    const ad = await waitForFirstAd(pool, ask);
    if (!ad) return;
    if (!isAllowed(COLD_START)) {
      keepSpare(ad);
      settleColdStartAd('not_offered');
      return;
    }
    pipeline.traceTiming('app-open loaded');
    const shown = await present(ad, () => {
      pipeline.traceTiming('app-open shown');
      markColdStartAdShowing();
    });
    // A stale ad, a taken slot, a late opening and an error all end as `show_failed`.
    settleColdStartAd(shown ? 'dismissed' : 'show_failed');
  }

  /** Null when the launch goes on without an ad; the hold is settled then. */
  async function waitForFirstAd(pool: AdPool, ask: PoolPoller): Promise<FullScreenAd | null> {
    let ad: FullScreenAd | null = null;
    let retries = 0;
    // Giving up can happen twice, from the failure listener and again after the loop that it ends;
    // the moment is noted once.
    let isNoted = false;
    const giveUp = () => {
      if (!isNoted) noteEmptyAdMoment('app_open');
      isNoted = true;
      settleColdStartAd('no_ad');
    };
    const stopHearing = onPoolFailure(
      pool,
      (reason = '') => {
        if (ad || coldStartAdSettled()) return;
        const decision = decideColdStartPoolFailure(reason, retries, coldStartRemainingMs());
        traceColdStartPoolFailure(decision);
        // Counted after the decision, so the first failure is judged with 0 retries.
        retries += 1;
        if (decision !== 'retry') giveUp();
      },
      pipeline.takeEarlyAppOpenEvents(),
    );

    try {
      for (;;) {
        // An ad already in hand, waiting for the form to close, is kept instead of polling for
        // another.
        ad ??= await pollOnce(ask, 'cold-start app-open poll failed');
        const remaining = coldStartRemainingMs();
        if (coldStartAdSettled() || remaining <= 0) break;
        if (ad && !consentFormOnScreen()) return ad;
        // Never sleeps past the end of the hold: with 100 ms left it waits 100, not 250.
        await new Promise((resolve) => setTimeout(resolve, Math.min(WINDOW_POLL_MS, remaining)));
      }
    } finally {
      stopHearing();
    }
    if (ad) {
      keepSpare(ad);
      settleColdStartAd('no_ad');
    } else {
      giveUp();
    }
    return null;
  }

  return {
    /** The first pool brings the ad of the launch. */
    follow(pool: AdPool | null) {
      const ask = pool && fromPool('app_open', pool, rescueOn);
      poller = ask;
      // Later pools only replace the poller; the launch has its one run.
      if (!pool || !ask || hasRun) return;
      hasRun = true;
      if (!coldStartAdSettled()) void openTheApp(pool, ask);
      else if (!coldStartHoldArmed() && pipeline.withinColdStartWindow()) showIfAllowed(COLD_START);
    },
    followAbsences: () =>
      onAppStateChange((state) => {
        if (state === 'background') leftAt = Date.now();
        if (state !== 'active' || leftAt === null) return;
        const handoffReturn = takeHandoffTrip(leftAt);
        const awayMs = Date.now() - leftAt;
        // Cleared on return, so an `active` without a new `background` before it is no absence.
        leftAt = null;
        const adsAreDead = heldAds.areDead(awayMs);
        heldAds.rearmWatch();
        showIfAllowed({ trigger: 'resume', awayMs, handoffReturn }, adsAreDead);
      }),
    dropSpare: () => keepSpare(null),
  };
}

async function pollOnce(ask: PoolPoller, failure: string): Promise<FullScreenAd | null> {
  try {
    return await ask();
  } catch (error) {
    logger.warn('ADS', failure, error);
    return null;
  }
}
