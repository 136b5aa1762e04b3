import { createEvent } from '../state/event';
import { forgetMemberOnPhone } from '../state/phoneStores';

const sessionEnded = createEvent();

/** Called whenever the member's session has ended: whoever holds data of a member in memory forgets it then. */
export const registerOnSessionReset = sessionEnded.listen;

export function notifySessionReset(): void {
  forgetMemberOnPhone();
  sessionEnded.tell();
}
