/*
 * Carries a rewarded reset from nonce to confirmed credit. The caller supplies the steps; the run
 * mints a nonce, shows the ad with it, then polls the status until a final answer or the end of
 * the confirm window, and sums up the ending as one result kind. A reward still pending after a
 * full window can be watched for in the background, past the returned result. Beside that run
 * stand the backend requests that fit its steps, and the logging and analytics about offers and
 * missing ads.
 */
import { apiGet, apiPost } from '../core/api/apiClient';
import { readDownloadDeviceToken } from '../core/api/downloadDeviceToken';
import { ApiError } from '../core/errors';
import { logger } from '../core/logger';
import { fields, oneOf, text } from '../core/narrow';
import { hasSession, ready } from '../core/session/sessionCookie';
import { logAnalyticsEvent } from './analyticsConsent';
import type { AdsHomeApp, RewardedKind } from './placements';
import type { RewardedResetResult } from './runtime';

/**
 * Watching an ad can reset the daily allowance of downloads, or earn one more. The backend grants it: the app names the
 * reward with a nonce, the network reports the nonce, and the app asks whether the report has arrived.
 */

export const RESET_CONFIRM_TIMEOUT_MS = 15_000;
/** Published test ads report no reward. */
export const TEST_UNIT_CONFIRM_WINDOW_MS = 3_000;
/** Counted from the opening of the confirm window. */
export const LATE_CONFIRM_MS = 60_000;
const LATE_POLL_MS = 3_000;
/**
 * Pauses after the first five polls, which puts polls at 0, 0.5, 1, 2, 3 and 4.5 s; from there on
 * the longest pause applies.
 */
const POLL_PAUSES_MS = [500, 500, 1_000, 1_000, 1_500] as const;
const LONGEST_POLL_PAUSE_MS = 2_000;

export type RewardStatus = 'PENDING' | 'APPLIED' | 'CAPPED' | 'EXPIRED';
export type RewardNonce = { nonce: string; expiresAt: number | null };
export type RewardedShowOutcome = 'earned' | 'closed' | 'no_ad';

/**
 * The runtime twin of RewardStatus, needed to check an answer. A new status has to be added to
 * both, or it is read as PENDING.
 */
const STATUSES = ['PENDING', 'APPLIED', 'CAPPED', 'EXPIRED'] as const;

/** The download family knows a device by its token, never by the id that other requests carry. */
async function deviceHeader() {
  // Exactly one of the two holds: a token is sent, or the device header is left out.
  const deviceToken = (await readDownloadDeviceToken()) ?? undefined;
  return { deviceToken, omitDeviceHeader: deviceToken === undefined };
}

export async function mintRewardNonce(kind: RewardedKind, signal?: AbortSignal): Promise<RewardNonce> {
  const answer = fields(
    await apiPost('/ads/rewarded/nonce', { kind }, { signal, ...(await deviceHeader()) }),
  );
  const nonce = text(answer?.nonce);
  if (!nonce) throw new Error('reward nonce missing from the response');
  return { nonce, expiresAt: time(answer?.expiresAt) };
}

/**
 * Takes a date string or a number of milliseconds. Text that is no date parses to NaN and gives
 * null, as does a missing value.
 */
function time(value: unknown): number | null {
  const ms = typeof value === 'string' ? Date.parse(value) : value;
  return typeof ms === 'number' && Number.isFinite(ms) ? ms : null;
}

export async function rewardStatus(nonce: string, signal?: AbortSignal): Promise<RewardStatus> {
  const answer = await apiGet(`/ads/rewarded/status?nonce=${encodeURIComponent(nonce)}`, {
    signal,
    suppressUnauthorized: true,
    ...(await deviceHeader()),
  });
  // An unknown or missing state counts as PENDING, so polling goes on instead of ending on an
  // answer nobody understands.
  return oneOf(STATUSES, fields(answer)?.state) ?? 'PENDING';
}

