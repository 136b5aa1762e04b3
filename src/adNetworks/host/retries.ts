/*
 * Keeps one retry for each step name and runs it after a delay that depends on the attempt, or at
 * once when the app becomes active. Callers use schedule after each failure and succeeded once the
 * step works, which starts the count again at 0.
 */
import { retryDelayMs } from '../../ads/retryDelay';
import { onAppActive } from '../../device/appState';

type Retry = { attempt: number; timer?: ReturnType<typeof setTimeout>; run: () => void };

/** Steps that failed and are tried again: ever later, and at once when the person comes back to the app. */
export function createRetries() {
  const retries = new Map<string, Retry>();
  let stopped = false;

  const fire = (retry: Retry) => {
    clearTimeout(retry.timer);
    // No timer means that it has fired; the entry stays, so the next schedule counts on from its
    // attempt.
    retry.timer = undefined;
    retry.run();
  };
  const stopListening = onAppActive(() => {
    // Looped over as a copy, because a run may change the map.
    for (const retry of [...retries.values()]) if (retry.timer !== undefined) fire(retry);
  });
  const succeeded = (step: string) => {
    clearTimeout(retries.get(step)?.timer);
    retries.delete(step);
  };

  return {
    schedule(step: string, run: () => void) {
      if (stopped) return;
      const last = retries.get(step);
      clearTimeout(last?.timer);
      const retry: Retry = { attempt: last ? last.attempt + 1 : 0, run };
      retry.timer = setTimeout(fire, retryDelayMs(retry.attempt), retry);
      retries.set(step, retry);
    },
    succeeded,
    isWaiting: (step: string) => retries.get(step)?.timer !== undefined,
    /** For good. */
    stop() {
      stopped = true;
      stopListening();
      for (const step of [...retries.keys()]) succeeded(step);
    },
  };
}
