/*
 * Runs the watchlist and not-interested calls on showcase data, from the write through the answer
 * to the event that screens listen to. Further cases check that a faulty bulk edit is refused
 * before it is sent, that a long list can be paged and cleared of unavailable titles, and which
 * kinds can be saved.
 */
import { SHOWCASE } from '../../../backend/data/showcase';
import { signIn } from '../../../tools/jest/session';
import { dismissTitle, fetchNotInterested, undismissTitle } from './notInterested';
import { titleMarked } from './titleMarked';
import {
  addToWatchlist,
  bulkEditWatchlist,
  clearUnavailableWatchlistEntries,
  fetchWatchlist,
  isWatchlistSavableKind,
  readWatchlistBulkResult,
  removeFromWatchlist,
} from './watchlist';

const { film, serial } = SHOWCASE;

test('each write says what became of the title, and every screen hears it', async () => {
  await signIn();
  const heard: unknown[] = [];
  const stop = titleMarked.listen((ref, marks) => heard.push([ref, marks]));

  // The source is a space and 40 letters, which is trimmed and cut to 32 before it's sent.
  expect(await addToWatchlist(film, ` ${'x'.repeat(40)}`)).toEqual({ inWatchlist: true, changed: true });
  // The film is saved already, so `changed` is false, yet the event is told again and heard twice
  // below.
  expect(await addToWatchlist(film, ' ')).toEqual({ inWatchlist: true, changed: false });
  // The unknown title fails without holding up the other two. A failed entry has no membership, so
  // it's missing from the events below.
  const { results } = await bulkEditWatchlist({ add: [serial, 'unknown'], remove: [film] });
  expect(readWatchlistBulkResult(results)).toMatchObject({
    added: [serial],
    removed: [film],
    failed: [{ id: 'unknown' }],
  });
  await removeFromWatchlist(serial);
  await dismissTitle(film);
  await undismissTitle(film);
  stop();

  expect(heard).toEqual([
    [film, { inWatchlist: true }],
    [film, { inWatchlist: true }],
    [serial, { inWatchlist: true }],
    [film, { inWatchlist: false }],
    [serial, { inWatchlist: false }],
    [film, { notInterested: true }],
    [film, { notInterested: false }],
  ]);
});

// 121 ids and 37 characters are each one over the limit.
test.each([
  ['more titles than fit', Array.from({ length: 121 }, () => film), /add has 121 ids, over the 120 limit/],
  ['a blank one', [film, ' '], /add\[1\] is blank/],
  ['one that is no reference', ['x'.repeat(37)], /add\[0\] is 37 chars, over the 36 limit/],
])('a list with %s is never sent', async (_, add, message) => {
  await expect(bulkEditWatchlist({ add })).rejects.toMatchObject({
    name: 'LibraryContractError',
    message: expect.stringMatching(message),
  });
  expect(fetch).not.toHaveBeenCalled();
});

test('a long past comes page by page, with titles that are gone', async () => {
  await signIn('collector@lumora.example');
  const first = await fetchWatchlist({ page: 0, size: 20 });
  // 140 titles at 20 a page make 7 pages.
  expect(first).toMatchObject({ totalElements: 140, totalPages: 7 });
  expect(first.items.find(({ card }) => card === null)).toMatchObject({ available: false });
  expect((await fetchWatchlist({ type: 'SERIES' })).items.length).toBeLessThan(10);
  expect((await fetchNotInterested()).items).toHaveLength(20);

  await clearUnavailableWatchlistEntries();
  // The clearing returns nothing, so the total is read anew: below 135 of 140 means that more than
  // five titles went.
  expect((await fetchWatchlist()).totalElements).toBeLessThan(135);
});

test('seasons and episodes are kept with their series', () => {
  // Lower-case 'episode' is refused too, while 'PERSON' passes because just seasons and episodes
  // are ruled out.
  expect(['episode', 'SEASON', 'PERSON', 'SERIES', null].map(isWatchlistSavableKind)).toEqual([
    false,
    false,
    true,
    true,
    false,
  ]);
});
