/*
 * Checks that the path matcher working on a trimmed route tree gives the same states as the
 * router's own matcher working on the whole tree. The addresses are built from the real route
 * configuration, with a few odd ones added.
 */
import { getMockConfig } from 'expo-router/testing-library';

import { fields, type Fields } from '../core/narrow';
import { LUMORA_TAB_DEEP_LINKS, qualifyTabDeepLink } from './tabDeepLinks';

type Match = typeof import('expo-router/build/fork/getStateFromPath').getStateFromPath;

/**
 * Has to be read before the next line runs, because that puts the replacement into this same
 * module object.
 */
const wholeTree: Match = require('expo-router/build/fork/getStateFromPath').getStateFromPath;
require('./routeMatching');
// As the router itself finds it.
const fewRoutes: Match = require('expo-router/build/link/linking').getStateFromPath;

const routes = getMockConfig('./src/routes');

/** An address for each route, with the names of its groups. */
function addresses(screens: Fields, above = ''): string[] {
  return Object.values(screens).flatMap((route) => {
    const layout = fields(route);
    const path = `${above}/${layout ? layout.path : route}`;
    return [path, ...addresses(fields(layout?.screens) ?? {}, path)];
  });
}

test('an address leads to the same screen as among all routes', () => {
  // The locale is filled in first, or the general pattern would turn it into `a%20b` as well.
  const named = addresses(routes.screens).map((path) =>
    path
      .replace(/\/+/g, '/')
      .replace(/:locale/g, 'en')
      .replace(/[:*][\w-]+/g, 'a%20b'),
  );
  const plain = named.map((path) => path.replace(/\/\([\w,]+\)/g, '') || '/');
  const paths = new Set([
    ...plain,
    ...named.filter((path) => path.includes('(search)')),
    '/en/movie/tt1?title=A%20b#cast',
    '/en/nowhere/at/all',
    'lumora://en/movie/tt1',
  ]);
  // Guards against an empty configuration, with which the loop below would prove next to nothing.
  expect(paths.size).toBeGreaterThan(100);

  expect(fewRoutes).not.toBe(wholeTree);
  for (const path of paths) {
    for (const shown of [[], ['[locale]', '(tabs)', '(explore)']]) {
      // With no tabs shown, the replacement adds the tab itself, so the whole-tree matcher needs
      // the address with its tab already in it.
      const address = shown.length > 0 ? path : qualifyTabDeepLink(path, LUMORA_TAB_DEEP_LINKS);
      const expected = wholeTree(address, routes, shown);
      expect([path, shown, fewRoutes(path, routes, shown)]).toEqual([path, shown, expected]);
    }
  }
});

test('from a page outside the tabs, settings open in the home tab', () => {
  const state = JSON.stringify(fewRoutes('/en/settings', routes, ['[locale]', 'auth']));
  expect(state).toContain('(home)');
});
