/*
 * Answers whether a pressed title may still be downloaded today, and keeps what it learned on the
 * way. `probeHandoff` races the allowance question against a total time limit; the question goes
 * from a remembered count to the library request and, at nothing left, to a real mint. A mint that
 * succeeds leaves its link to be picked up, and one refused for the daily cap leaves a verdict.
 * These module-level stores are bound to a viewer or identity and expire, so one person's answer
 * is not handed to the next.
 */
import { readDownloadDeviceToken } from '../core/api/downloadDeviceToken';
import { toBareCatalogRef } from '../core/catalogRefs';
import { ApiError, isAbortError } from '../core/errors';
import { logger } from '../core/logger';
import { fields } from '../core/narrow';
import { ready, sessionCookieHeader } from '../core/session/sessionCookie';
import { fetchDownloadLibrary } from '../library/downloadsApi';
import {
  DOWNLOAD_CAP_REACHED_CODE,
  mintDownloadLink,
  readEntitlement,
  type DownloadLinkGrant,
} from './downloadLinks';

/**
 * Finds out, while a get press is worked on, whether today's allowance still covers the title. It never stops a press
 * on its own account: whatever fails or takes too long counts as allowed.
 */

export const PROBE_STEP_MS = 1_500;
/**
 * Two steps of 1,500 ms take 3,000 ms at worst, which leaves 500 ms for reading the token and the
 * session.
 */
export const PROBE_TOTAL_MS = 3_500;
export const KNOWN_ALLOWANCE_MS = 120_000;
export const PROBE_LINK_TTL_MS = 120_000;

export type ProbeAnswer = 'allowed' | 'refused';

export type PressVerdict = { error: ApiError; rewardedResetAvailable: boolean; at: number; viewer: string };

export type ProbeLink = {
  response: DownloadLinkGrant;
  /** Tells how far this device's clock is from the backend's. */
  dateHeader: string | null;
  receivedAt: number;
  viewer: string;
};

/**
 * A single slot: a count for another identity replaces it, and `askAllowance` ignores it when the
 * identity differs.
 */
let knownAllowance: { remaining: number; at: number; identity: string } | null = null;
const pressVerdicts = new Map<string, PressVerdict>();
const probeLinks = new Map<string, ProbeLink>();

const keyOf = (ref: string) => toBareCatalogRef(ref) ?? ref;

/** Who is looking: what one person was granted or refused says nothing about the next. */
export function currentViewer(): string {
  return sessionCookieHeader() ?? '';
}

async function allowanceIdentity(deviceToken: string | null): Promise<string> {
  // The session must be ready before the viewer is read, or the count could be filed under an
  // empty viewer.
  await ready();
  return `${currentViewer()}|${deviceToken ?? ''}`;
}

function fresh<T extends { viewer: string }>(
  kept: Map<string, T>,
  ref: string,
  at: (entry: T) => number,
): T | null {
  // Expiry happens on reading: an entry that is 120,000 ms old or belongs to another viewer is
  // deleted here and reported as null. The `at` callback exists because the two maps name their
  // time differently.
  const key = keyOf(ref);
  const entry = kept.get(key);
  if (!entry) return null;
  if (Date.now() - at(entry) < PROBE_LINK_TTL_MS && entry.viewer === currentViewer()) return entry;
  kept.delete(key);
  return null;
}

export function peekPressVerdict(ref: string): PressVerdict | null {
  return fresh(pressVerdicts, ref, ({ at }) => at);
}

export function clearPressVerdict(ref: string): void {
  pressVerdicts.delete(keyOf(ref));
}

export function peekProbeLink(ref: string): ProbeLink | null {
  return fresh(probeLinks, ref, ({ receivedAt }) => receivedAt);
}

export function dropProbeLink(ref: string): void {
  probeLinks.delete(keyOf(ref));
}

export async function noteAllowance(remaining: number): Promise<void> {
  const identity = await allowanceIdentity(await readDownloadDeviceToken());
  knownAllowance = { remaining, at: Date.now(), identity };
}

/**
 * `settled` turns true once the probe has answered, by whichever way. Work still pending checks it
 * after its awaits, so a late reply can't store a link or verdict nobody waits for.
 */
type Run = { token: AbortController; settled: boolean };

