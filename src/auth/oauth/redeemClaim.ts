let isRunning = false;
const claimed = new Set<string>();

/**
 * A provider's answer can reach the app twice, as the browser's result and as a link. Whoever claims its code first
 * redeems it; nobody else does, then or later.
 */
export function claimRedeem(code: string): boolean {
  if (isRunning || claimed.has(code)) return false;
  isRunning = true;
  claimed.add(code);
  return true;
}

export function releaseRedeem(): void {
  isRunning = false;
}
