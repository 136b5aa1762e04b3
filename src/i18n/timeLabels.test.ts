/*
 * Checks the label and the title of a post's time against a fixed noon. The calendar cases are
 * built from local date fields, so their day borders don't hang on the machine's time zone.
 */
import { communityTime } from './communityTime';
import { communityTime as timeLabel, communityTimeTitle } from './timeLabels';

const noon = new Date(2026, 4, 20, 12, 0).getTime();
const before = (ms: number) => new Date(noon - ms).toISOString();
/**
 * Months count from 0, so 4 is May.
 */
const at = (...when: [number, number, number, number, number]) => new Date(...when).toISOString();

test.each([
  ['just now', before(59_999), 'just now'],
  ['a minute', before(60_000), '1 minute ago'],
  ['59 minutes', before(3_599_999), '59 minutes ago'],
  ['an hour', before(3_600_000), '1 hour ago'],
  ['a clock that runs ahead', before(-600_000), 'just now'],
  ['yesterday', at(2026, 4, 19, 23, 50), 'Yesterday, 11:50 PM'],
  ['six days back', at(2026, 4, 14, 9, 5), 'Thursday, 9:05 AM'],
  ['a week back', at(2026, 4, 13, 9, 5), 'May 13, 9:05 AM'],
  ['another year', at(2025, 11, 31, 9, 5), 'Dec 31, 2025, 9:05 AM'],
  ['no time', 'soon', ''],
])('%s', (_, iso, label) => {
  // The platform may put a special narrow space before AM or PM; this makes it a plain one.
  expect(communityTime(iso, 'en', noon).replace(/\s/g, ' ')).toBe(label);
});

// Only 20 minutes have passed, but a midnight lies between, and calendar days are looked at before
// the age.
test('shortly after midnight, a post from before it is yesterday’s', () => {
  const afterMidnight = new Date(2026, 4, 20, 0, 10).getTime();
  expect(communityTime(at(2026, 4, 19, 23, 50), 'en', afterMidnight)).toMatch(/^Yesterday, 11:50/);
});

// The two failures are caught apart: a throwing phrase costs only the phrase, a refused language
// the whole label.
test('a phrase that fails leaves the clock, and a language that the platform refuses the bare date', () => {
  const broken = () => {
    throw new Error('no words');
  };
  expect(timeLabel(before(60_000), 'en', noon, { minutesAgo: broken })).toMatch(/^11:59/);
  expect(timeLabel('2026-03-01T12:00:00Z', 'not a language' as 'en', noon, null)).toBe('2026-03-01');
  expect(communityTimeTitle('2026-03-01T12:00:00Z', 'not a language' as 'en')).toBe(
    '2026-03-01T12:00:00.000Z',
  );
});
