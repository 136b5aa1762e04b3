import { isAbortError } from '../errors';
import { keptOfPerson } from '../session/sessionReset';
import { attemptSettledBy } from './attemptKeys';
import { backendTimeBefore } from './backendClock';

const LOOK_MS = 5_000;

type Arrived = { id?: string | null; createdAt?: string | null };

/** Whether something can be what is sent: it came after the first try, and isn't known to be another's. */
export type IsNew = (arrived: Arrived) => boolean;

/** What an earlier try may have brought about, although its answer never came. */
export type Earlier<T> = {
  /** Looks for what says the same and is new. */
  find: (isNew: IsNew) => Promise<T | undefined>;
  /** What is found counts like what is sent: tells other screens what `send` tells them. */
  tell: () => void;
};

/** `what` tells one thing to send from another. */
export type SendOnce = <T extends Pick<Arrived, 'id'>>(
  what: unknown,
  send: () => Promise<T>,
  /** Left out where the backend itself knows a second try for one. */
  earlier?: Earlier<T>,
) => Promise<T>;

/** People may say the same twice. What has arrived for one letter is never taken for another. */
const arrivedIds = keptOfPerson(() => new Set<string>());

/** Without a time, only the id can tell. */
const isNewSince =
  (since: number): IsNew =>
  ({ id, createdAt }) =>
    !arrivedIds.now.has(id ?? '') && !(Date.parse(createdAt ?? '') < since);

/**
 * For endpoints that know no attempt keys: what was sent and never answered may have arrived all the same, so the next
 * try looks for it first.
 */
export function createSendOnce(): SendOnce {
  const unanswered = new Map<string, number>();
  return async (about, send, earlier) => {
    const what = JSON.stringify(about);
    const since = unanswered.get(what);
    let answer = since === undefined ? undefined : await earlier?.find(isNewSince(since));
    if (answer) {
      earlier?.tell();
    } else {
      unanswered.set(what, since ?? backendTimeBefore());
      try {
        answer = await send();
      } catch (error) {
        if (attemptSettledBy(error)) unanswered.delete(what);
        throw error;
      }
    }
    unanswered.delete(what);
    if (answer.id) arrivedIds.now.add(answer.id);
    return answer;
  };
}

/**
 * After a send whose answer was lost: finds what arrived all the same, so that its form closes at once instead of with
 * the next try. Fails as the send did if there is nothing.
 */
export async function findLost<T extends Pick<Arrived, 'id'>>(
  sendOnce: SendOnce,
  what: unknown,
  lost: unknown,
  earlier: Earlier<T>,
): Promise<T> {
  const fail = () => Promise.reject(lost);
  const find: typeof earlier.find = (isNew) => soon(earlier.find(isNew));
  return isOpen(lost) ? sendOnce(what, fail, { ...earlier, find }).catch(fail) : fail();
}

/** Nobody knows whether it has arrived. */
const isOpen = (error: unknown) => !isAbortError(error) && !attemptSettledBy(error);

/** Somebody has waited for the lost answer already: what takes longer counts as not found. */
async function soon<T>(look: Promise<T>): Promise<T | undefined> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise<undefined>((resolve) => {
    timer = setTimeout(() => resolve(undefined), LOOK_MS);
  });
  try {
    return await Promise.race([look, tooLate]);
  } finally {
    clearTimeout(timer);
  }
}

/** For what can be looked up: a write whose answer was lost is as good as answered if the backend has it. */
export async function unlessArrived(
  write: Promise<unknown>,
  hasArrived: () => Promise<boolean>,
): Promise<void> {
  try {
    await write;
  } catch (error) {
    // Who can't look it up knows no more than before.
    if (!isOpen(error) || !(await soon(hasArrived()).catch(() => false))) throw error;
  }
}
