/*
 * Keeps the one browser sign-in under way, in memory and in the secure store. Saving fills both,
 * reading prefers the store unless the latest flow never got there, and clearing empties both.
 * Failures of the store are logged and not thrown, so a sign-in can go on from memory for as long
 * as the app lives.
 */
import { logger } from '../../core/logger';
import { fields, parsedJson } from '../../core/narrow';
import { secureStore } from '../../device/secureStore';

export const SECURE_KEY_PENDING = 'tavorin.oauth.pending';
export const PENDING_TTL_MS = 900_000;

export type OAuthProvider = 'google' | 'github';

/** A browser sign-in under way. It is kept on the phone, because the app may not live through it. */
export type PendingOAuthFlow = {
  verifier: string;
  state: string;
  provider: OAuthProvider;
  startedAt: number;
};

const LOG = 'oauth';

/**
 * `stored` tells whether this very flow has reached the store.
 */
let held: { flow: PendingOAuthFlow; stored: boolean } | null = null;

export async function savePendingFlow(
  verifier: string,
  state: string,
  provider: OAuthProvider,
  startedAt: number,
): Promise<void> {
  const flow = { verifier, state, provider, startedAt };
  const own = { flow, stored: false };
  // Set before the write, so that a read during it already finds the new flow and not the older
  // one in the store.
  held = own;
  try {
    await secureStore.setItem(SECURE_KEY_PENDING, JSON.stringify(flow), 'whileUnlocked');
    // Marks its own object and not `held`, which a later save may have replaced by now.
    own.stored = true;
  } catch (failure) {
    logger.warn(LOG, 'could not persist the pending OAuth flow; using the in-memory copy only', failure);
  }
}

export async function readPendingFlow(now = Date.now()): Promise<PendingOAuthFlow | null> {
  const remembered = held && !isExpired(held.flow, now) ? held.flow : null;
  // The store then still has an older flow, whose answer will never come.
  if (remembered && !held?.stored) return remembered;

  let written: string | null;
  try {
    written = await secureStore.getItem(SECURE_KEY_PENDING);
  } catch (failure) {
    logger.warn(LOG, 'could not read the pending OAuth flow', failure);
    return remembered;
  }
  // An empty store doesn't outweigh a flow that is still remembered.
  if (!written) return remembered;

  const entry = parsedJson(written);
  if (entry === undefined) {
    logger.warn(LOG, 'pending OAuth flow is not valid JSON; discarding');
    await clearPendingFlow();
    return null;
  }
  const flow = pendingFlow(entry);
  if (!flow || !isExpired(flow, now)) return flow;
  await clearPendingFlow();
  return null;
}

export async function clearPendingFlow(): Promise<void> {
  // Memory goes first, so it is empty even if the store refuses the removal.
  held = null;
  try {
    await secureStore.removeItem(SECURE_KEY_PENDING);
  } catch (failure) {
    logger.warn(LOG, 'could not clear the pending OAuth flow', failure);
  }
}

function isExpired({ startedAt }: PendingOAuthFlow, now: number): boolean {
  return now - startedAt > PENDING_TTL_MS;
}

/**
 * Stored text may have any shape, so each field is checked, and a provider outside the two known
 * ones makes the whole entry null.
 */
function pendingFlow(value: unknown): PendingOAuthFlow | null {
  const { verifier, state, provider, startedAt } = fields(value) ?? {};
  const isFlow =
    typeof verifier === 'string' &&
    typeof state === 'string' &&
    typeof startedAt === 'number' &&
    (provider === 'google' || provider === 'github');
  return isFlow ? { verifier, state, provider, startedAt } : null;
}
