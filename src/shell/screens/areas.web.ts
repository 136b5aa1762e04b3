import type { Area, Screens } from './areas';

export type { Area, Screens } from './areas';

/** Each area is a script of its own, which comes when one of its screens is first opened. */
const AREAS: { [A in Area]: () => Promise<Screens[A]> } = {
  titles: () => import('./titles'),
  explore: () => import('./explore'),
  get: () => import('./get'),
  library: () => import('./library'),
  collections: () => import('./collections'),
  community: () => import('./community'),
  notifications: () => import('./notifications'),
  account: () => import('./account'),
  settings: () => import('./settings'),
  help: () => import('./help'),
};

const here: Partial<Screens> = {};

export function screensHere<A extends Area>(area: A): Screens[A] | null {
  return here[area] ?? null;
}

export async function fetchScreens<A extends Area>(area: A): Promise<Screens[A]> {
  const screens: Screens[A] = await AREAS[area]();
  here[area] = screens;
  return screens;
}
