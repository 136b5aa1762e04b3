import { useSyncExternalStore } from 'react';

import { logger } from '../core/logger';
import { createEvent } from '../core/state/event';
import { onWindowBlur, onWindowFocus } from '../device/windowFocus';

/**
 * A cold start may show one ad before the first screen. Until that moment is over the launch screen stays up, and
 * whoever would cover the app waits. Many report to the hold; the first outcome counts, and a deadline ends it always.
 */

/** Counted from the moment when the phone started the app. */
export const COLD_START_CEILING_MS = 7_500;
export const COLD_START_AD_MAX_MS = 60_000;
export const COLD_START_CONSENT_MAX_MS = 60_000;
export const COLD_START_MAX_RETRIES = 2;
export const COLD_START_RETRY_MIN_ROOM_MS = 2_000;

export type ColdStartOutcome = 'dismissed' | 'show_failed' | 'no_ad' | 'not_offered' | 'deadline';

/** What the launch screen hears. */
export type ColdStartLaunchSignals = {
  adPending(): void;
  consentOpen(open: boolean): void;
  adLoading?(loading: boolean): void;
};

export type ColdStartPoolDecision = 'no_fill' | 'exhausted' | 'no_room' | 'retry';

type Clock = () => number;

const OUTCOME_LINES: Readonly<Record<ColdStartOutcome, string>> = {
  dismissed: 'shown and dismissed',
  show_failed: 'show failed',
  no_ad: 'no ad loaded in the window',
  not_offered: 'not offered',
  deadline: 'deadline passed',
};

const POOL_FAILURE_LINES: Readonly<Record<ColdStartPoolDecision, string>> = {
  no_fill: 'no fill',
  retry: 'load error, waiting for the preloader to retry',
  exhausted: 'load errors exhausted',
  no_room: 'load error, no room left for a retry',
};

const changed = createEvent();
let signals: ColdStartLaunchSignals | undefined;
let armed = false;
let settled = true;
let adShowing = false;
let outcome: ColdStartOutcome | undefined;
let lateInitNoted = false;

let launchedAt = 0;
let sdkReadyAt: number | undefined;
let deadline = 0;
let pausedAt: number | undefined;
let deadlineTimer: ReturnType<typeof setTimeout> | undefined;
let consentTimer: ReturnType<typeof setTimeout> | undefined;

/** Does nothing once an outcome is known: a start that was settled early is never held. */
export function armColdStartAdHold(now: Clock = Date.now, sinceLaunchMs = 0): void {
  if (armed || outcome) return;
  armed = true;
  settled = false;
  const time = now();
  launchedAt = time - Math.max(0, sinceLaunchMs);
  endIn(Math.max(0, launchedAt + COLD_START_CEILING_MS - time), time);
  signals?.adLoading?.(true);
}

export function setColdStartLaunchSignals(next: ColdStartLaunchSignals): void {
  signals = next;
  if (!settled) signals.adLoading?.(true);
}

export function settleColdStartAd(result: ColdStartOutcome): void {
  if (!armed) {
    outcome ??= result;
    return;
  }
  if (settled) return;
  settled = true;
  outcome = result;
  clearTimeout(deadlineTimer);
  clearTimeout(consentTimer);
  pausedAt = undefined;
  signals?.adLoading?.(false);
  trace(OUTCOME_LINES[result]);
  trace(sdkReadiness());
  changed.tell();
}

/** The form belongs to the person: while it is open, no time passes. */
export function markColdStartConsentOpen(open: boolean, now: Clock = Date.now): void {
  signals?.consentOpen(open);
  if (settled || adShowing) return;
  if (open) pause(now());
  else resume(now());
}

function pause(time: number): void {
  if (pausedAt !== undefined) return;
  pausedAt = time;
  clearTimeout(deadlineTimer);
  startConsentLimit();
}

function resume(time: number): void {
  if (pausedAt === undefined) return;
  const pausedSince = pausedAt;
  const length = time - pausedSince;
  pausedAt = undefined;
  clearTimeout(consentTimer);
  launchedAt += length;
  if (sdkReadyAt !== undefined) sdkReadyAt = sdkReadyAt >= pausedSince ? time : sdkReadyAt + length;
  endIn(Math.max(0, deadline + length - time), time);
}

/** While the form has the focus, somebody reads it: the limit is for a form that never says that it closed. */
export function followColdStartConsentFormFocus(): () => void {
  const waiting = () => !settled && !adShowing && pausedAt !== undefined;
  const stopBlur = onWindowBlur(() => {
    if (waiting()) clearTimeout(consentTimer);
  });
  const stopFocus = onWindowFocus(() => {
    if (waiting()) startConsentLimit();
  });
  return () => {
    stopBlur();
    stopFocus();
  };
}

export function markColdStartAdShowing(): void {
  if (settled || adShowing) return;
  adShowing = true;
  pausedAt = undefined;
  clearTimeout(consentTimer);
  signals?.adPending();
  endIn(COLD_START_AD_MAX_MS, Date.now());
  changed.tell();
}

export function markColdStartSdkReady(now: Clock = Date.now): void {
  if (!settled && !adShowing) sdkReadyAt ??= now();
}

export function markColdStartInitCalled(): void {
  if (lateInitNoted || !armed || outcome !== 'deadline') return;
  lateInitNoted = true;
  trace('init started after the window');
}

/** What a failed load of the app-open pool means for the time that is left. */
export function decideColdStartPoolFailure(
  code: string,
  retries: number,
  remainingMs: number,
): ColdStartPoolDecision {
  if (code === 'no-fill' || code === 'mediation-no-fill') return 'no_fill';
  if (retries >= COLD_START_MAX_RETRIES) return 'exhausted';
  return remainingMs < COLD_START_RETRY_MIN_ROOM_MS ? 'no_room' : 'retry';
}

export function traceColdStartPoolFailure(decision: ColdStartPoolDecision): void {
  const line = POOL_FAILURE_LINES[decision];
  if (line) trace(line);
}

export function coldStartHoldArmed(): boolean {
  return armed;
}

export function coldStartAdSettled(): boolean {
  return settled;
}

/** From here on, loading other ads takes nothing from the one that opens the app. */
export function coldStartLoadDone(): boolean {
  return settled || adShowing;
}

export function coldStartRemainingMs(now: Clock = Date.now): number {
  return settled ? 0 : Math.max(0, deadline - (pausedAt ?? now()));
}

export const subscribeColdStart = changed.listen;

export function useColdStartHold(): { held: boolean } {
  return { held: !useSyncExternalStore(subscribeColdStart, coldStartAdSettled, coldStartAdSettled) };
}

function endIn(ms: number, now: number): void {
  deadline = now + ms;
  clearTimeout(deadlineTimer);
  deadlineTimer = setTimeout(settleColdStartAd, ms, 'deadline');
}

function startConsentLimit(): void {
  clearTimeout(consentTimer);
  consentTimer = setTimeout(settleColdStartAd, COLD_START_CONSENT_MAX_MS, 'deadline');
}

function sdkReadiness(): string {
  if (sdkReadyAt === undefined) return 'SDK never ready (7.5 s ceiling)';
  const took = sdkReadyAt - launchedAt;
  if (took < 1_000) return 'SDK ready under 1 s of launch';
  if (took < 3_000) return 'SDK ready 1-3 s after launch';
  if (took < COLD_START_CEILING_MS) return 'SDK ready 3-7.5 s after launch';
  return 'SDK ready after the 7.5 s ceiling';
}

function trace(line: string): void {
  logger.trace('ADS', `cold-start app-open: ${line}`);
}
