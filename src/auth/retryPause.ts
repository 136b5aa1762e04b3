const LONGEST_PAUSE_MS = 30_000;

/** Longer after each failure, and never the same for everybody: a backend that comes back isn't run over. */
export function retryPause(failures: number): number {
  const full = Math.min(LONGEST_PAUSE_MS, 1000 * 2 ** failures);
  return full / 2 + (Math.random() * full) / 2;
}

/** Ends early when the token is cancelled. */
export function pause(ms: number, signal: AbortSignal): Promise<void> {
  return new Promise((resolve) => {
    if (signal.aborted) return resolve();
    const done = () => {
      clearTimeout(timer);
      signal.removeEventListener('abort', done);
      resolve();
    };
    const timer = setTimeout(done, ms);
    signal.addEventListener('abort', done);
  });
}
