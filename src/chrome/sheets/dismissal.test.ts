import { isAuthReturnUrl, sheetDragOutcome } from './dismissal';
import { sheetSideOverlap, sheetSidePadding } from './sideInsets';
import { nearestStop } from './snapPoints';

test.each([
  [0, 5, 300, 'restore'],
  [-40, 0, 100, 'restore'],
  [24, 0.9, 1000, 'dismiss'],
  [23, 3, 1000, 'restore'],
  [120, 0, 300, 'dismiss'],
  [119, 0.2, 300, 'restore'],
  [500, 0, 0, 'restore'],
  [30, 1, 0, 'dismiss'],
  [NaN, 1, 300, 'restore'],
])('a drag of %d at %d px/ms on a sheet of %d: %s', (dy, vy, height, outcome) =>
  expect(sheetDragOutcome({ dy, vy, height })).toBe(outcome),
);

test.each([
  ['https://example.org/en/auth/magic-link', true],
  ['https://example.org/auth/magic-link/', true],
  ['lumora://auth/magic-link?token=1', true],
  ['/pt-BR/auth/magic-link', true],
  ['https://example.org/--/en/auth/magic-link', true],
  ['https://example.org/auth/callback?code=1', true],
  ['/en/auth/magic-links', false],
  ['/en/fr/auth/magic-link', false],
  ['/english/auth/magic-link', false],
  ['/en/sign-in?token=1234567890abcdef', false],
  ['', false],
])('%s ends a sign-in: %p', (url, expected) => expect(isAuthReturnUrl(url)).toBe(expected));

test('a centred sheet keeps clear only of the insets that it reaches into', () => {
  expect(sheetSideOverlap(1000, 0, 300)).toEqual({ left: 0, right: 40 });
  expect(sheetSidePadding({ start: 10, end: 0 }, [{ padding: 8 }, { padding: 12 }])).toEqual({
    paddingStart: 22,
    paddingEnd: 12,
  });
  expect(sheetSidePadding({ start: 0, end: 0 }, { padding: 12 })).toBeNull();
});

test.each([
  ['40%', 1],
  ['37.5%', 0],
  [300, 2],
  ['300', 0],
])('of stops at 25, 50 and 90 percent, %s is nearest to number %d', (position, stop) =>
  expect(nearestStop(['25%', '50%', '90%'], position)).toBe(stop),
);
