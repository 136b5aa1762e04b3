import { ApiError } from '../errors';
import { createEvent } from '../state/event';

/** Something that somebody did was refused, because only a member may. */
export const memberNeeded = createEvent();

/** For whoever sends something by another way than `useWrite`. */
export function noteMemberNeeded(error: unknown): void {
  if (error instanceof ApiError && error.isUnauthorized) memberNeeded.tell();
}
