import { createEvent } from '../state/event';
import { forgetMemberOnPhone } from '../state/phoneStores';

const sessionEnded = createEvent();

/** Called whenever the member's session has ended: whoever holds data of a member in memory forgets it then. */
export const registerOnSessionReset = sessionEnded.listen;

export function notifySessionReset(): void {
  forgetMemberOnPhone();
  sessionEnded.tell();
}

/** What the app remembers of a person while it runs. It goes with their session. */
export function keptOfPerson<T>(start: () => T): { now: T } {
  const kept = { now: start() };
  registerOnSessionReset(() => void (kept.now = start()));
  return kept;
}
