/*
 * Checks where ads may stand among 30 items and how the store fills those places as the screen
 * moves. The helpers feed it a limited stock of ads and a viewport, and read back the positions
 * chosen.
 */
import type { NativeAd } from '../../ads/runtime';
import { catalogListRows } from '../listRows';
import { createListAdStore, listAdCandidates, withListAdRows, type ListAdViewport } from './listAds';

const items = [...Array(30).keys()];
const rowsOf = (columns: number) => catalogListRows(items, columns, String);

/**
 * Each flag answers one request, true with an ad; once the flags have run out the answer is null.
 */
function stock(...ready: boolean[]) {
  const made: { mediaContent: null; destroy: jest.Mock }[] = [];
  const take = (): NativeAd | null => {
    if (!ready.shift()) return null;
    const ad = { mediaContent: null, destroy: jest.fn() };
    made.push(ad);
    return ad;
  };
  return { made, take };
}

/**
 * After scrolling to 7 the edge is 7 + 2 = 9 and the window ends at 17, so positions 10 to 17 are
 * open.
 */
const seen = (lastVisible: number | null, window = 8): ListAdViewport => ({
  lastVisible,
  window,
  margin: lastVisible === null ? 0 : 2,
  minGap: 5,
});
const placedAt = (store: ReturnType<typeof createListAdStore>) =>
  [...store.snapshot().values()].map((decision) => (decision.kind === 'ad' ? decision.at : 'skipped'));

test('full rows and odd column numbers group as they are drawn', () => {
  const grouped = catalogListRows(['a', 'b', 'C', 'd'], 3.5, String, (item) => item === 'C');
  expect(grouped.map((row) => [row.first, row.items.join(''), row.full])).toEqual([
    [0, 'ab', false],
    [2, 'C', true],
    [3, 'd', false],
  ]);
});

test.each([
  [1, [6, 16, 26]],
  [2, [6, 16, 26]],
  [3, [6, 18]],
])('with %d columns ads may stand before items %j', (columns, places) => {
  // With 3 columns the rows start at multiples of 3. After the place at 6 the next is due from 16
  // on, and the first row there starts at 18.
  expect(listAdCandidates(rowsOf(columns), 6, 10).map(({ at }) => at)).toEqual(places);
});

test('a late ad slides below the edge of the screen, and keeps its distance', () => {
  const store = createListAdStore();
  const candidates = listAdCandidates(rowsOf(1), 6, 10);
  store.decide(candidates, seen(null, 10), 'retry', stock(false).take);
  expect(placedAt(store)).toEqual([]);
  // The first place has positions 6 to 15, and 10 is the first beyond the edge at 9. The second
  // stays at 16, 6 away and so within the gap of 5. The first was tried twice but counts once as
  // reached.
  store.decide(candidates, seen(7), 'retry', stock(true, true).take);
  expect(placedAt(store)).toEqual([10, 16]);
  expect(store.tally()).toEqual({ reached: 2, filled: 2, slid: 1 });
});

test('a place scrolled past stays empty, and an ad goes exactly once', () => {
  const store = createListAdStore();
  const candidates = listAdCandidates(rowsOf(1), 6, 10);
  store.decide(candidates, seen(20), 'retry', stock().take);
  const { made, take } = stock(true, true, true);
  // The edge is 22. The first place ends at 15 and is skipped, the second slides to 23, and the
  // third moves from 26 to 28 to be 5 away.
  store.decide(candidates, seen(20, 10), 'retry', take);
  expect(placedAt(store)).toEqual(['skipped', 23, 28]);
  store.dispose();
  store.dispose();
  expect(made.map(({ destroy }) => destroy.mock.calls.length)).toEqual(made.map(() => 1));
});

test('an ad row stands before the row that it was decided for', () => {
  const ad = { mediaContent: null, destroy: () => {} };
  const rows = withListAdRows(rowsOf(1), 6, 10, (key) =>
    key === '__ad-0__' ? { kind: 'ad', ad, at: 8, index: 2 } : null,
  );
  // Eight item rows come first, so the ad takes index 8 although its own place was before item 6.
  expect(rows[8]).toMatchObject({ kind: 'ad', slot: 0 });
  expect(rows[9]).toMatchObject({ kind: 'items', first: 8 });
});
