import { onAppActive } from '../../device/appState';
import { retryDelayMs } from '../retryDelay';

type Retry = { attempt: number; timer?: ReturnType<typeof setTimeout>; run: () => void };

/** Steps that failed and are tried again: ever later, and at once when the person comes back to the app. */
export function createRetries() {
  const retries = new Map<string, Retry>();

  const fire = (retry: Retry) => {
    clearTimeout(retry.timer);
    retry.timer = undefined;
    retry.run();
  };
  onAppActive(() => {
    for (const retry of [...retries.values()]) if (retry.timer !== undefined) fire(retry);
  });

  return {
    schedule(step: string, run: () => void) {
      const last = retries.get(step);
      clearTimeout(last?.timer);
      const retry: Retry = { attempt: last ? last.attempt + 1 : 0, run };
      retry.timer = setTimeout(fire, retryDelayMs(retry.attempt), retry);
      retries.set(step, retry);
    },
    succeeded(step: string) {
      clearTimeout(retries.get(step)?.timer);
      retries.delete(step);
    },
    isWaiting: (step: string) => retries.get(step)?.timer !== undefined,
  };
}
