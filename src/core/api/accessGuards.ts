import { isAccountSuspendedError, isIpBlockedError, type ApiError } from '../errors';
import { logger } from '../logger';
import { sessionCookieHeader } from '../session/sessionCookie';

/**
 * Answers that concern the whole app and not only the screen that asked. Each guard speaks once and stays quiet until it
 * is armed again, so that a burst of parallel failures causes one reaction.
 */

/** "recovered": a fresh session is stored; "transient": try later; anything else: the session is over. */
export type SessionRecoveryOutcome = 'recovered' | 'transient' | 'failed';

const IP_BLOCK_QUIET_MS = 2000;

let recoverSession: (() => Promise<SessionRecoveryOutcome>) | null = null;

let onUnauthorized: (() => void) | null = null;
let unauthorizedReported = false;

let onForcedAction: ((code: string) => void) | null = null;
let lastForcedAction: string | null = null;

let onIpBlocked: ((message: string) => void) | null = null;
let lastIpBlockAt = 0;

let onAccountSuspended: ((message: string) => void) | null = null;
let suspensionReported = false;

export function registerSessionRecovery(recovery: (() => Promise<SessionRecoveryOutcome>) | null): void {
  recoverSession = recovery;
}

export function registerOnUnauthorized(callback: (() => void) | null): void {
  onUnauthorized = callback;
  if (callback) resetUnauthorizedGuard();
}

export function resetUnauthorizedGuard(): void {
  unauthorizedReported = false;
}

/** A 401 that the whole app has reacted to isn't shown again on the screen that asked. */
export function unauthorizedWasReported(): boolean {
  return unauthorizedReported;
}

export function registerOnForcedAction(callback: ((code: string) => void) | null): void {
  onForcedAction = callback;
  if (callback) resetForcedActionGuard();
}

export function resetForcedActionGuard(): void {
  lastForcedAction = null;
}

export function registerOnIpBlocked(callback: ((message: string) => void) | null): void {
  onIpBlocked = callback;
  if (callback) resetIpBlockedGuard();
}

export function resetIpBlockedGuard(): void {
  lastIpBlockAt = 0;
}

export function registerOnAccountSuspended(callback: ((message: string) => void) | null): void {
  onAccountSuspended = callback;
  if (callback) resetAccountSuspendedGuard();
}

export function resetAccountSuspendedGuard(): void {
  suspensionReported = false;
}

/** The session may have been renewed or ended while the request was under way. */
function carriedHeldSession(sentCookie: string | null): boolean {
  return sentCookie !== null && sentCookie === sessionCookieHeader();
}

/** Undefined where there is nothing to recover. */
export async function sessionRecovery(
  sentCookie: string | null,
): Promise<SessionRecoveryOutcome | undefined> {
  return recoverSession && carriedHeldSession(sentCookie) ? recoverSession() : undefined;
}

export function guardSession(
  error: ApiError,
  path: string,
  sentCookie: string | null,
  suppressed = false,
): void {
  if (error.status !== 401) return;
  if (!carriedHeldSession(sentCookie)) {
    logger.debug('API', '401 on a request without the stored session; the session is kept', { path });
    return;
  }
  if (suppressed || unauthorizedReported) return;
  logger.warn('API', 'Session expired (401)', { path });
  unauthorizedReported = true;
  onUnauthorized?.();
}

export function guardAccess(error: ApiError, path: string, suppressForcedAction = false): void {
  if (error.status !== 403) return;
  const action = error.forcedActionCode;
  if (action) {
    if (suppressForcedAction || action === lastForcedAction) return;
    logger.warn('API', 'Forced action (403)', { action, path });
    lastForcedAction = action;
    onForcedAction?.(action);
  } else if (isIpBlockedError(error)) {
    if (Date.now() - lastIpBlockAt <= IP_BLOCK_QUIET_MS) return;
    logger.error(
      'API',
      'IP block detected (403)',
      { path },
      { userImpact: 'none', fingerprint: ['api-ip-blocked'] },
    );
    lastIpBlockAt = Date.now();
    onIpBlocked?.(error.message);
  } else if (isAccountSuspendedError(error)) {
    if (suspensionReported) return;
    logger.error('API', 'Account suspended (403)', { path });
    suspensionReported = true;
    onAccountSuspended?.(error.message);
  }
}
