import { getUrlWithReactNavigationConcessions } from 'expo-router/build/fork/getStateFromPath-forks';

import { fields, type Fields } from '../core/narrow';
import { replaceIn } from './replaceIn';
import { LUMORA_TAB_DEEP_LINKS, qualifyTabDeepLink } from './tabDeepLinks';

/**
 * For each address, the router makes a pattern of every route there is, sorts them all and tries one after the other.
 * Each tab has its own copy of the shared pages, so that is hundreds of patterns for each move and at each start. Here
 * it is handed only the routes that the address can lead to. Loaded before the router reads its first address.
 */

const matcher: typeof import('expo-router/build/fork/getStateFromPath') = require('expo-router/build/fork/getStateFromPath');

replaceIn(matcher, (own) => ({
  getStateFromPath: ((path, options, shown) => {
    // A page that each tab has opens in the tab on screen. Where there is none, the router would take any.
    const address = shown?.includes('(tabs)') ? path : qualifyTabDeepLink(path, LUMORA_TAB_DEEP_LINKS);
    const screens = options && routesToward(address, options.screens);
    return own.getStateFromPath<object>(address, screens && { ...options, screens }, shown);
  }) satisfies typeof own.getStateFromPath,
}));

/** The part of the route tree along which the address can be read to its end. */
function routesToward(path: string, routes: Fields): Fields {
  const { nonstandardPathname } = getUrlWithReactNavigationConcessions(path);
  return branches(routes, nonstandardPathname.split('/').filter(Boolean), new Set([0]));
}

/** Keeps what can go on from one of the places in the address that its parents can have read up to. */
function branches(routes: Fields, address: readonly string[], places: ReadonlySet<number>): Fields {
  const kept: Fields = {};
  for (const [name, route] of Object.entries(routes)) {
    const layout = fields(route);
    const reached = readOn(String(layout ? layout.path : route), address, places);
    if (reached.size === 0) continue;

    const below = fields(layout?.screens) ?? {};
    const screens = branches(below, address, reached);
    if (Object.keys(screens).length > 0) kept[name] = { ...layout, screens };
    else if (!reached.has(address.length)) continue;
    // One screen is enough to tell a layout that is itself the address from a page.
    else
      kept[name] = layout
        ? { ...layout, screens: Object.fromEntries(Object.entries(below).slice(0, 1)) }
        : route;
  }
  return kept;
}

/** The places that are reached from `places` with a pattern like `(home)/movie/:ref`. */
function readOn(
  pattern: string,
  address: readonly string[],
  places: ReadonlySet<number>,
): ReadonlySet<number> {
  let reached = places;
  for (const part of pattern.split('/').filter(Boolean)) {
    const next = new Set<number>();
    for (const place of reached) {
      if (part.startsWith('*')) {
        for (let end = place; end <= address.length; end += 1) next.add(end);
        continue;
      }
      // An address may name a group, and mostly doesn't.
      const optional = part.startsWith('(') || part.endsWith('?');
      if (optional) next.add(place);
      if (place < address.length && (part.startsWith(':') || part === address[place])) next.add(place + 1);
    }
    reached = next;
  }
  return reached;
}
