/*
 * Checks search, explore and the surprise draw through the backend's public paths, against the
 * built-in catalogue. Expected titles come from SHOWCASE where a certain one matters; elsewhere
 * the tests check rules that hold for whatever is found. Switches that change the catalogue's
 * behaviour are set through control and undone by the reset before each test.
 */
import { control } from '../../tools/jest/control';
import { backend } from '../app';
import { SHOWCASE } from '../data/showcase';

const headers = {
  Accept: 'application/json',
  'Accept-Language': 'en',
  'User-Agent': 'Lumora/1.0 (Android 14; Phone)',
};

/**
 * Adds the locale to each request, joined with & or ? depending on whether the path has a query
 * already.
 */
async function read(path: string) {
  const answer = await backend.request(`/api/v1/catalog${path}${path.includes('?') ? '&' : '?'}locale=en`, {
    headers,
  });
  return answer.json();
}

beforeEach(() => control('/reset'));

// Each row gives the query, the ref expected first, and the corrected spelling, null where the
// query needs none.
test.each([
  ['metropolis', SHOWCASE.film, null],
  ['metroplis', SHOWCASE.film, 'metropolis'],
  ['nosfratu', undefined, 'nosferatu'],
  ['la lune a un metre', undefined, null],
  ['vanishing la', undefined, null],
])('a search for "%s" finds its title', async (query, ref, correction) => {
  const { titles, correctedQuery } = await read(`/search?q=${encodeURIComponent(query)}`);
  // Without a ref the empty pattern matches any object, so the row only demands that there is a
  // first result.
  expect(titles.results[0]).toMatchObject(ref ? { publicId: ref } : {});
  expect(correctedQuery).toBe(correction);
});

test('a person named in full stands above the results, and filters that hide everything say so', async () => {
  const person = await read('/search?q=buster%20keaton');
  expect(person.topPerson).toMatchObject({ publicId: SHOWCASE.personWithBothInOneFilm });
  // The film matches the words but not the type, so the filtered total is 0 while the unfiltered
  // one still counts it.
  const filtered = await read('/search?q=metropolis&type=SERIES');
  expect(filtered).toMatchObject({ titles: { total: 0 }, unfilteredTotal: 1 });
});

test('what a film is about finds it too', async () => {
  // The query describes the film and doesn't name it, so the answer must be marked as semantic.
  const { semantic, titles } = await read('/search?q=workers%20and%20machines');
  expect(semantic).toBe(true);
  expect(titles.results.map(({ publicId }: { publicId: string }) => publicId)).toContain(SHOWCASE.film);
});

test('explore filters and sorts, and drops values that it doesn’t know', async () => {
  const page = await read('/explore?genre=horror,gone&decade=1920&sort=rating');
  // Only the unknown genre is reported; horror goes on filtering, as the loop below checks.
  expect(page.droppedValues).toEqual([{ facet: 'genre', value: 'gone' }]);
  const scores = page.results.map(({ score }: { score: number }) => score);
  // Sorts a copy, because sort works in place and the list would otherwise be compared with
  // itself.
  expect(scores).toEqual([...scores].sort((a, b) => b - a));
  for (const card of page.results) {
    expect(card.genres.map(({ slug }: { slug: string }) => slug)).toContain('horror');
    // Taking off the last digit gives the decade: 1922 less 2 is 1920.
    expect(card.year - (card.year % 10)).toBe(1920);
  }
  // No western of the sixties exists here, and the answer names the filter to loosen.
  expect(await read('/explore?genre=western&decade=1960')).toMatchObject({
    results: [],
    relaxFacet: 'genre',
  });
});

test('a draw leaves out what was seen, until nothing is left', async () => {
  const filter = 'genre=western';
  const { results } = await read(`/explore?${filter}`);
  const ids: string[] = results.map(({ id }: { id: string }) => id);
  // Leaves out every listed title but the first, so the random draw has one possible outcome. This
  // needs all westerns to fit on one explore page.
  const exceptOne = await read(`/surprise?${filter}&exclude=${ids.slice(1).join(',')}`);
  expect(exceptOne).toMatchObject({ result: { id: ids[0] }, poolExhausted: false });
  expect(await read(`/surprise?${filter}&exclude=${ids.join(',')}`)).toMatchObject({ poolExhausted: true });
});

test('the switches make a long catalogue, empty windows and a reduced search', async () => {
  // Each of the two counts is good for one answer, so the order of the reads below matters.
  await control('/catalogue', { extraTitles: 2000, emptyWindows: 1, degradedSearches: 1 });
  const later = '/explore?offset=1200&limit=60';
  // The window is empty although hasMore is true. The same request then brings its 60 titles, as
  // the switch is used up.
  expect(await read(later)).toMatchObject({ results: [], hasMore: true });
  expect((await read(later)).results).toHaveLength(60);
  expect(await read('/search?q=metropolis')).toMatchObject({ degraded: true });
});
