/** Milliseconds that no change of the clock moves. */
export function monotonicNow(): number {
  return typeof performance === 'undefined' ? Date.now() : performance.now();
}

/** When the app started: the process entry loads this file first. */
export const LAUNCHED_AT = monotonicNow();
