export const RETRY_FIRST_MS = 5_000;
export const RETRY_MAX_MS = 300_000;

/** The back-off of whatever starts an ad network. */
export function retryDelayMs(attempt: number): number {
  return Math.min(RETRY_MAX_MS, RETRY_FIRST_MS * 2 ** Math.max(0, attempt));
}
