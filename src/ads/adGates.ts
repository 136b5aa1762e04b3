import { logger } from '../core/logger';
import { FULL_SCREEN_WATCHDOG_MS } from './coordinator';
import { currentAdsRuntime, type AdWaitHooks } from './runtime';

/** The small process-wide memories that keep a press from meeting two ads, or none from ending. */

export const GATE_MARK_MS = 10_000;
const TAKEN_GATE_MS = 1_000;
const IN_FLIGHT_RELEASE_MS = 1_000;

export const PRE_PRESENT_TIMEOUT_MS = 8_000;
export const APP_OPEN_PRE_PRESENT_MS = 3_000;
const IDLE_WATCHDOG_MS = 60_000;
const ARRIVAL_SUPPRESSION_MS = 10_000;

let routeMoves = 0;
const gatedUntil = new Map<string, number>();
const actionsInFlight = new Set<string>();
let arrivalSuppressed = false;
let recoveryEndsAt = 0;

export function noteRouteMove(): void {
  routeMoves += 1;
}

/** Read before an asynchronous step and compared after it, to drop a move that another has made stale. */
export function routeMoveCount(): number {
  return routeMoves;
}

export function markActionGated(action: string): void {
  gatedUntil.set(action, Date.now() + GATE_MARK_MS);
}

export function actionIsGated(action: string): boolean {
  return Date.now() < (gatedUntil.get(action) ?? 0);
}

/** Whether the action has just paid for its ad; the mark then lives one second more at most. */
export function takeActionGated(action: string): boolean {
  const until = gatedUntil.get(action) ?? 0;
  const now = Date.now();
  if (now >= until) return false;
  gatedUntil.set(action, Math.min(until, now + TAKEN_GATE_MS));
  return true;
}

/**
 * Runs the ad that is due before `action`, then `proceed`, exactly once. False when the same action is still under
 * way: a second press does nothing. `proceed` may answer false to say that it did not act.
 */
export function runAfterAd(
  action: string,
  proceed: () => unknown,
  prepareWindow?: () => Promise<unknown>,
  onCancelled?: () => void,
): boolean {
  if (actionsInFlight.has(action)) return false;
  actionsInFlight.add(action);
  let settled = false;

  const finish = () => {
    if (settled) return;
    settled = true;
    markActionGated(action);
    try {
      if (proceed() === false) gatedUntil.delete(action);
    } finally {
      setTimeout(() => actionsInFlight.delete(action), IN_FLIGHT_RELEASE_MS);
    }
  };
  const wait: AdWaitHooks | undefined = onCancelled && {
    onCancelled() {
      if (settled) return;
      settled = true;
      actionsInFlight.delete(action);
      onCancelled();
    },
  };

  try {
    currentAdsRuntime().beforeAction(action, finish, prepareWindow, wait);
  } catch (error) {
    logger.error('ADS', 'before-action interstitial threw; navigating without it', { error });
    finish();
  }
  return true;
}

export function awaitAdBefore(action: string, prepareWindow?: () => Promise<unknown>): Promise<void> {
  return new Promise((resolve) => currentAdsRuntime().beforeAction(action, resolve, prepareWindow));
}

/** Calls `done` exactly once after a full-screen ad, however the ad behaves: a watchdog guards each of its phases. */
export function runOnceAfter(
  show: (presenting: () => void, attempting: () => void) => Promise<unknown>,
  done: () => void,
  watchdogMs = IDLE_WATCHDOG_MS,
  presentedMs = FULL_SCREEN_WATCHDOG_MS,
  attemptMs = PRE_PRESENT_TIMEOUT_MS,
): void {
  let finished = false;
  let presented = false;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const finish = () => {
    if (finished) return;
    finished = true;
    clearTimeout(timer);
    done();
  };
  const watch = (ms: number) => {
    clearTimeout(timer);
    timer = setTimeout(finish, ms);
  };
  const presenting = () => {
    if (finished || presented) return;
    presented = true;
    watch(presentedMs);
  };
  const attempting = () => {
    if (!finished && !presented) watch(attemptMs);
  };

  watch(watchdogMs);
  try {
    show(presenting, attempting).then(finish, (error: unknown) => {
      logger.warn('ADS', 'full-screen ad failed to show; navigating anyway', { error });
      finish();
    });
  } catch (error) {
    logger.error('ADS', 'full-screen ad threw synchronously; navigating anyway', { error });
    finish();
  }
}

/** `once` skips the next arrival's ad; the window keeps every full-screen ad away for `ms`. */
export function suppressNextAdArrival(ms = ARRIVAL_SUPPRESSION_MS, once = true): void {
  if (once) arrivalSuppressed = true;
  recoveryEndsAt = Math.max(recoveryEndsAt, Date.now() + ms);
}

export function adArrivalSuppressionPending(): boolean {
  return arrivalSuppressed || inAdRecoveryWindow();
}

export function consumeAdArrivalSuppression(): boolean {
  const pending = adArrivalSuppressionPending();
  arrivalSuppressed = false;
  return pending;
}

export function inAdRecoveryWindow(): boolean {
  return Date.now() < recoveryEndsAt;
}
