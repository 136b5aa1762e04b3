/*
 * Limits how often the backend is told that notifications were seen. A call passes three gates
 * (something unseen, no write under way, the wait is over) before it writes, and the outcome of
 * the write sets the next wait. The wait and the running write are module state shared by all
 * callers, and a session reset clears both.
 */
import { ApiError, isAbortError } from '../core/errors';
import { logger } from '../core/logger';
import { registerOnSessionReset } from '../core/session/sessionReset';
import type { LocaleCode } from '../i18n/locales';
import { markNotificationsSeen } from './notificationsApi';

export const NOTIFICATIONS_SEEN_MAX_PER_HOUR = 50;
/**
 * 3,600,000 ms over 50 writes gives 72,000 ms; rounding up keeps the pace from exceeding the
 * hourly limit.
 */
export const NOTIFICATIONS_SEEN_MIN_INTERVAL_MS = Math.ceil(3_600_000 / NOTIFICATIONS_SEEN_MAX_PER_HOUR);
export const NOTIFICATIONS_SEEN_RATE_LIMIT_BACKOFF_MS = 600_000;
export const NOTIFICATIONS_SEEN_TRANSIENT_BACKOFF_MS = 30_000;

/**
 * Epoch milliseconds; 0 lets the next call write at once.
 */
let nextAllowed = 0;
let writing: Promise<boolean> | null = null;

/** Tells the backend that the member saw what is there, as often as it takes that. Answers whether it was told now. */
export async function markNotificationsSeenOnce(
  locale?: LocaleCode,
  unseenCount?: number | null,
): Promise<boolean> {
  // An omitted count is unknown and lets the write go on, while null counts as 0 and stops it.
  if (unseenCount !== undefined && (unseenCount ?? 0) <= 0) return false;
  // A call during a write waits for it but answers false, as it told the backend nothing itself.
  if (writing) return writing.then(() => false);
  if (Date.now() < nextAllowed) return false;

  // A reset or a newer write makes this comparison false, and the late outcome then leaves
  // nextAllowed alone.
  const write = writeSeen(locale, () => writing === write);
  writing = write;
  const written = await write;
  // After a reset this may already hold another member's write, which must stay.
  if (writing === write) writing = null;
  return written;
}

/** What ends after another member came says nothing about when theirs may be written. */
async function writeSeen(locale: LocaleCode | undefined, isCurrent: () => boolean): Promise<boolean> {
  const began = Date.now();
  const waitUntil = (time: number) => {
    if (isCurrent()) nextAllowed = time;
  };
  try {
    await markNotificationsSeen(locale ? { locale } : {});
    waitUntil(Date.now() + NOTIFICATIONS_SEEN_MIN_INTERVAL_MS);
    return true;
  } catch (error) {
    if (isAbortError(error)) {
      // Counted from the start of the request: an abort after 10 s leaves 62 s to wait.
      waitUntil(began + NOTIFICATIONS_SEEN_MIN_INTERVAL_MS);
    } else if (error instanceof ApiError && error.isRateLimited) {
      // Seconds to milliseconds: 120 becomes 120,000. A missing or zero value falls back to ten
      // minutes.
      const asked = (error.retryAfter ?? 0) * 1000;
      const backoffMs = asked > 0 ? asked : NOTIFICATIONS_SEEN_RATE_LIMIT_BACKOFF_MS;
      waitUntil(Date.now() + backoffMs);
      logger.warn('notifications', 'seen write rate-limited; backing off', { backoffMs });
    } else {
      waitUntil(Date.now() + NOTIFICATIONS_SEEN_TRANSIENT_BACKOFF_MS);
      logger.warn('notifications', 'seen write failed', error);
    }
    return false;
  }
}

/**
 * A write under way is not cancelled, only disowned.
 */
export function resetNotificationsSeenThrottle(): void {
  nextAllowed = 0;
  writing = null;
}

registerOnSessionReset(resetNotificationsSeenThrottle);
