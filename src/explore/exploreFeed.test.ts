/*
 * Drives the explore feed against a controllable backend and checks what its store holds and which
 * requests went out. A test opens a feed, acts, waits until the store is quiet and then compares.
 * Request counts add up within a test, since the mocks are cleared only before each one. `control`
 * and `trouble` shape answers to come, so they must precede the action they are meant for.
 */
import { control, trouble } from '../../tools/jest/control';
import { isReplacing } from '../core/state/pages';
import { createExploreFeed, exploreFirstPages, shownResults, type ExploreFeed } from './exploreFeed';

const path = '/catalog/explore';

const events = {
  onRateLimited: jest.fn(),
  onAnswer: jest.fn(),
  onRefreshFailed: jest.fn(),
  onSelect: jest.fn(),
};
const ALL = { facets: {}, sort: null };
const open = (selection: Partial<Parameters<typeof createExploreFeed>[0]> = {}) => {
  const feed = createExploreFeed({ locale: 'en', ...ALL, ...selection }, events);
  feed.open();
  return feed;
};

/** All that is under way has ended. */
async function settled(feed: ExploreFeed) {
  // Waits for a run of rounds of 5 ms in which the store keeps the same state object; any change
  // starts the run again. An answer that takes longer than the run is not waited for.
  for (let quiet = 0; quiet < 5; quiet += 1) {
    const before = feed.store.get();
    await new Promise((resolve) => setTimeout(resolve, 5));
    if (before !== feed.store.get()) quiet = 0;
  }
  return feed.store.get();
}

const asked = () => jest.mocked(fetch).mock.calls.map(([url]) => new URL(String(url)).searchParams);
const cards = (feed: ExploreFeed) => shownResults(feed.store.get()).map(({ id }) => id);

beforeEach(() => {
  // The cache is shared by all feeds, so a page left by one test would be painted at once in the
  // next.
  exploreFirstPages.clear();
  jest.clearAllMocks();
});

test('a value that the catalogue dropped is taken back once, though the address keeps it', async () => {
  const route = { facets: { genre: ['comedy', 'gone'] }, sort: null };
  const feed = open(route);
  expect(await settled(feed)).toMatchObject({
    facets: { genre: ['comedy'] },
    held: { droppedValuesNotice: expect.any(String) },
  });
  // Both calls carry the selection the feed started from, the second as a new object. They are
  // compared by content with the last route, so 'gone' does not return and no second request goes
  // out.
  feed.followRoute(route);
  feed.followRoute({ ...route });
  await settled(feed);
  expect(asked()).toHaveLength(1);

  // Who comes again with the rest finds it at once, and without the notice.
  expect(open({ facets: { genre: ['comedy'] } }).store.get()).toMatchObject({
    phase: 'ready',
    held: { droppedValuesNotice: null },
  });
});

test('the address is followed when it changes, and not when it only repeats the screen’s own choice', async () => {
  const feed = open();
  await settled(feed);
  feed.applyFacets({ genre: ['drama'] });
  expect(events.onSelect).toHaveBeenCalledWith({ facets: { genre: ['drama'] }, sort: null });
  // The feed already has this selection, so the two requests are those of `open` and
  // `applyFacets`.
  feed.followRoute({ facets: { genre: ['drama'] }, sort: null });
  await settled(feed);
  expect(asked()).toHaveLength(2);

  feed.followRoute({ facets: { type: ['SERIES'] }, sort: 'rating' });
  expect(await settled(feed)).toMatchObject({ facets: { type: ['SERIES'] }, sort: 'rating', isNamed: true });
  feed.followRoute(ALL);
  expect(await settled(feed)).toMatchObject({ facets: {}, isNamed: false });
});

