/*
 * Shows an ad when the app opens, at launch while the launch screen waits and later on a return
 * from the background. `open` starts the launch path, which polls within the time left, asks for
 * permission again, presents the ad and settles the hold. A return takes the shorter way through
 * `showIfAllowed` to `showNow`, which tries the spare first. Both take the screen from the shared
 * coordinator just before presenting. An ad that misses its moment can stay as the one `spare` for
 * a later showing.
 */
import { otaReloadBoot } from '../../core/app/reloadGuard';
import { logger } from '../../core/logger';
import { onAppStateChange } from '../../device/appState';
import { APP_OPEN_PRE_PRESENT_MS, inAdRecoveryWindow } from '../adGates';
import { placementOn } from '../adsConfig';
import {
  COLD_START_CEILING_MS,
  coldStartAdSettled,
  coldStartHoldArmed,
  coldStartRemainingMs,
  decideColdStartPoolFailure,
  markColdStartAdShowing,
  settleColdStartAd,
  traceColdStartPoolFailure,
} from '../coldStartHold';
import { consentFormOnScreen, shouldShowAppOpen, takeHandoffTrip, type AdCoordinator } from '../coordinator';
import { POLL_BUDGET_MS, withBudget, type FullScreenAd, type PoolPoller } from '../interstitialRouter';
import type { AdSurface } from '../placements';
import { noteEmptyAdMoment } from './emptyMoments';
import type { Preparation } from './preparation';
import { presentAd } from './presentAd';

const WINDOW_POLL_MS = 250;

type Trigger = { trigger: 'cold_start' | 'resume'; awayMs: number; handoffReturn?: boolean };

/**
 * `shouldShowAppOpen` decides a cold start before it looks at the absence, so the 0 has no effect.
 */
const COLD_START: Trigger = { trigger: 'cold_start', awayMs: 0 };

