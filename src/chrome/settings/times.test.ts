import { formatDate, relativeTime } from './times';

const NOW = new Date(2026, 4, 20, 12, 0).getTime();
const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
const before = (ms: number) => new Date(NOW - ms).toISOString();

test.each([
  ['half a minute ago', before(30_000), 'just now'],
  ['a second short of an hour', before(60 * MINUTE - 1000), '59 minutes ago'],
  ['a second short of a day', before(DAY - 1000), '23 hours ago'],
  ['a second short of a week', before(7 * DAY - 1000), '6 days ago'],
  ['a week ago: its date', before(7 * DAY), 'May 13, 2026'],
  ['later today: its hour', before(-120 * MINUTE), '2:00 PM'],
  ['in a few days: its weekday', before(-2 * DAY), 'Fri 12:00 PM'],
  ['what is no date', 'soon', 'soon'],
  ['nothing', undefined, ''],
])('%s', (_, iso, expected) => {
  expect(relativeTime('en', iso, NOW).replaceAll(/\s/g, ' ')).toBe(expected);
});

test('a date that the phone has no words for is the bare day', () => {
  jest.spyOn(Intl, 'DateTimeFormat').mockImplementation(() => {
    throw new RangeError('unknown language');
  });
  expect(formatDate('th', '2026-05-20T08:00:00Z')).toBe('2026-05-20');
});
