import { logger } from '../../core/logger';
import { fields, parsedJson } from '../../core/narrow';
import { asyncStore } from '../../device/asyncStore';
import { secureStore } from '../../device/secureStore';

export const MAX_ATTEMPTS = 3;
export const PENDING_TTL_MS = 300_000;
export const SECURE_KEY_TRANSFER = 'tavorin.sessionTransfer.pending';
export const PROGRESS_KEY = 'tavorin.sessionTransfer.progress';

/** What the older app was asked, kept until it answers. */
export type PendingTransfer = { verifier: string; state: string; startedAt: number };

/** How often this install asked the older app, and whether it never will again. */
export type TransferProgress = { attempts: number; done: boolean };

const SPENT: TransferProgress = { attempts: MAX_ATTEMPTS, done: true };

export async function readPendingTransfer(now = Date.now()): Promise<PendingTransfer | null> {
  const written = await secureStore.getItem(SECURE_KEY_TRANSFER).catch(() => null);
  if (!written) return null;
  const entry = parsedJson(written);
  const { verifier, state, startedAt } = fields(entry) ?? {};
  const isTransfer =
    typeof verifier === 'string' && typeof state === 'string' && typeof startedAt === 'number';
  const age = isTransfer ? now - startedAt : 0;
  if (entry === undefined || age < 0 || age > PENDING_TTL_MS) {
    await clearPendingTransfer();
    return null;
  }
  return isTransfer ? { verifier, state, startedAt } : null;
}

export async function savePendingTransfer(transfer: PendingTransfer): Promise<void> {
  await secureStore.setItem(SECURE_KEY_TRANSFER, JSON.stringify(transfer), 'whileUnlocked');
}

/** One that stays behind expires soon. */
export async function clearPendingTransfer(): Promise<void> {
  await secureStore.removeItem(SECURE_KEY_TRANSFER).catch(() => undefined);
}

/** Where it can't be told how often the older app was asked, it isn't asked again. */
export async function readTransferProgress(): Promise<TransferProgress> {
  try {
    const written = await asyncStore.getItem(PROGRESS_KEY);
    const { attempts, done } = fields(written ? JSON.parse(written) : {}) ?? {};
    return { attempts: typeof attempts === 'number' && attempts > 0 ? attempts : 0, done: done === true };
  } catch {
    return SPENT;
  }
}

/** False where the phone refuses to keep it. */
export async function writeTransferProgress(progress: TransferProgress): Promise<boolean> {
  try {
    await asyncStore.setItem(PROGRESS_KEY, JSON.stringify(progress));
    return true;
  } catch (failure) {
    logger.warn('SessionTransfer', 'progress not saved', { error: String(failure) });
    return false;
  }
}

export async function markTransferDone(): Promise<boolean> {
  const { attempts } = await readTransferProgress();
  return writeTransferProgress({ attempts, done: true });
}
