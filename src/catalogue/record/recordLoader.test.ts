/*
 * Runs the record hook against showcase data and checks loading, switching records, redirects,
 * refusals and the names derived from a record. Route changes are caught by a spy, so a redirect
 * shows up as a call while the hook under test stays mounted.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { SHOWCASE } from '../../../backend/data/showcase';
import { appRouter } from '../../navigation/routerBinding';
import { REDIRECT_LOOP_GUARD_MS, useCatalogRecord } from './recordLoader';
import { recordScreenTitle, recordShareName } from './recordTitles';

const load = (recordRef: string, kind: 'movie' | 'series' | 'season' | 'episode' = 'movie') =>
  renderHook(() => useCatalogRecord({ kind, locale: 'en', recordRef }));

let replace: jest.SpyInstance;
beforeEach(() => {
  replace = jest.spyOn(appRouter, 'replace').mockReturnValue(undefined);
});
// Also gives back the real clock, which the redirect test replaces.
afterEach(() => jest.restoreAllMocks());

test('a record is shown where it was opened, whatever its slug', async () => {
  const { result } = load(`${SHOWCASE.film}-an-old-name`);
  expect(result.current.state).toEqual({ phase: 'loading' });
  await waitFor(() => expect(result.current.loaded?.card.id).toBe(SHOWCASE.film));
  expect(replace).not.toHaveBeenCalled();
});

test('a page keeps its record until the next one is there', async () => {
  const { result, rerender } = renderHook(
    (recordRef: string) => useCatalogRecord({ kind: 'movie', locale: 'en', recordRef }),
    { initialProps: SHOWCASE.film },
  );
  await waitFor(() => expect(result.current.loaded?.card.id).toBe(SHOWCASE.film));
  rerender(SHOWCASE.filmWithManyCredits);
  // Checked right after the rerender, before the second read can answer: the first record must
  // still be there.
  expect(result.current.loaded?.card.id).toBe(SHOWCASE.film);
  await waitFor(() => expect(result.current.loaded?.card.id).toBe(SHOWCASE.filmWithManyCredits));
});

test('a moved record takes its reader along, but never back and forth', async () => {
  // The address moves from a movie to a series, so the read ends in a redirect. It never resolves,
  // which is why the state below is still loading.
  const moved = load(SHOWCASE.movedFilm);
  const target = expect.stringContaining(`/en/series/${SHOWCASE.serialInTwoFilms}`);
  await waitFor(() => expect(replace).toHaveBeenCalledWith(target));
  expect(moved.result.current.state).toEqual({ phase: 'loading' });

  // The page that the redirect reached names another address again.
  const [here = ''] = replace.mock.calls[0] ?? [];
  // The loop guard compares whole paths, so the second page has to open with exactly the last
  // segment that the redirect named.
  const ref = String(here).split('/').at(-1) ?? '';
  const real = await (
    await fetch(`/api/v1/catalog/title/${SHOWCASE.serialInTwoFilms}?locale=en`, askingHeaders)
  ).json();
  // Points the series back at the movie it was reached from, so that the two records name each
  // other as canonical.
  real.summary.card.canonicalPath = `/movie/${SHOWCASE.movedFilm}`;
  // Builds a new Response for each call, because a body can be read only once.
  const answer = async () => new Response(JSON.stringify(real));
  jest.mocked(fetch).mockImplementation(answer);
  // This load comes within the guard time of the redirect, so the record is shown in spite of its
  // canonical path.
  const shown = load(ref, 'series');
  await waitFor(() => expect(shown.result.current.state.phase).toBe('ready'));

  const now = Date.now();
  // The redirect happened at or before `now`, so at least the full guard time has passed and the
  // same record may redirect again.
  jest.spyOn(Date, 'now').mockReturnValue(now + REDIRECT_LOOP_GUARD_MS);
  load(ref, 'series');
  await waitFor(() => expect(replace).toHaveBeenLastCalledWith(`/en/movie/${SHOWCASE.movedFilm}`));
});

const askingHeaders = {
  headers: { Accept: 'application/json', 'Accept-Language': 'en', 'User-Agent': 'Lumora/1 (Android; Phone)' },
};

test('a refused read counts down, and a retry reads again', async () => {
  // Only the first read is refused. The retry further down gets the usual answer.
  jest
    .mocked(fetch)
    .mockResolvedValueOnce(
      new Response('{"message":"Slow down"}', { status: 429, headers: { 'Retry-After': '7' } }),
    );
  const { result } = load(SHOWCASE.film);
  await waitFor(() => expect(result.current.state).toEqual({ phase: 'error', message: 'Slow down' }));
  // The seven seconds come from the Retry-After header, while the message above comes from the
  // body.
  expect(result.current.rateLimit).toEqual({ isRateLimited: true, retryAfter: 7 });
  act(() => result.current.retry());
  await waitFor(() => expect(result.current.loaded).not.toBeNull());
});

// An episode's screen title leaves out the series, which its share name puts in front. Without a
// number, both go without the season and episode part.
test.each([
  [
    'episode',
    SHOWCASE.serialEpisode,
    'S1 · E1 · The Severed Head',
    'Les Vampires · S1 · E1 · The Severed Head',
  ],
  [
    'episode',
    SHOWCASE.episodeWithoutNumber,
    'The Projectionist Explains',
    'The Magic Lantern Hour · The Projectionist Explains',
  ],
  ['season', SHOWCASE.specials, 'The Magic Lantern Hour Specials', 'The Magic Lantern Hour Specials'],
  ['movie', SHOWCASE.film, 'Metropolis', 'Metropolis'],
] as const)('a page of kind %s names itself', async (kind, ref, title, shareName) => {
  const { result } = load(ref, kind);
  await waitFor(() => expect(result.current.loaded).not.toBeNull());
  const record = result.current.loaded?.data;
  expect(record && recordScreenTitle('en', kind, record)).toBe(title);
  expect(record && recordShareName('en', kind, record)).toBe(shareName);
});
