/*
 * Checks that a change of language rewrites the locale throughout a navigation state. The table
 * and the identity test call `relocaleNavigationState` directly on plain objects. The last test
 * goes through `useRelocaleRoutes` in a mounted router, and asks for the language before a
 * navigator exists.
 */
import { act } from '@testing-library/react-native';
import { Stack } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { createElement } from 'react';

import { createStore, useStore } from '../core/state/store';
import type { LocaleCode } from '../i18n/locales';
import { relocaleNavigationState, useRelocaleRoutes } from './relocale';

/**
 * `movie` is the language of the open movie page alone; `other` is that of all around it: the
 * outer route, both levels of its nested params and the preloaded page. So `stack('xx', 'de')` is
 * a tree that moved except for its movie.
 */
const stack = (movie: string, other = 'en') => ({
  index: 0,
  routes: [
    {
      key: 'locale',
      name: '[locale]',
      params: { locale: other, screen: '(tabs)', params: { locale: other, screen: '(home)' } },
      state: {
        routes: [{ key: 'movie', name: 'movie/[ref]', params: { locale: movie, ref: 'mv_1' } }],
        preloadedRoutes: [{ key: 'later', name: 'person/[ref]', params: { locale: other } }],
      },
    },
  ],
});

test.each([
  ['every open screen moves, however deep', stack('en'), stack('de', 'de')],
  ['another spelling counts as another language', stack('de-AT', 'de'), stack('de', 'de')],
  ['a language that nobody knows stays', stack('xx'), stack('xx', 'de')],
])('%s', (_, before, after) => {
  expect(relocaleNavigationState(before, 'de')).toEqual(after);
});

test('where nothing changes, the state is the very same', () => {
  const state = stack('de', 'de');
  expect(relocaleNavigationState(state, 'de')).toBe(state);
});

test('a language that is decided before the first screen is drawn waits for it, and its page stays', () => {
  const started = createStore(false);
  let relocale: (locale: LocaleCode) => void = () => {};
  const app = renderRouter(
    {
      _layout: function Root() {
        relocale = useRelocaleRoutes();
        return useStore(started) ? createElement(Stack) : null;
      },
      '[locale]/index': () => null,
      '[locale]/settings': () => null,
    },
    { initialUrl: '/en/settings' },
  );
  // The layout draws no Stack yet, so the move can only be remembered. The next step mounts one,
  // and the path has to go from /en/settings to /de/settings, not to the index page.
  act(() => relocale('de'));
  act(() => started.set(true));
  expect(app.getPathname()).toBe('/de/settings');
});
