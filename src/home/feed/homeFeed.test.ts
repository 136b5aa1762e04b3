import { control, trouble, type Trouble } from '../../../tools/jest/control';
import { readHomeAhead } from './homeAhead';
import { createHomeFeed, type HomeFeed } from './homeFeed';
import { HOME_PLAN_FRESH_MS, homePlanKeyFor, homePlanStore } from './planStore';

const EN = { app: 'lumora', locale: 'en' } as const;
const DE = { app: 'lumora', locale: 'de' } as const;
const keyOf = (place: typeof EN | typeof DE) => homePlanKeyFor({ ...place, viewport: 'compact' });

const limited = jest.fn();
const open = (place: typeof EN | typeof DE = EN) => {
  const feed = createHomeFeed(place, limited);
  feed.open(place);
  return feed;
};

/** All that is under way has ended, and the page as it stands is kept. */
async function settled(feed: HomeFeed) {
  for (let quiet = 0; quiet < 5; quiet += 1) {
    const before = feed.store.get();
    await new Promise((resolve) => setTimeout(resolve, 5));
    if (before !== feed.store.get()) quiet = 0;
  }
  feed.keep();
  return feed.store.get();
}

async function readAllRows(feed: HomeFeed) {
  while ((await settled(feed)).cursor !== null) feed.readNextPage();
}

const requests = () => jest.mocked(fetch).mock.calls.map(([url]) => String(url).replace(/^.*\/api\/v1/, ''));
const sentHeaders = (call: number) => new Headers(jest.mocked(fetch).mock.calls[call]?.[1]?.headers);
const rowKeys = (feed: HomeFeed) => feed.store.get().rows.map(({ rowKey }) => rowKey);

let now = Date.UTC(2026, 5, 1, 12);
beforeEach(() => {
  now += 24 * 3600_000;
  jest.spyOn(Date, 'now').mockImplementation(() => now);
  homePlanStore.clear();
  limited.mockClear();
});
afterEach(() => jest.restoreAllMocks());

test('a second visit shows the first one’s page at once, and asks only for what changed', async () => {
  const first = open();
  await readAllRows(first);
  first.readNextPage();
  expect((await settled(first)).tail.cards.length).toBeGreaterThan(20);
  const rows = rowKeys(first);
  first.close();

  now += HOME_PLAN_FRESH_MS - 1;
  jest.mocked(fetch).mockClear();
  const soon = open();
  expect(soon.store.get()).toMatchObject({ phase: 'ready', cursor: null });
  await settled(soon);
  expect(requests()).toEqual([]);

  now += 60_000;
  const later = open();
  expect(rowKeys(later)).toEqual(rows);
  expect(later.store.get().tail).toMatchObject({ offset: 24 });
  const before = later.store.get().rows;
  await settled(later);
  expect(
    sentHeaders(requests().findIndex((path) => path.startsWith('/catalog/home'))).get('If-None-Match'),
  ).toBe(later.store.get().etag);
  expect(later.store.get().rows).toBe(before);
  expect(later.store.get().fetchedAt).toBe(now);
});

test('a pull reads the tail anew even when the rows are the same', async () => {
  const feed = open();
  await readAllRows(feed);
  feed.readNextPage();
  await settled(feed);
  feed.pull();
  expect(await settled(feed)).toMatchObject({ pulling: false, tail: { cards: [], offset: 0 } });
  expect(createHomeFeed(EN, limited).store.get().tail.offset).toBe(24);
  feed.readNextPage();
  expect((await settled(feed)).tail.offset).toBe(24);
});

test('a page that a pull interrupts is made up for', async () => {
  const feed = open();
  await settled(feed);
  const rows = rowKeys(feed).length;
  await trouble({ kind: 'slow', path: '/catalog/home', delayMs: 20, times: 1 });
  feed.readNextPage();
  now += 60_000;
  feed.check();
  await settled(feed);
  expect(rowKeys(feed).length).toBeGreaterThan(rows);
});

