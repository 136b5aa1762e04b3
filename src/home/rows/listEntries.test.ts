/*
 * Tests how the home list is put together from rows and tail: which entries come out, in what
 * order, and where ads may stand. A shared page fixture is varied through small overrides, and
 * results are mostly compared by entry type. The later tests cover object reuse between two builds
 * of the list, the tail's ad groups, and the reading of a tail path.
 */
import { createRowMemory } from '../../lists/rowMemory';
import type { CatalogCard } from '../../titles/types';
import { homeTailAdCandidates, homeTailAdSlot, tailExploreParams } from '../feed/exploreTail';
import { homeCardRowAds, homeEntryType, homeListEntries, type HomeListEntry } from './listEntries';
import type { ViewerRow } from './memberRows';

/**
 * Ids start again from mv_0 on each call, so different rows and the tail contain the same titles.
 */
const cards = (count: number): CatalogCard[] =>
  Array.from({ length: count }, (_, n) => ({
    id: `mv_${n}`,
    type: 'MOVIE',
    title: `Film ${n}`,
    genres: [],
    canonicalPath: `/movie/mv_${n}`,
  }));

/**
 * The overrides are spread last, so a test can replace the row or its personal part.
 */
const row = (rowKey: string, count: number, more: Partial<ViewerRow> = {}, kind = 'RAIL'): ViewerRow => ({
  row: { rowKey, kind, title: rowKey, items: cards(count), itemCap: 0 },
  personal: null,
  ...more,
});

/**
 * Four rows, one for each case: the page's first, one long enough for an ad, one still pending,
 * and a collection.
 */
const page = {
  rows: [
    row('first', 9),
    row('long', 8),
    row('mine', 0, { pending: true }),
    row('sets', 2, {}, 'COLLECTION'),
  ],
  flattened: true,
  adsOn: true,
  decisions: new Map(),
  complete: false,
  invitesGuest: false,
  tailCards: cards(5),
  tailColumns: 2,
} as const;
const kinds = (change: Partial<Parameters<typeof homeListEntries>[0]>) =>
  homeListEntries({ ...page, ...change }).map(homeEntryType);

test('rows come apart where titles stand in one column, and an ad goes between their cards', () => {
  // Both long rows have a decision, but the first row of the page must ignore its own. In 'long',
  // index 1 puts the ad behind seven cards, with one left after it.
  const ad = { mediaContent: null, destroy: () => {} };
  const decisions = new Map([
    ['rail:long', { kind: 'ad', ad, at: 0, index: 1 } as const],
    ['rail:first', { kind: 'ad', ad, at: 0, index: 0 } as const],
  ]);
  const many = (count: number) => Array.from({ length: count }, () => 'row-card');
  expect(kinds({ decisions })).toEqual([
    ...['row-head', ...many(9)],
    ...['row-head', ...many(7), 'row-ad', ...many(1)],
    'row-ghost',
    'row-collections',
  ]);
  expect(kinds({ flattened: false })).toEqual(['row-titles', 'row-titles', 'row-ghost', 'row-collections']);
  // Only 'long' offers places. Its 8 cards leave two, for cards 6 and 7, and at 56 a line these
  // lie at 336 and 392.
  expect(homeCardRowAds(page.rows).map(({ key, registration }) => [key, registration.places])).toEqual([
    [
      'rail:long',
      [
        { anchor: 'long', offset: 336 },
        { anchor: 'long', offset: 392 },
      ],
    ],
  ]);
});

test('what follows the rows waits until all of them are in', () => {
  const rows: ViewerRow[] = [];
  expect(kinds({ rows })).toEqual([]);
  // Five tail cards in two columns make three rows, starting at 0, 2 and 4; the last holds a
  // single card.
  expect(kinds({ rows, complete: true })).toEqual(['cta', 'tail-head', 'tail', 'tail', 'tail']);
  const tail = homeListEntries({ ...page, rows, complete: true }).at(-1);
  expect(tail).toMatchObject({ key: '__tail__:4', first: 4, last: true });
});

test('a longer tail draws its new rows, and the one that was last', () => {
  // Made once and then sliced, so that both builds see the same card objects and unchanged entries
  // can be recognised.
  const tail = cards(8);
  const memory = createRowMemory<HomeListEntry>();
  const drawn = (count: number) =>
    memory.keep(homeListEntries({ ...page, complete: true, tailCards: tail.slice(0, count) }));
  const before = drawn(4);
  expect(drawn(4)).toBe(before);
  const fresh = drawn(8).filter((entry) => !before.includes(entry));
  // Row 2 comes back as new because it is no longer the last; rows 4 and 6 were not there before.
  // Row 0 keeps its object.
  expect(fresh.map(({ key }) => key)).toEqual(['__tail__:2', '__tail__:4', '__tail__:6']);
});

// Ranges name the first card of each row in a group. With 4 columns rows start at multiples of 4,
// so the earliest place is 8, not 6. Five cards are too few for any.
test.each([
  [30, 1, ['6-15', '16-25', '26-29']],
  [24, 3, ['6-15', '18-21']],
  [24, 4, ['8-12', '16-20']],
  [5, 1, []],
])('%d tail cards in %d columns offer places for ads in rows %j', (count, columns, expected) => {
  const candidates = homeTailAdCandidates(count, columns);
  expect(candidates.map(({ firsts }) => `${firsts[0]}-${firsts.at(-1)}`)).toEqual(expected);
  for (const { key, firsts } of candidates) {
    // Looking up a row must lead back to the same group and position that the candidates gave it,
    // or an ad would show above the wrong row.
    firsts.forEach((first, index) => expect(homeTailAdSlot(first, columns)).toEqual({ key, index }));
  }
  expect(homeTailAdSlot(0, columns)).toBeNull();
});

test('a tail path says what to read, and nothing about pages', () => {
  expect(tailExploreParams('/catalog/explore?type=MOVIE&sort=newest&offset=48')).toEqual({
    facets: { type: ['MOVIE'] },
    sort: 'newest',
  });
  // A 'trending' sort is left out of the result, and a path without a query gives no facets at
  // all.
  expect(tailExploreParams('/catalog/explore?sort=trending')).toEqual({ facets: {} });
  expect(tailExploreParams('/catalog/explore')).toEqual({});
});
