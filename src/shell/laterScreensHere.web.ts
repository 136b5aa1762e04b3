/*
 * Keeps the later screens of the browser once they are fetched: null before, at hand without
 * waiting afterwards.
 */
import type { LaterScreens } from './laterScreensHere';

export type { LaterScreens } from './laterScreensHere';

let here: LaterScreens | null = null;

export function laterScreensHere(): LaterScreens | null {
  return here;
}

export async function fetchLaterScreens(): Promise<LaterScreens> {
  // A failed import leaves `here` null, so the next call tries again. Calls that overlap may both
  // import, but they get the same module.
  return (here ??= await import('./laterScreens'));
}
