/** A phone has every screen on board: an area's modules run at their first use, and nobody waits. */
const AREAS = {
  // The `require` stands inside the function, so a module runs at the first call and later calls
  // get the same cached exports. The `typeof import` is a type alone and loads nothing.
  titles: (): typeof import('./titles') => require('./titles'),
  explore: (): typeof import('./explore') => require('./explore'),
  get: (): typeof import('./get') => require('./get'),
  library: (): typeof import('./library') => require('./library'),
  collections: (): typeof import('./collections') => require('./collections'),
  community: (): typeof import('./community') => require('./community'),
  notifications: (): typeof import('./notifications') => require('./notifications'),
  account: (): typeof import('./account') => require('./account'),
  settings: (): typeof import('./settings') => require('./settings'),
  help: (): typeof import('./help') => require('./help'),
};

export type Area = keyof typeof AREAS;
export type Screens = { [A in Area]: ReturnType<(typeof AREAS)[A]> };

/**
 * Not null here: the return type is shared with the web variant, where an area may not have
 * arrived yet.
 */
export function screensHere<A extends Area>(area: A): Screens[A] | null {
  return AREAS[area]() as Screens[A];
}

/**
 * Async to match the web variant; the screens are already on board.
 */
export async function fetchScreens<A extends Area>(area: A): Promise<Screens[A]> {
  return AREAS[area]() as Screens[A];
}
