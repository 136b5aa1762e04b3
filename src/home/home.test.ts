/*
 * Checks the rules that shape the home page and the two stores that keep it between visits. The
 * rules are called directly with small rows built by the helpers. The stores run on a storage in
 * memory, mostly with the time passed in, so age limits can be tested to the millisecond without
 * waiting.
 */
import { coerceItemStyle } from '../titles/cards/itemStyles';
import { posterAdFloorFor, posterGhostCountFor, posterGridMetrics } from '../titles/cards/posterGrid';
import type { CatalogCard } from '../titles/types';
import type { HomeRow, PersonalHomeRow } from './feed/homeRecords';
import type { HomeKeyValueStorage } from './feed/homeStorage';
import {
  createHomePlanStore,
  HOME_PLAN_STALE_MAX_AGE_MS,
  revalidateFirstChunk,
  type HomePlan,
} from './feed/planStore';
import { createHomeSnapshotStore } from './feed/snapshotStores';
import {
  applyPopularNowOverride,
  applyRowThreeRule,
  reconcilePersonalRows,
  seeAllToClientRoute,
  spotlightStartIndex,
  tailRequestPath,
} from './homeRules';

const card = (id: string): CatalogCard => ({
  id,
  type: 'MOVIE',
  title: id,
  genres: [],
  canonicalPath: `/movie/${id}`,
});
const row = (rowKey: string, ids: string[] = ['a'], more: Partial<HomeRow> = {}): HomeRow => ({
  rowKey,
  kind: 'RAIL',
  title: rowKey,
  items: ids.map(card),
  itemCap: 0,
  ...more,
});
const own = (rowKey: string, ...ids: string[]): PersonalHomeRow => ({ rowKey, items: ids.map(card) });

/**
 * Storage in memory that also exposes its map, so a test can see what is really left behind.
 */
function shelf(): HomeKeyValueStorage & { values: Map<string, string> } {
  const values = new Map<string, string>();
  return {
    values,
    read: (key) => values.get(key) ?? null,
    write: (key, value) => void values.set(key, value),
    remove: (key) => void values.delete(key),
    keys: () => [...values.keys()],
  };
}

test("a member's rows take their places, and empty ones leave no heading", () => {
  const rows = [row('picked-for-you', [], { personal: true }), row('highly-rated'), row('popular-now')];
  // Runs the three rules in turn. Reconciling comes first, because the row-three rule looks for
  // the member's picks in the entries it makes.
  const keys = (mine: PersonalHomeRow[], on = true) =>
    applyPopularNowOverride(applyRowThreeRule(reconcilePersonalRows(rows, mine, on)), mine, on).map(
      (entry) => entry.row.rowKey,
    );
  // Without picks the personal row vanishes and the highly rated one stays.
  expect(keys([])).toEqual(['highly-rated', 'popular-now']);
  expect(keys([own('picked-for-you', 'x')])).toEqual(['picked-for-you', 'popular-now']);
  // The member's own popular row replaces the public one even when it is empty, so the heading
  // goes too.
  expect(keys([own('popular-now')])).toEqual(['highly-rated']);
  // Switched off, the member's rows are ignored altogether.
  expect(keys([own('popular-now'), own('picked-for-you', 'x')], false)).toEqual([
    'highly-rated',
    'popular-now',
  ]);
});

// The API prefix is cut off before comparing. The query survives only on the way to explore; the
// watchlist's page number is dropped.
test.each([
  ['/api/v1/catalog/explore?genre=drama&sort=new', '/explore?genre=drama&sort=new'],
  ['/library/watchlist?page=2', '/library'],
  ['/catalog/search?q=x', null],
  ['', null],
])('"see all" of %s leads to %s', (path, route) => expect(seeAllToClientRoute(path)).toBe(route));

test('small rules', () => {
  expect(coerceItemStyle('poster', 'lumora')).toBe('card');
  // The seed "a" hashes to 3826002220, which leaves 5 when divided by 7.
  expect(spotlightStartIndex([1, 2, 3, 4, 5, 6, 7], 'a')).toBe(5);
  expect(tailRequestPath('/api/v1/catalog/explore?x=1')).toBe('/catalog/explore?x=1');
  // Two gutters of 16 and two gaps of 7 leave 366 of the 412, or 122 for each of three tiles.
  expect(posterGridMetrics(412)).toEqual({
    columns: 3,
    tileWidth: 122,
    columnGap: 7,
    rowGap: 16,
    gutter: 16,
  });
  expect([posterGhostCountFor(360), posterGhostCountFor(412), posterAdFloorFor(114)]).toEqual([3, 4, 188]);
});

