import { activityRowSentence, formatWatchedDuration, groupActivityByDay } from './activityHistory';
import { notificationItemKey, notificationListItems } from './notificationList';

const NOW = new Date(2026, 4, 10, 12);
const row = (id: string, createdAt: Date | null) => ({
  id,
  channel: 'SYSTEM',
  read: true,
  unavailable: false,
  createdAt: createdAt && createdAt.toISOString(),
});

test('headings only go back in time, and a row without a date joins the one above', () => {
  const rows = [
    row('undated first', null),
    row('yesterday', new Date(2026, 4, 9, 23)),
    row('out of order', new Date(2026, 4, 10, 1)),
    row('undated', null),
    row('long ago', new Date(2025, 1, 1)),
  ];
  expect(notificationListItems(rows, NOW.getTime()).map(notificationItemKey)).toEqual([
    'section-yesterday',
    'undated first',
    'yesterday',
    'out of order',
    'undated',
    'section-earlier',
    'long ago',
  ]);
});

const textOf = (key: string, params: object = {}) =>
  [key.replace('library.history.', ''), ...Object.values(params)].join(' ');

test.each([
  [-5, 'duration.seconds 1'],
  [59.4, 'duration.seconds 59'],
  [59.5, 'duration.minutes 1'],
  [3599, 'duration.hours 1 0'],
])('%s seconds read as %s', (seconds, text) => {
  expect(formatWatchedDuration(seconds, textOf, String)).toBe(text);
});

const visit = { kind: 'VIEW', query: null, subject: null, watchedSeconds: null, page: null, occurredAt: '' };
const episode = {
  kind: 'episode',
  ref: 'e',
  title: 'Pilot',
  seriesTitle: 'S',
  seasonNumber: 1,
  episodeNumber: 2,
};

test.each([
  [{ ...visit, page: 'constructor' }, 'row.unavailable'],
  [{ ...visit, page: 'home' }, 'row.visited nav.home'],
  [{ ...visit, subject: episode }, 'row.viewedEpisode S 1 2 Pilot'],
  [{ ...visit, subject: { ...episode, seriesTitle: '' } }, 'row.viewedTitle Pilot'],
  [
    { ...visit, kind: 'WATCH', subject: episode, watchedSeconds: 60 },
    'row.watchedEpisode S 1 2 duration.minutes 1',
  ],
])('a history entry %j', (entry, sentence) => {
  expect(activityRowSentence(entry, textOf, String)).toBe(sentence);
});

test('the same day met again is another group', () => {
  const at = (day: number) => ({ occurredAt: new Date(2026, 4, day).toISOString() });
  const words = { today: 'today', yesterday: 'yesterday', formatDate: () => 'date' };
  const days = groupActivityByDay([at(10), at(9), at(9), at(1), at(10), { occurredAt: '?' }], words, NOW);
  expect(days.map(({ heading, entries }) => `${heading} ${entries.length}`)).toEqual([
    'today 1',
    'yesterday 2',
    'date 1',
    'today 1',
    'date 1',
  ]);
});