/** Whether there is anybody whom a reward could be credited to. */
export async function rewardIdentityAvailable(): Promise<boolean> {
  // The session has to be settled before hasSession is asked, or a signed-in person could pass for
  // nobody.
  await ready();
  return hasSession() || (await readDownloadDeviceToken()) !== null;
}

export type RewardedResetSteps = {
  mintNonce(kind: RewardedKind, signal?: AbortSignal): Promise<{ nonce: string }>;
  showRewarded(nonce: string): Promise<RewardedShowOutcome>;
  status(nonce: string, signal?: AbortSignal): Promise<RewardStatus>;
  sleep(ms: number): Promise<unknown>;
  now(): number;
  onPhase?(phase: 'confirming'): void;
  confirmWindowMs?: number;
  /** Without it nobody looks for a reward that comes after the window. */
  onLateApplied?(): void;
  /**
   * Ends the late watch alone. The signal given to runRewardedReset doesn't reach that watch once
   * it runs.
   */
  lateSignal?: AbortSignal;
};

export async function runRewardedReset(
  kind: RewardedKind,
  steps: RewardedResetSteps,
  signal?: AbortSignal,
): Promise<RewardedResetResult> {
  let nonce: string;
  try {
    ({ nonce } = await steps.mintNonce(kind, signal));
  } catch (error) {
    logger.warn('ADS', 'rewarded reset: nonce mint failed', error);
    return { kind: 'failed' };
  }

  // Starts as no_ad so that a show that throws ends like one that found no ad.
  let outcome: RewardedShowOutcome = 'no_ad';
  try {
    outcome = await steps.showRewarded(nonce);
  } catch (error) {
    logger.warn('ADS', 'rewarded reset: the ad failed to show', error);
  }
  if (outcome === 'no_ad') return { kind: 'no_ad' };
  if (outcome === 'closed') return { kind: 'not_watched' };

  steps.onPhase?.('confirming');
  return confirmReward(nonce, steps, signal);
}

async function confirmReward(
  nonce: string,
  steps: RewardedResetSteps,
  signal?: AbortSignal,
): Promise<RewardedResetResult> {
  const { confirmWindowMs = RESET_CONFIRM_TIMEOUT_MS } = steps;
  const start = steps.now();
  // The window is checked only before a poll, and a pause is never cut short: with instant answers
  // the last poll of the 15 s window is at 14.5 s and the loop ends at 16.5 s. An abort during a
  // pause likewise takes effect when the pause is over.
  for (let poll = 0; steps.now() < start + confirmWindowMs && !signal?.aborted; poll += 1) {
    try {
      const status = await steps.status(nonce, signal);
      if (status === 'APPLIED') return { kind: 'applied' };
      if (status === 'CAPPED') return { kind: 'capped' };
      if (status === 'EXPIRED') return { kind: 'not_confirmed' };
    } catch (error) {
      if (isFinalRefusal(error)) {
        logger.warn('ADS', 'rewarded reset: status refused for good', error);
        return { kind: 'failed' };
      }
      logger.warn('ADS', 'rewarded reset: status poll failed', error);
    }
    await steps.sleep(POLL_PAUSES_MS[poll] ?? LONGEST_POLL_PAUSE_MS);
  }

  // Comes before the window check, so a cancelled run gives timeout whatever its window, and
  // starts no late watch.
  if (signal?.aborted) return { kind: 'timeout' };
  // A window shorter than the default, such as the one for test ads, expects no report, so it ends
  // here without a late watch.
  if (confirmWindowMs < RESET_CONFIRM_TIMEOUT_MS) return { kind: 'not_confirmed' };
  if (steps.onLateApplied)
    void watchForLateReward(nonce, steps, start + LATE_CONFIRM_MS, steps.onLateApplied);
  return { kind: 'timeout' };
}

/**
 * Pauses before each poll, because the confirm window has just ended with one. The limit is
 * checked before the pause, so the last poll can fall up to one pause, plus request time, after
 * it. The steps are taken out of their object here and must work without `this`.
 */