test('the list grows window by window, skips empty ones and holds each title once', async () => {
  await control('/catalogue', { extraTitles: 200 });
  const feed = open();
  // The reader is at the end before the first window is confirmed.
  feed.loadMore();
  await settled(feed);
  // The second call comes while the first is reading and adds no request, so 24 is asked for once
  // and 48 not yet.
  feed.loadMore();
  feed.loadMore();
  await settled(feed);
  expect(asked().map((query) => query.get('offset'))).toEqual(['0', '24']);

  await control('/catalogue', { emptyWindows: 2 });
  // One call reads past the empty windows at 48 and 72 and gets cards at 96, which makes three
  // windows of 24, or 72 cards.
  feed.loadMore();
  await settled(feed);
  expect(asked().map((query) => query.get('offset'))).toEqual(['0', '24', '48', '72', '96']);
  expect(new Set(cards(feed)).size).toBe(72);

  await control('/catalogue', { emptyWindows: 9 });
  // With more empty windows than the feed will read in one go, it gives up after three requests,
  // from 5 to 8, without an error.
  feed.loadMore();
  expect(await settled(feed)).toMatchObject({ phase: 'ready', reading: null });
  expect(asked()).toHaveLength(8);

  await control('/catalogue', { emptyWindows: 0 });
  await trouble({ kind: 'limited', path, times: 1, retryAfter: 7 });
  feed.loadMore();
  expect((await settled(feed)).moreError).toBe('Too many requests');
  expect(events.onRateLimited).toHaveBeenCalledWith(7);
  // After a failure, only one of these two calls sends a request: 8 before, the limited one and
  // this one make 10.
  feed.loadMore();
  feed.retryMore();
  await settled(feed);
  expect(asked()).toHaveLength(10);
  expect(cards(feed)).toHaveLength(96);
});

test('who comes again sees the same cards, which an unchanged answer leaves alone', async () => {
  await settled(open());
  const feed = open();
  const atOnce = shownResults(feed.store.get());
  expect(atOnce).toHaveLength(24);
  await settled(feed);
  expect(asked()).toHaveLength(2);
  // `toBe` demands the very same card objects; equal copies would not pass.
  shownResults(feed.store.get()).forEach((card, place) => expect(card).toBe(atOnce[place]));
});

test('closing the drawer keeps the old results in sight until the new ones, or the failure, are there', async () => {
  const feed = open();
  await settled(feed);
  const before = cards(feed);

  // An untouched draft equals the applied filters, so closing asks for nothing.
  feed.openDrawer();
  feed.closeDrawer();
  expect(asked()).toHaveLength(1);

  feed.openDrawer();
  feed.changeDraft({ genre: ['western'] });
  feed.closeDrawer();
  // Read before any answer can arrive, while the old cards still stand in for the new selection.
  expect([isReplacing(feed.store.get()), cards(feed)]).toEqual([true, before]);
  expect((await settled(feed)).reading).toBeNull();
  expect(cards(feed)).not.toEqual(before);

  feed.openDrawer();
  feed.changeDraft({ genre: ['horror'] });
  feed.discardDraft();
  expect(feed.store.get().facets).toEqual({ genre: ['western'] });

  await trouble({ kind: 'broken', path, times: 1 });
  feed.openDrawer();
  feed.changeDraft({ genre: ['comedy'] });
  feed.closeDrawer();
  // The old cards belong to other filters, so a failure here replaces them with the error, unlike
  // a failed pull.
  expect(await settled(feed)).toMatchObject({ phase: 'error', reading: null });
  feed.retry();
  expect(await settled(feed)).toMatchObject({ phase: 'ready', error: null });
});

test('a pull that fails leaves the page and says so; a slow answer never replaces a newer one', async () => {
  const feed = open();
  await settled(feed);
  const before = cards(feed);
  await trouble({ kind: 'broken', path, times: 1 });
  feed.pull();
  expect((await settled(feed)).reading).toBeNull();
  expect(cards(feed)).toEqual(before);
  expect(events.onRefreshFailed).toHaveBeenCalledWith('Something broke');

  await trouble({ kind: 'slow', path, times: 1, delayMs: 60 });
  feed.chooseSort('alphabetical');
  feed.chooseSort('rating');
  await settled(feed);
  const rated = cards(feed);
  // `settled` may return before the answer delayed by 60 ms, so this waits until it would have
  // arrived and shows that it changes nothing.
  await new Promise((resolve) => setTimeout(resolve, 80));
  expect(cards(feed)).toEqual(rated);
  expect(feed.store.get().held?.sort).toBe('rating');
});
