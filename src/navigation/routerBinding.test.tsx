/*
 * Plays through an app start in which moves are asked for before any navigator exists, and checks
 * which of them is made once the root appears.
 */
import { act } from '@testing-library/react-native';
import { Redirect, Stack } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { createStore, useStore } from '../core/state/store';
import { appRouter, appRouterOrThrow, HELD_MOVE_TTL_MS, RouterBinding } from './routerBinding';

/**
 * Lives outside the tests, so each one has to set it back before it renders.
 */
const started = createStore(false);

/** As at a start: the router is there before its first screen, and the first screen only redirects. */
function Root() {
  const isStarted = useStore(started);
  return isStarted ? (
    <>
      <RouterBinding />
      <Stack />
    </>
  ) : null;
}

let app: ReturnType<typeof renderRouter>;
const finishStart = () => act(() => started.set(true));

beforeEach(() => {
  jest.useFakeTimers();
  started.set(false);
  app = renderRouter({
    _layout: Root,
    index: () => <Redirect href="/en" />,
    '[locale]/index': () => <Text>Home</Text>,
    '[locale]/[page]': () => <Text>Page</Text>,
  });
});
afterEach(() => jest.useRealTimers());

test('a move during the start is made from the first screen, the last one alone', () => {
  appRouter.push('/en/first');
  // The throwing router also clears the held move, but the two pushes after it hold new ones.
  expect(() => appRouterOrThrow.replace('/en')).toThrow('before mounting');
  appRouter.push('/en/second');
  appRouter.push('/en/third');
  expect(appRouter.canGoBack()).toBe(false);

  finishStart();
  expect(app.getPathname()).toBe('/en/third');
  // Going back to `/en` shows that the held page was opened on top of the first screen, not in its
  // place.
  act(() => appRouter.back());
  expect(app.getPathname()).toBe('/en');
});

test('a move that waited too long is forgotten', () => {
  appRouter.push('/en/late');
  // The fake clock moves `Date.now()` too. The age limit is a strict comparison, so a move exactly
  // as old as the limit would still be replayed.
  act(() => jest.advanceTimersByTime(HELD_MOVE_TTL_MS + 1));
  finishStart();
  expect(app.getPathname()).toBe('/en');
});