test('a change of language never keeps one language’s genres with the other’s rows', async () => {
  const feed = open();
  await settled(feed);
  await trouble({ kind: 'broken', path: '/catalog/genres' });
  feed.open(DE);
  await settled(feed);
  const german = homePlanStore.read(keyOf(DE), now);
  expect(german?.rows[0]?.title).toBe('Die zehn Gefragtesten der Woche');
  expect(german?.genres).toEqual([]);
  feed.open(EN);
  expect(feed.store.get().phase).toBe('ready');
});

test('empty stretches of the catalogue are skipped three pages at a time', async () => {
  await control('/catalogue', { extraTitles: 300 });
  const feed = open();
  await readAllRows(feed);
  feed.readNextPage();
  await settled(feed);
  await control('/catalogue', { emptyWindows: 4 });
  feed.readNextPage();
  expect((await settled(feed)).tail.offset).toBe(24 * 4);
  feed.readNextPage();
  expect((await settled(feed)).tail).toMatchObject({ offset: 24 * 6, ended: false });
});

test('a missing page waits for the person; a failed pull changes nothing', async () => {
  const feed = open();
  await settled(feed);
  const rows = rowKeys(feed);
  await trouble({ kind: 'limited', path: '/catalog/home', retryAfter: 12, times: 2 });
  feed.readNextPage();
  expect((await settled(feed)).pageError).toBe('Too many requests');
  expect(limited).toHaveBeenCalledWith(12);
  feed.readNextPage();
  feed.pull();
  expect(await settled(feed)).toMatchObject({ phase: 'ready', error: null });
  expect(rowKeys(feed)).toEqual(rows);
  feed.retryPage();
  await settled(feed);
  expect(rowKeys(feed).length).toBeGreaterThan(rows.length);
});

test.each<[string, number, Trouble, object]>([
  ['nothing stored: a failure', 0, { kind: 'broken' }, { phase: 'error', error: { prelaunch: false } }],
  ['a page from last week: that page', 6, { kind: 'broken' }, { phase: 'ready', error: null }],
  ['a page that is too old: a failure', 8, { kind: 'broken' }, { phase: 'error' }],
  [
    'a catalogue that isn’t open yet: nothing',
    1,
    { kind: 'error', status: 403, errorCode: 'CATALOG_ROUTES_DISABLED' },
    { phase: 'error', rows: [], shownKey: null, error: { prelaunch: true } },
  ],
])('without an answer, %s shows', async (_, storedDaysAgo, fault, expected) => {
  if (storedDaysAgo > 0) {
    await settled(open());
    now += storedDaysAgo * 24 * 3600_000;
  }
  await trouble({ ...fault, path: '/catalog/home' });
  expect(await settled(open())).toMatchObject(expected);
});

test('home is asked for once when the start has asked already, and anew for another language', async () => {
  const homes = () => requests().filter((path) => path.startsWith('/catalog/home?'));
  jest.mocked(fetch).mockClear();
  readHomeAhead(EN);
  expect((await settled(open())).rows.length).toBeGreaterThan(0);
  expect(homes()).toHaveLength(1);

  readHomeAhead(EN);
  expect(homes()).toHaveLength(1);

  homePlanStore.clear();
  readHomeAhead(EN);
  expect((await settled(open(DE))).shownKey).toBe(keyOf(DE));
  expect(homes()).toHaveLength(3);
});

test('a home that has come before its screen is there at once, and one that waited too long is asked for anew', async () => {
  readHomeAhead(EN);
  while (!homePlanStore.readForFirstPaint(keyOf(EN))) await new Promise((resolve) => setTimeout(resolve, 1));
  jest.mocked(fetch).mockClear();
  const feed = open();
  expect(feed.store.get()).toMatchObject({
    phase: 'ready',
    genres: expect.arrayContaining([expect.anything()]),
  });
  await settled(feed);
  expect(requests()).toEqual([]);

  homePlanStore.clear();
  readHomeAhead(EN);
  now += HOME_PLAN_FRESH_MS;
  expect((await settled(open())).fetchedAt).toBe(now);
  expect(requests().filter((path) => path.startsWith('/catalog/home?'))).toHaveLength(2);
});
