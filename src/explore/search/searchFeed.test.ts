/*
 * Runs the search feed, its merging of pages and the rows it yields against a mocked fetch and a
 * fake clock. A test opens a feed, types or searches, and lets time pass so that debounce, request
 * and answer can take place; then it reads the store, the listed names or the parameters that were
 * sent. Slow, failing or reduced answers are arranged beforehand, and that has to be awaited
 * before the search they are meant for.
 */
import { control, trouble } from '../../../tools/jest/control';
import { isReplacing } from '../../core/state/pages';
import type { CatalogSearchPage } from '../../titles/discovery/discoveryTypes';
import {
  createSearchFeed,
  DEGRADED_RETRY_MS,
  grown,
  SEARCH_DEBOUNCE_MS,
  shownSearch,
  type SearchFeed,
} from './searchFeed';
import { searchRows } from './searchRows';

const path = '/catalog/search';

const events = { onRateLimited: jest.fn(), onRateLimitOver: jest.fn() };
const open = (query = '') => {
  const feed = createSearchFeed({ locale: 'en', query }, events);
  feed.open();
  return feed;
};

const pass = (ms = 50) => jest.advanceTimersByTimeAsync(ms);
const type = async (feed: SearchFeed, text: string) => {
  feed.type(text);
  await pass(SEARCH_DEBOUNCE_MS);
};
const asked = () => jest.mocked(fetch).mock.calls.map(([url]) => new URL(String(url)).searchParams);
/**
 * Rows other than titles and people stand as their kind, such as 'corrected'. The list is empty
 * while the phase is anything but 'ready'.
 */
const names = ({ store }: SearchFeed) => {
  const shown = shownSearch(store.get());
  return shown
    ? searchRows(shown, store.get().chip).map((row) =>
        row.kind === 'title' ? row.hit.title : row.kind === 'person' ? row.hit.name : row.kind,
      )
    : [];
};

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
});
afterEach(() => jest.useRealTimers());

test('two letters are enough; one brings the suggestions back', async () => {
  const feed = open();
  await type(feed, 'n');
  expect(asked()).toHaveLength(0);
  await type(feed, 'no');
  await pass();
  expect(names(feed)[0]).toBe('Nosferatu');
  expect(asked()[0]?.get('keystroke')).toBe('true');
  // One letter counts as an empty query. That differs from the 'no' being shown, so the debounce
  // ends in a commit that stops the pages and drops the results.
  await type(feed, 'n');
  expect(feed.store.get()).toMatchObject({ query: '', held: null, phase: 'ready' });
});

test('letters that find nothing become a full search, and nothing of the empty answer shows', async () => {
  const feed = open();
  const seen: string[][] = [];
  feed.store.subscribe(() => seen.push(names(feed)));
  await type(feed, 'nosferatoo');
  await pass();
  expect(names(feed)).toEqual(['corrected', 'Nosferatu']);
  // The second request has no keystroke mark because the feed clears the flag before it searches
  // in full.
  expect(asked().map((query) => query.get('keystroke'))).toEqual(['true', null]);

  feed.searchExactly('nosferatoo');
  await pass();
  expect(asked().at(-1)?.get('autocorrect')).toBe('false');
  expect(names(feed)).not.toContain('corrected');
});

test('whoever types faster than the network never sees the answer to older words', async () => {
  const feed = open();
  await trouble({ kind: 'slow', path, times: 1, delayMs: 3000 });
  await type(feed, 'metro');
  await type(feed, 'char');
  await pass();
  const found = names(feed);
  expect(found).toContain('Charade');
  // This runs past the 3000 ms delay of the answer to 'metro', which would replace the list here
  // if it were still let in.
  await pass(4000);
  expect(names(feed)).toEqual(found);
});