const DAY = 24 * 60 * 60_000;
const now = Date.UTC(2026, 5, 1);
const plan = (fetchedAt: number, rows = [row('a')]): HomePlan => ({
  rows,
  genres: [],
  tail: null,
  spotlightSeed: null,
  rowSetVersion: 'v1',
  nextCursor: null,
  firstChunkRowCount: 1,
  fetchedAt,
  etag: null,
});

test('a stored page serves the first drawing for a week, and a quick return for a quarter of an hour', () => {
  const storage = shelf();
  createHomePlanStore(storage).write('k', plan(now), now);
  // A second store on the same storage, so the plan has to come from what was written and not from
  // the first store's memory.
  const later = createHomePlanStore(storage);
  expect(later.read('k', now + 15 * 60_000)).not.toBeNull();
  expect(later.read('k', now + 15 * 60_000 + 1)).toBeNull();
  expect(later.readForFirstPaint('k', now + DAY)).not.toBeNull();
  // The clock now stands a minute before the plan was fetched. The first drawing refuses such a
  // plan, while the stale read still takes it.
  expect(later.readForFirstPaint('k', now - 60_000)).toBeNull();
  expect(later.readStale('k', now - 60_000)).not.toBeNull();
  expect(later.readStale('k', now + HOME_PLAN_STALE_MAX_AGE_MS + 1)).toBeNull();
  // After the read that comes too late, nothing may be left in storage.
  expect(storage.values.size).toBe(0);
});

test("neither an empty page nor a member's titles replace a good one; broken and old ones are swept out", () => {
  const storage = shelf();
  const store = createHomePlanStore(storage);
  // Both bad records are put in after the store is made, so sweeping at creation alone wouldn't
  // pass.
  storage.write('home-plan|old', JSON.stringify({ v: 2, plan: plan(now - 8 * DAY) }));
  storage.write('home-plan|broken', '{}');
  store.write('k', plan(now), now);
  // The good plan is written first; this empty one and the personal one after it must both leave
  // it standing.
  store.write('k', plan(now, []), now);
  store.write('k', plan(now, [row('mine', ['x'], { personal: true })]), now);
  expect(store.read('k', now)?.rows[0]?.rowKey).toBe('a');
  expect(storage.keys()).toEqual(['home-plan|k']);
});

test('a new first chunk keeps what was read below it while the set of rows is the same', () => {
  const stored = {
    rows: ['a', 'b', 'c'].map((key) => row(key)),
    nextCursor: 'deep',
    rowSetVersion: 'v1',
    firstChunkRowCount: 2,
  };
  const fresh = { rows: [row('a2'), row('b2')], nextCursor: 'early', rowSetVersion: 'v1' };
  const keys = (version: string) => {
    const { rows, nextCursor } = revalidateFirstChunk(stored, { ...fresh, rowSetVersion: version });
    return [...rows.map(({ rowKey }) => rowKey), nextCursor];
  };
  // The first two stored rows are replaced and "c" stays. The deeper cursor has to stay with it,
  // or paging would start again above rows already read. With another version the whole stored
  // page gives way.
  expect(keys('v1')).toEqual(['a2', 'b2', 'c', 'deep']);
  expect(keys('v2')).toEqual(['a2', 'b2', 'early']);
});

test('a storage without room costs the next visit, not this one', () => {
  // Reads still work here and only writing throws, so both values below can come only from the
  // stores' own memory.
  const full = {
    ...shelf(),
    write() {
      throw new Error('no room');
    },
  };
  const plans = createHomePlanStore(full);
  plans.write('key', plan(Date.now()));
  expect(plans.readStale('key')?.rows).toHaveLength(1);
  const snapshots = createHomeSnapshotStore<string>({ namespace: 'mine', schema: 1, storage: full });
  snapshots.write('key', 'kept', Date.now());
  expect(snapshots.read('key')?.value).toBe('kept');
});

test('what is read for one member never lands after a sign-out', () => {
  const store = createHomeSnapshotStore<string>({ namespace: 'n', schema: 1, storage: shelf() });
  // Taken before the clear, as by a request that is still under way at sign-out. Its late write
  // carries the old generation and is discarded; the write with the current one is kept.
  const generation = store.generation();
  store.clear();
  store.write('k', 'late', now, generation);
  expect(store.read('k', now)).toBeNull();
  store.write('k', 'new', now, store.generation());
  expect(store.read('k', now)?.value).toBe('new');
  // A value from the future of the given clock isn't served.
  expect(store.read('k', now - 1)).toBeNull();
});
