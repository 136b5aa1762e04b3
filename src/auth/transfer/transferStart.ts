import { suppressNextAdArrival } from '../../ads/adGates';
import { apiGet } from '../../core/api/apiClient';
import { registeredLumoraIdentity } from '../../core/app/appIdentity';
import { settings } from '../../core/app/settings';
import { logger } from '../../core/logger';
import { fields, text } from '../../core/narrow';
import { hasEverAuthenticated, hasReadStoredSession, ready } from '../../core/session/sessionCookie';
import { launcherPort } from '../../navigation/sessionTransferLinks';
import { createPkcePair, createState } from '../oauth/secrets';
import {
  clearPendingTransfer,
  markTransferDone,
  MAX_ATTEMPTS,
  readPendingTransfer,
  readTransferProgress,
  savePendingTransfer,
  writeTransferProgress,
} from './transferStore';

export const OLD_APP_PACKAGE = settings.olderAppPackage;
export const OLD_APP_ACTIVITY = settings.olderAppActivity;

/** No ad greets a person who comes back from the older app. */
export const APP_OPEN_SUPPRESS_MS = 300_000;

const ABSENT = /ActivityNotFound|Unable to find explicit activity|No Activity found/i;

export type SessionTransferStart = 'launched' | 'absent' | 'failed' | 'skipped';

export async function readSessionTransferOffer(signal?: AbortSignal): Promise<boolean> {
  const identity = registeredLumoraIdentity();
  if (!identity) return false;
  try {
    const options = { auth: false, suppressUnauthorized: true, signal };
    const offer = fields(await apiGet('/app/ads-config?app=lumora', options));
    return offer?.sessionTransferOffer === true && offer.sessionTransferTarget === identity.package;
  } catch {
    return false;
  }
}

export function isOldAppAbsent(error: unknown): boolean {
  const { code, message } = fields(error) ?? {};
  return code === 'ERR_PACKAGE_NOT_FOUND' || ABSENT.test(text(message) ?? '');
}

export function oldAppUrl(challenge: string, state: string): string {
  return `${OLD_APP_PACKAGE}://session-transfer?challenge=${challenge}&state=${state}`;
}

/**
 * Asks the older app for its member's session. `canStart` is asked again after each wait: meanwhile somebody may have
 * begun to sign in by hand.
 */
export async function startSessionTransfer(
  canStart: () => boolean = () => true,
): Promise<SessionTransferStart> {
  const launch = launcherPort();
  if (!launch) return 'skipped';
  await ready();
  if (hasEverAuthenticated()) {
    await markTransferDone();
    return 'skipped';
  }
  if (!hasReadStoredSession()) return 'skipped';
  const before = await readTransferProgress();
  if (before.done || before.attempts >= MAX_ATTEMPTS || !(await readSessionTransferOffer())) return 'skipped';
  if (!canStart() || (await readPendingTransfer())) return 'skipped';

  const secrets = await Promise.all([createPkcePair(), createState()]).catch(() => null);
  if (!secrets || !canStart()) return 'skipped';
  const [{ codeVerifier: verifier, codeChallenge }, state] = secrets;
  try {
    await savePendingTransfer({ verifier, state, startedAt: Date.now() });
  } catch {
    return 'skipped';
  }
  const attempts = before.attempts + 1;
  const isCounted = await writeTransferProgress({ attempts, done: false });
  if (!isCounted || !canStart()) {
    await clearPendingTransfer();
    if (isCounted && !(await readTransferProgress()).done) await writeTransferProgress(before);
    return 'skipped';
  }

  suppressNextAdArrival(APP_OPEN_SUPPRESS_MS, false);
  try {
    await launch({
      action: 'android.intent.action.VIEW',
      packageName: OLD_APP_PACKAGE,
      className: OLD_APP_ACTIVITY,
      data: oldAppUrl(codeChallenge, state),
    });
    return 'launched';
  } catch (error) {
    const isAbsent = isOldAppAbsent(error);
    if (isAbsent) await writeTransferProgress({ attempts, done: true });
    await clearPendingTransfer();
    return isAbsent ? 'absent' : 'failed';
  }
}

export function traceAnswer(status: string): void {
  if (['signed-out', 'cancelled', 'failed'].includes(status))
    logger.trace('SessionTransfer', `the old app answered ${status}`);
}
