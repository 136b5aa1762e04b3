import type { GestureResponderEvent, PanResponderGestureState } from 'react-native';

import { swipeRevealHandlers, swipeRevealOffset, swipeRevealOutcome } from './swipeRules';

test.each([
  ['a slow release opens from half way', { dx: -48, vx: 0, wasOpen: false }, 'open'],
  ['but not before', { dx: -40, vx: 0, wasOpen: false }, 'close'],
  ['a fling decides alone', { dx: -20, vx: -0.7, wasOpen: false }, 'open'],
  ['also the other way', { dx: 10, vx: 0.6, wasOpen: true }, 'close'],
  ['an open row stays open after a small push', { dx: 40, vx: 0, wasOpen: true }, 'open'],
])('%s, and the same mirrored', (_, { dx, vx, wasOpen }, outcome) => {
  expect(swipeRevealOutcome({ rtl: false, dx, vx, wasOpen })).toBe(outcome);
  expect(swipeRevealOutcome({ rtl: true, dx: -dx, vx: -vx, wasOpen })).toBe(outcome);
});

test('a row never goes further than its action is wide, nor past its place', () => {
  const offsets = [-300, -60, 20].map((dx) => swipeRevealOffset({ rtl: false, dx, wasOpen: false }));
  expect(offsets).toEqual([-96, -60, 0]);
  expect(swipeRevealOffset({ rtl: true, dx: 300, wasOpen: false })).toBe(96);
});

test.each([
  ['across', { dx: -30, dy: 10 }, true],
  ['barely', { dx: -12, dy: 0 }, false],
  ['slanting, which scrolls the list', { dx: -30, dy: 20 }, false],
])('a finger that moves %s', (_, move, claims) => {
  const no = () => false;
  const handlers = swipeRevealHandlers({ enabled: () => true, rtl: no, isOpen: no, onMove: no, onEnd: no });
  const claimed = handlers.onMoveShouldSetPanResponder?.(
    {} as GestureResponderEvent,
    move as PanResponderGestureState,
  );
  expect(claimed).toBe(claims);
});
