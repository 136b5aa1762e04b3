import { createEvent } from '../state/event';

/** Something that somebody did was refused, because only a member may. */
export const memberNeeded = createEvent();
