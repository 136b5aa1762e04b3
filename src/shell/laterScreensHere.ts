export type LaterScreens = typeof import('./laterScreens');

/** A phone has every screen on board: their modules run at the first use, and nobody waits. */
export function laterScreensHere(): LaterScreens | null {
  const screens: LaterScreens = require('./laterScreens');
  return screens;
}

export async function fetchLaterScreens(): Promise<LaterScreens> {
  const screens: LaterScreens = require('./laterScreens');
  return screens;
}
