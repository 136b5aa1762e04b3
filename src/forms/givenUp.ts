import { createContext, use } from 'react';

import { createEvent, useOnEvent } from '../core/state/event';

/** Told inside a sheet that somebody closes by hand, before it goes. A link that closes it says nothing. */
export const GivenUpContext = createContext(createEvent());

/** For what is written in a sheet: whoever closes it by hand doesn't want it any more. */
export function useOnGivenUp(giveUp: () => void): void {
  useOnEvent(use(GivenUpContext), giveUp);
}