test('a failure over dimmed results takes them away, so the next search starts with its ghosts', async () => {
  const feed = open('nosferatu');
  await pass();
  await trouble({ kind: 'limited', path, times: 1, retryAfter: 9 });
  feed.search('metropolis');
  // Results are in sight, so the phase stays 'ready' while the new words are read. A failure of
  // that first reading ends in 'error', which leaves nothing to keep warm for the next search.
  expect(feed.store.get()).toMatchObject({ reading: 'first', phase: 'ready' });
  await pass();
  expect(feed.store.get()).toMatchObject({ phase: 'error', error: 'Too many requests' });
  expect(events.onRateLimited).toHaveBeenCalledWith(9);

  feed.search('charade');
  expect(feed.store.get()).toMatchObject({ phase: 'loading', error: null });
  await pass();
  expect(names(feed)).toContain('Charade');

  // That nothing was found is no result to keep in sight either.
  feed.search('qqqqqqqq');
  await pass();
  feed.search('charade');
  expect(feed.store.get().phase).toBe('loading');
});

test('a search in reduced mode gets one more chance before it is shown', async () => {
  await control('/catalogue', { degradedSearches: 1 });
  const feed = open('nosferatu');
  await pass();
  expect(feed.store.get().phase).toBe('loading');
  await pass(DEGRADED_RETRY_MS);
  expect(names(feed)).toEqual(['Nosferatu']);

  await control('/catalogue', { degradedSearches: 2 });
  feed.search('metropolis');
  await pass(DEGRADED_RETRY_MS + 50);
  expect(feed.store.get()).toMatchObject({ phase: 'ready', held: { page: { degraded: true } } });
  // A degraded page has no further pages, so this sends nothing: the four requests are two tries
  // for each of the two queries.
  feed.loadMore();
  expect(asked()).toHaveLength(4);
});

test('"All" and "People" share one answer; the other chips ask for theirs', async () => {
  const feed = open('the');
  await pass();
  feed.choose('people');
  // Both chips use the very same empty type list, and the feed compares the lists by identity.
  expect(asked()).toHaveLength(1);
  feed.choose('tv');
  expect(isReplacing(feed.store.get())).toBe(true);
  await pass();
  expect(asked().at(-1)?.get('type')).toBe('EPISODE,MINI_SERIES,SEASON,SERIES,SPECIAL');
});

test('later titles follow the people, and a failed page can be asked for again', async () => {
  const feed = open('the');
  await pass();
  const first = names(feed);
  await trouble({ kind: 'broken', path, times: 1 });
  feed.loadMore();
  await pass();
  expect(feed.store.get().moreError).toBe('Something broke');
  expect(names(feed)).toEqual(first);
  feed.retryMore();
  await pass();
  // New titles go behind the people because leadTitles stays at the count of the first answer, so
  // no row already listed moves.
  expect(names(feed).slice(0, first.length)).toEqual(first);
  expect(names(feed).length).toBeGreaterThan(first.length);
  expect(new Set(names(feed)).size).toBe(names(feed).length);
});

test('each group of a later answer is merged by its own offset', () => {
  const group = (offset: number, ...ids: string[]) => ({
    offset,
    total: 40,
    results: ids.map((publicId) => ({ publicId })),
  });
  const page = (titles: object, people: object) => ({ titles, people, degraded: false }) as CatalogSearchPage;
  const held = page(group(0, 'a', 'b'), group(0, 'x'));
  // Titles move from offset 0 to 20: 'b' is known and only 'c' is added. The people's offset stays
  // 0, so 'y' is dropped.
  const titlesMoved = grown(held, page(group(20, 'b', 'c'), group(0, 'y')));
  expect(titlesMoved).toEqual(page(group(20, 'a', 'b', 'c'), group(0, 'x')));
  // Now the titles' 20 is no step forward and 'd' is dropped, while the people go from 0 to 10 and
  // gain 'z'.
  expect(grown(titlesMoved, page(group(20, 'd'), group(10, 'z')))).toEqual(
    page(group(20, 'a', 'b', 'c'), group(10, 'x', 'z')),
  );
});
