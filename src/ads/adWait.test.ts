/*
 * Drives `startAdWait` through listeners caught by spies on `BackHandler` and `AppState`, to check
 * what ends a wait and which reason it keeps.
 */
import { AppState, BackHandler } from 'react-native';

import { noteRouteMove } from './adGates';
import { startAdWait } from './adWait';

test('back ends a wait, and belongs to it until it is disposed', async () => {
  const listen = jest.spyOn(BackHandler, 'addEventListener');
  const wait = startAdWait();
  const press = listen.mock.calls[0]?.[1];
  expect([press?.(), press?.()]).toEqual([true, true]);
  await wait.whenCancelled;
  expect([wait.cancelled(), wait.reason()]).toEqual([true, 'back']);
});

test('the first reason stays; a move is noticed when the wait ends', () => {
  const wait = startAdWait();
  noteRouteMove();
  // A move calls no listener: the wait compares the route counter only in `cancelled()` and
  // `dispose()`, so `reason()` alone still knows nothing.
  expect(wait.reason()).toBeNull();
  wait.dispose();
  expect(wait.reason()).toBe('move');

  const listen = jest.spyOn(AppState, 'addEventListener');
  const other = startAdWait();
  const [, change] = listen.mock.lastCall ?? [];
  change?.('background');
  noteRouteMove();
  // `cancelled()` notices the move too, but the earlier reason is kept.
  expect([other.cancelled(), other.reason()]).toEqual([true, 'background']);
  other.dispose();
});