async function watchForLateReward(
  nonce: string,
  { now, sleep, status, lateSignal }: RewardedResetSteps,
  until: number,
  onApplied: () => void,
): Promise<void> {
  while (now() < until && !lateSignal?.aborted) {
    await sleep(LATE_POLL_MS);
    if (lateSignal?.aborted) return;
    try {
      const state = await status(nonce, lateSignal);
      // Looked at again after the request, so that a cancellation while it was under way keeps
      // onApplied from being called.
      if (lateSignal?.aborted) return;
      if (state === 'APPLIED') onApplied();
      // Any final state ends the watch, but CAPPED and EXPIRED do so silently.
      if (state !== 'PENDING') return;
    } catch (error) {
      if (lateSignal?.aborted) return;
      logger.warn('ADS', 'rewarded reset: late status poll failed', error);
      if (isFinalRefusal(error)) return;
    }
  }
}

/**
 * True for answers that asking again won't change: 404 is final, while 429, 503 and errors that
 * are no ApiError, such as a lost connection, leave the polling going.
 */
function isFinalRefusal(error: unknown): boolean {
  return error instanceof ApiError && error.status >= 400 && error.status < 500 && error.status !== 429;
}

export type NoRewardedAdReason = 'not_ready' | 'busy' | 'ceiling' | 'load_failed';

/**
 * Shared by all kinds and reasons, and never reset while the module is loaded.
 */
let missingAdReported = false;

/** One report for each process says enough about a network that has nothing to give. */
export function noteNoRewardedAd(kind: RewardedKind, reason: NoRewardedAdReason): void {
  const message = `rewarded ad: none reached the screen (${reason})`;
  // These two reasons are ordinary, so they only warn and leave the one error report for a real
  // lack of ads.
  const expected = reason === 'not_ready' || reason === 'busy';
  if (expected || missingAdReported) {
    logger.warn('ADS', message, { kind, reason });
    return;
  }
  missingAdReported = true;
  logger.error('ADS', message, { kind, reason });
}

export type RewardedPrep = 'none' | 'loading' | 'loaded';
type FunnelStep = 'offered' | 'tapped' | 'shown' | 'earned' | 'no_ad';

const FUNNEL_PLACEMENTS: Readonly<Record<RewardedKind, string>> = {
  DOWNLOAD: 'handoff_reset',
  DOWNLOAD_BONUS: 'handoff_bonus',
};

/** `extra` is how far the ad was at a tap, or why there was none. */
export function noteRewardedFunnel(
  app: AdsHomeApp,
  kind: RewardedKind,
  step: FunnelStep,
  extra?: RewardedPrep | NoRewardedAdReason,
): void {
  const placement = FUNNEL_PLACEMENTS[kind];
  // Other apps log nothing. Below, `extra` is sent as `prep` for a tap and as `reason` for no_ad;
  // with other steps it is dropped.
  if (app !== 'lumora' || !placement) return;
  logAnalyticsEvent('rewarded_offer', {
    placement,
    step,
    ...(extra && step === 'tapped' && { prep: extra }),
    ...(extra && step === 'no_ad' && { reason: extra }),
  });
}

/** A rewarded ad made ready for one nonce and one person. */
export type PreparedReward = {
  readonly identity: string;
  state(): 'loading' | 'loaded' | 'failed';
  fresh(now: number, identity: string): boolean;
};

export function rewardedPrepAtTap(
  prepared: PreparedReward | null | undefined,
  preparing: boolean,
  now = Date.now(),
): RewardedPrep {
  // Without a fresh ad the answer depends on whether one is being prepared: loading if so,
  // otherwise none.
  if (!prepared?.fresh(now, prepared.identity)) return preparing ? 'loading' : 'none';
  return prepared.state() === 'loaded' ? 'loaded' : 'loading';
}