/** One request within its own budget, and within the whole probe's. */
async function withinStep<T>(run: Run, request: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const step = new AbortController();
  const stop = () => step.abort();
  // Aborting only signals: the step ends early only if the request honours the signal. The limit
  // over the whole probe doesn't depend on that, since it resolves the race itself.
  const timer = setTimeout(stop, PROBE_STEP_MS);
  run.token.signal.addEventListener('abort', stop);
  try {
    return await request(step.signal);
  } finally {
    clearTimeout(timer);
    run.token.signal.removeEventListener('abort', stop);
  }
}

export async function probeHandoff(ref: string): Promise<ProbeAnswer> {
  const run: Run = { token: new AbortController(), settled: false };
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise<ProbeAnswer>((resolve) => {
    timer = setTimeout(() => {
      run.settled = true;
      run.token.abort();
      resolve('allowed');
    }, PROBE_TOTAL_MS);
  });
  try {
    const answer = await Promise.race([askAllowance(ref, run), tooLate]);
    // Also reached when time ran out, so an older refusal doesn't outlive a press that was let
    // through.
    if (answer === 'allowed') clearPressVerdict(ref);
    return answer;
  } catch (error) {
    logger.warn('HandoffProbe', 'press probe failed open', { error });
    return 'allowed';
  } finally {
    run.settled = true;
    clearTimeout(timer);
  }
}

async function askAllowance(ref: string, run: Run): Promise<ProbeAnswer> {
  try {
    const deviceToken = await readDownloadDeviceToken();
    if (!deviceToken || run.settled) return 'allowed';
    const identity = await allowanceIdentity(deviceToken);
    if (run.settled) return 'allowed';
    // With 2 left, noted 30 seconds ago for this identity, the press passes without a request.
    // With 1 or 0 left, or after 120 seconds, the library is asked.
    const known = knownAllowance?.identity === identity ? knownAllowance : null;
    // At one left the next press may be the last: only a fresh answer tells.
    if (known && known.remaining >= 2 && Date.now() - known.at < KNOWN_ALLOWANCE_MS) return 'allowed';

    const library = await withinStep(run, (signal) => fetchDownloadLibrary(deviceToken, { signal }));
    const remaining = readEntitlement(fields(library)?.entitlement)?.remainingToday;
    if (remaining === undefined || run.settled) return 'allowed';
    knownAllowance = { remaining, at: Date.now(), identity };
    // A count of 0 alone refuses nothing. The mint decides, because it may still succeed for this
    // title, and its refusal carries the error that the verdict keeps.
    return remaining > 0 ? 'allowed' : await tryMint(keyOf(ref), run);
  } catch (error) {
    if (!isAbortError(error)) logger.warn('HandoffProbe', 'press probe failed open', { error });
    return 'allowed';
  }
}

async function tryMint(ref: string, run: Run): Promise<ProbeAnswer> {
  let dateHeader: string | null = null;
  const onResponse = ({ headers }: Response) => {
    dateHeader = headers.get('Date');
  };
  try {
    const response = await withinStep(run, (signal) =>
      mintDownloadLink(ref, undefined, { signal, onResponse }),
    );
    if (run.settled) return 'allowed';
    // The mint has already happened, so the grant is kept for `peekProbeLink` instead of being
    // thrown away with the answer.
    probeLinks.set(ref, { response, dateHeader, receivedAt: Date.now(), viewer: currentViewer() });
    clearPressVerdict(ref);
    const remaining = response.entitlement?.remainingToday;
    if (remaining !== undefined && knownAllowance) {
      // The spread keeps the identity noted just before the mint; only the count and its time move
      // on.
      knownAllowance = { ...knownAllowance, remaining, at: Date.now() };
    }
    return 'allowed';
  } catch (error) {
    // After the time limit the press has already gone on as allowed, so even a cap refusal is no
    // longer recorded.
    if (run.settled) return 'allowed';
    // Only this status together with this code refuses. Another 409, or a failure of another kind,
    // lets the press through.
    if (error instanceof ApiError && error.status === 409 && error.errorCode === DOWNLOAD_CAP_REACHED_CODE) {
      const rewardedResetAvailable = error.metadata?.rewardedResetAvailable === true;
      pressVerdicts.set(ref, { error, rewardedResetAvailable, at: Date.now(), viewer: currentViewer() });
      return 'refused';
    }
    if (!isAbortError(error)) logger.warn('HandoffProbe', 'probe mint failed open', { error });
    return 'allowed';
  }
}
