import { attemptSettledBy } from './attemptKeys';

/** The backend's clock and the phone's may be this far apart. */
const CLOCKS_DIFFER_MS = 10 * 60_000;

/** `find` looks for what was sent since then. `what` tells one thing to send from another. */
export type SendOnce = <T>(
  what: unknown,
  send: () => Promise<T>,
  find: (since: number) => Promise<T | undefined>,
) => Promise<T>;

/**
 * For endpoints that know no attempt keys: what was sent and never answered may have arrived all the same, so the next
 * try looks for it first.
 */
export function createSendOnce(): SendOnce {
  const unanswered = new Map<string, number>();
  return async (about, send, find) => {
    const what = JSON.stringify(about);
    const since = unanswered.get(what);
    let answer = since === undefined ? undefined : await find(since - CLOCKS_DIFFER_MS);
    if (answer === undefined) {
      unanswered.set(what, since ?? Date.now());
      try {
        answer = await send();
      } catch (error) {
        if (attemptSettledBy(error)) unanswered.delete(what);
        throw error;
      }
    }
    unanswered.delete(what);
    return answer;
  };
}
