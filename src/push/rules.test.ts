/*
 * Checks the pure delivery and notification rules with tables of inputs and expected answers: row
 * kinds, navigation, newness, paging, quiet hours and pauses. Each table row is a case of its own
 * and shares no state with the others.
 */
import { isWithinQuietHours, validatePause, validateQuietHours } from './deliveryRules';
import {
  hasMore,
  isNavigable,
  isNotificationNew,
  notificationRowKind,
  resolveNavigation,
} from './notificationRules';

// The source type doesn't sway the availability rows: with null or with support_ticket they stay
// landed. A row with neither type nor source is neutral.
test.each([
  ['catalog.availability.available', null, 'landed'],
  ['catalog.availability.title.available', 'support_ticket', 'landed'],
  ['support.replied', 'support_ticket', 'staffReply'],
  [null, null, 'neutral'],
])('a notification of %s about %s is %s', (type, sourceType, kind) => {
  expect(notificationRowKind({ type, sourceType })).toBe(kind);
});

test('a row leads where it says, unless its subject is gone', () => {
  // The target is blank, so the action URL is used, trimmed from ' /help ' to '/help'.
  const row = { navigationTarget: '  ', actionUrl: ' /help ', unavailable: false };
  expect(resolveNavigation(row)).toBe('/help');
  expect(isNavigable(row)).toBe(true);
  expect(isNavigable({ ...row, unavailable: true })).toBe(false);
});

// A creation time equal to the mark is not new, and a later one is new even when seen. Once seen,
// a row without a creation time counts as old.
test.each([
  ['never seen', null, null, '2026-01-02', true],
  ['seen, and made at the mark', '2026-01-02', '2026-01-02', '2026-01-02', false],
  ['made after the mark', '2026-01-03', '2026-01-03', '2026-01-02', true],
  ['seen, of unknown age', null, '2026-01-03', '2026-01-02', false],
  ['an unreadable mark', '2026-01-01', '2026-01-03', 'soon', true],
])('new or not: %s', (_, createdAt, seenAt, watermark, isNew) => {
  expect(isNotificationNew({ createdAt, seenAt }, watermark)).toBe(isNew);
});

// An empty cursor falls through to the page numbers, which count from 0: page 0 of 2 goes on, page
// 1 of 2 is the last.
test.each([
  [{ nextCursor: 'c' }, true],
  [{ nextCursor: '', page: 0, totalPages: 2 }, true],
  [{ page: 1, totalPages: 2 }, false],
  [{}, false],
])('%j goes on: %s', (data, more) => {
  expect(hasMore(data)).toBe(more);
});

// The end hour is exclusive and the span may cross midnight: 22 to 2 covers 22, 23, 0 and 1. Null
// skips the hour check where the hours are out of range.
test.each([
  [{ enabled: true, start: 22, end: 22 }, ['degenerate'], []],
  [{ enabled: false, start: 22, end: 22 }, [], []],
  [{ enabled: true, start: 24, end: 3.5 }, ['out-of-range', 'out-of-range'], null],
  [{ enabled: true, start: 22, end: 2 }, [], [0, 1, 22, 23]],
  [{ enabled: true, start: 8, end: 10 }, [], [8, 9]],
])('quiet hours %j', (hours, problems, quiet) => {
  expect(validateQuietHours(hours).map(({ code }) => code)).toEqual(problems);
  const day = Array.from({ length: 24 }, (_, hour) => hour);
  if (quiet) expect(day.filter((hour) => isWithinQuietHours(hours, hour))).toEqual(quiet);
});

// With paused null, the pause that already stands counts, so its date is accepted.
test.each([
  [{ paused: null, currentlyPaused: true, pausedUntil: '2026-02-01' }, undefined],
  [{ paused: false, currentlyPaused: true, pausedUntil: '2026-02-01' }, 'unknown'],
  [{ paused: true, currentlyPaused: true, pausedUntil: '2026-01-01' }, 'in-the-past'],
  [{ paused: true, currentlyPaused: true, pausedUntil: 'soon' }, 'in-the-past'],
])('a pause %j', (settings, problem) => {
  // Undefined means no problem. An end equal to now is already in the past.
  expect(validatePause(settings, '2026-01-01')[0]?.code).toBe(problem);
});
