/*
 * Tests the history recorder from outside, by what reaches a mocked fetch. Events are queued
 * according to the viewer, who may be unset, loading, none or a member, and leave in batches on a
 * timer, when a batch is full or when the app goes to the background. The pause latch, the event
 * builders and the page names are checked alongside. Recorder and latch are shared module state,
 * so each test has to leave them reset.
 */
import { AppState } from 'react-native';

import { collectionViewEvent, personViewEvent, searchEvent, titleViewEvent } from './events';
import { activityPageFor } from './pages';
import { clearHistoryPauseLatch, isHistoryPaused, latchHistoryPaused } from './pauseLatch';
import {
  ACTIVITY_FLUSH_INTERVAL_MS,
  enqueueActivity,
  flushActivity,
  resetActivityRecorder,
  setActivityViewer,
} from './recorder';

const search = (query: string) => ({ kind: 'SEARCH', query }) as const;
/**
 * True only if every search was accepted. Each query is its own index, so a batch shows which
 * events survived.
 */
const searchMany = (count: number) =>
  Array.from({ length: count }, (_, at) => enqueueActivity(search(String(at)))).every(Boolean);

/** The searches of each batch that was sent. */
const sent = () =>
  jest
    .mocked(fetch)
    .mock.calls.map(([, init]) => JSON.parse(String(init?.body)).events as { query: string }[])
    .map((events) => events.map(({ query }) => query));
/**
 * Lets waiting promises finish without moving the clock on to the next flush.
 */
const settle = () => jest.advanceTimersByTimeAsync(0);

beforeEach(() => {
  jest.useFakeTimers();
  jest.mocked(fetch).mockImplementation(async () => new Response(null, { status: 204 }));
});
// The resets come first, while the fake clock that the recorder ran on is still in place.
afterEach(() => {
  resetActivityRecorder();
  clearHistoryPauseLatch();
  jest.useRealTimers();
});

test('nothing is kept until somebody says who looks, and nothing of guests', async () => {
  expect(enqueueActivity(search('noir'))).toBe(false);
  setActivityViewer('loading');
  expect(searchMany(7)).toBe(true);
  // Drops the seven that waited, so the member who comes next doesn't inherit them.
  setActivityViewer('none');
  setActivityViewer({ member: 'one' });
  await jest.advanceTimersByTimeAsync(2 * ACTIVITY_FLUSH_INTERVAL_MS);
  expect(sent()).toEqual([]);
});

test('what waited for the member goes out in batches, and a lost one stops no other', async () => {
  jest
    .mocked(fetch)
    .mockResolvedValueOnce(new Response(null, { status: 204 }))
    .mockRejectedValueOnce(new Error('gone'));
  setActivityViewer('loading');
  searchMany(145);
  setActivityViewer({ member: 'one' });
  await jest.advanceTimersByTimeAsync(ACTIVITY_FLUSH_INTERVAL_MS);
  // Of 145 waiting searches the newest 100 remain, 45 to 144, which makes five batches of 20. The
  // second request fails, yet the three after it still go out.
  expect(sent().map((batch) => [batch.length, batch[0]])).toEqual(
    [45, 65, 85, 105, 125].map((at) => [20, `${at}`]),
  );
});

test('a full batch goes at once, and the rest when the app is left', async () => {
  // Set before the viewer, so that a listener added from then on is caught.
  const listen = jest.spyOn(AppState, 'addEventListener');
  setActivityViewer({ member: 'one' });
  searchMany(21);
  await settle();
  expect(sent().map(({ length }) => length)).toEqual([20]);
  // Calls the listener added last, as the system would on leaving the app; the 21st search goes
  // out without waiting for the timer.
  listen.mock.calls.at(-1)?.[1]('background');
  await settle();
  expect(sent().map(({ length }) => length)).toEqual([20, 1]);
});

test('a pause holds for its member only', async () => {
  latchHistoryPaused('one');
  // Neither a pause for nobody nor the lifting of another member's pause may touch the one held
  // for 'one'.
  latchHistoryPaused(null);
  clearHistoryPauseLatch('two');
  expect(['one', 'two', null].map(isHistoryPaused)).toEqual([true, false, false]);
  setActivityViewer({ member: 'one' });
  expect(enqueueActivity(search('noir'))).toBe(false);
  // Null lifts the pause whoever it belongs to.
  clearHistoryPauseLatch(null);
  expect(enqueueActivity(search('noir'))).toBe(true);
  await flushActivity();
});

test('events name what was seen, without what is blank', () => {
  // The blank series name and season 0 are left out and the ref is trimmed, while episode 2 stays.
  const special = {
    kind: 'episode',
    ref: ' ep_1 ',
    title: 'Pilot',
    seriesTitle: ' ',
    seasonNumber: 0,
    episodeNumber: 2,
  };
  expect(titleViewEvent(special)).toEqual({
    kind: 'PAGE_VIEW',
    page: 'title',
    subject: { kind: 'episode', ref: 'ep_1', title: 'Pilot', episodeNumber: 2 },
  });
  // An unknown kind, a blank name, an empty ref and a blank query each give no event at all.
  expect([
    titleViewEvent({ ...special, kind: 'clip' }),
    personViewEvent('pn_1', ' '),
    collectionViewEvent('', 'Noir'),
    searchEvent('  '),
  ]).toEqual([null, null, null, null]);
});

// A query string doesn't count towards the page, and a path without a page of its own gives null.
test.each([
  ['/', 'home'],
  ['?from=mail', 'home'],
  ['/collections', 'collections'],
  ['/collections/one', 'collection'],
  ['/community/p/one?reply=two', 'thread'],
  ['/library/history', null],
  ['/libraryish', null],
])('%s is %s in the history', (path, page) => expect(activityPageFor(path)).toBe(page));