/** The ad that opens the app: once while the launch screen waits for it, and after a long enough absence. */
export function createAppOpenAds(
  { readiness, startedAt }: Preparation,
  coordinator: AdCoordinator,
  surface: () => AdSurface,
) {
  /** It came too late for its moment, and waits for the next. */
  let spare: FullScreenAd | null = null;
  // A reload for an update loses this variable, so the guard hands over when the app was left, and
  // the return still counts as an absence.
  let leftAt = otaReloadBoot()?.backgroundedAt ?? null;
  let opened = false;

  const keepSpare = (ad: FullScreenAd) => {
    // There is room for one spare, so the older is destroyed before the newer takes its place.
    spare?.destroy();
    spare = ad;
  };

  // Reads everything afresh, because the answer can change while an ad loads; the launch therefore
  // asks before and after its polling.
  function isAllowed(moment: Trigger): boolean {
    const { config, consentResolved, appOpen } = readiness.get();
    const dismissedAt = coordinator.lastDismissedAt();
    const due = shouldShowAppOpen({
      ...moment,
      surface: surface(),
      consentResolved,
      enabled: placementOn(config, 'app_open') && appOpen !== null,
      fullScreenShowing: coordinator.showing() !== null,
      msSinceLastAdDismissed: dismissedAt === null ? null : Date.now() - dismissedAt,
    });
    // `mayShow` adds what the input above doesn't carry: a consent form on the screen.
    return due && !inAdRecoveryWindow() && coordinator.mayShow('app_open');
  }

  /** Whether the ad showed and was closed. The answer never waits longer for an ad to open than a person would. */
  async function present(ad: FullScreenAd, onShowing = () => {}): Promise<boolean> {
    // Staleness is asked first, so that a stale ad doesn't take the hold. `present` owns the ad
    // from here on and destroys it on either refusal.
    if (ad.isStale() || !coordinator.tryAcquire('app_open')) {
      ad.destroy();
      return false;
    }
    // Called once the screen is won, so a refused ad doesn't mark the launch as showing one.
    onShowing();
    // The first `resolve` counts. Once `onLate` has answered false, an ad that still opens and
    // closes changes nothing for the caller.
    return new Promise((resolve) => {
      presentAd(ad, coordinator, {
        kind: 'app_open',
        openWithinMs: APP_OPEN_PRE_PRESENT_MS,
        onLate() {
          const message = 'app-open did not open within the pre-present bound; the launch goes on';
          logger.warn('ADS', message);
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

  async function showNow(poller: PoolPoller): Promise<void> {
    const kept = spare;
    // Emptied before the first `await`, so that a second call can't present the same ad.
    spare = null;
    if (kept && !kept.isStale()) {
      await present(kept);
      return;
    }
    kept?.destroy();
    const ad = await withBudget(Promise.resolve(poller()), POLL_BUDGET_MS, (late) => {
      if (!late) return;
      // A late ad doesn't push out a spare that is already there, unlike in `keepSpare`.
      if (spare || late.isStale()) late.destroy();
      else spare = late;
    });
    if (ad) await present(ad);
    else noteEmptyAdMoment('app_open');
  }

  function showIfAllowed(moment: Trigger): void {
    const poller = readiness.get().appOpen?.poller;
    // Without a poller nothing shows, even with a spare at hand.
    if (poller && !consentFormOnScreen() && isAllowed(moment)) void showNow(poller);
  }

  /** The launch screen is still up. */
  async function openTheApp(poller: PoolPoller): Promise<void> {
    // An open consent form also makes `isAllowed` false, but it will close. The launch therefore
    // goes on to the loop below, which waits for that, instead of giving up.
    if (!consentFormOnScreen() && !isAllowed(COLD_START)) {
      settleColdStartAd('not_offered');
      return;
    }
    const ad = await waitForFirstAd(poller);
    if (!ad) return;
    // The screen, the config or the consent may have changed during the polling. The ad itself is
    // still good, so it is kept for a later moment.
    if (!isAllowed(COLD_START)) {
      keepSpare(ad);
      settleColdStartAd('not_offered');
      return;
    }
    settleColdStartAd((await present(ad, markColdStartAdShowing)) ? 'dismissed' : 'show_failed');
  }

  /** Null when the launch goes on without an ad; the hold is settled then. */
  async function waitForFirstAd(poller: PoolPoller): Promise<FullScreenAd | null> {
    let ad: FullScreenAd | null = null;
    for (let retries = 0; ;) {
      // Polls just while there is no ad: one that was found is held here until the consent form
      // closes.
      ad ??= await pollOnce(poller);
      const remaining = coldStartRemainingMs();
      // Checked after the poll, which may have used up the time; an ad that came too late becomes
      // the spare below.
      if (coldStartAdSettled() || remaining <= 0) break;
      if (ad && !consentFormOnScreen()) return ad;

      const miss = ad ? null : poller.lastMiss?.();
      // Without a recorded miss the loop waits and polls again, and this doesn't count as a retry.
      if (miss) {
        const decision = decideColdStartPoolFailure(miss, retries, remaining);
        traceColdStartPoolFailure(decision);
        if (decision !== 'retry') break;
        retries += 1;
      }
      // Doesn't sleep past the end: with 100 ms left it waits 100 and not 250.
      await new Promise((resolve) => setTimeout(resolve, Math.min(WINDOW_POLL_MS, remaining)));
    }
    if (ad) keepSpare(ad);
    else noteEmptyAdMoment('app_open');
    settleColdStartAd('no_ad');
    return null;
  }

  return {
    /** Runs when there is a pool to take the first ad from. */
    open(poller: PoolPoller) {
      if (opened) return;
      opened = true;
      // While the hold is unsettled the launch screen waits and the full path runs. If it was
      // settled without being armed, an ad may still show within the ceiling after the start. With
      // no start time the 0 makes the difference far too large, so nothing shows.
      if (!coldStartAdSettled()) void openTheApp(poller);
      else if (!coldStartHoldArmed() && Date.now() - (startedAt() ?? 0) <= COLD_START_CEILING_MS) {
        showIfAllowed(COLD_START);
      }
    },
    followAbsences: () =>
      onAppStateChange((state) => {
        if (state === 'background') leftAt = Date.now();
        if (state !== 'active' || leftAt === null) return;
        // Taken on each return, whether or not an ad follows, so that an old hand-over can't count
        // for a later absence.
        const handoffReturn = takeHandoffTrip(leftAt);
        const awayMs = Date.now() - leftAt;
        // Cleared so that an `active` without a `background` before it isn't taken for a return.
        leftAt = null;
        showIfAllowed({ trigger: 'resume', awayMs, handoffReturn });
      }),
    dispose() {
      spare?.destroy();
      spare = null;
    },
  };
}

async function pollOnce(poller: PoolPoller): Promise<FullScreenAd | null> {
  try {
    // The `await` is needed: without it a rejected poll would pass by this `catch` and end the
    // launch path with the hold unsettled.
    return await poller();
  } catch (error) {
    logger.warn('ADS', 'cold-start app-open poll failed', error);
    return null;
  }
}
