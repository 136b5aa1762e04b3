/*
 * Checks what the catalogue reads put on the wire, how the shared genre read behaves when a caller
 * leaves, and which query lengths pass. The requests are observed through a mocked fetch.
 */
import {
  exploreCatalog,
  isSendableSearchQuery,
  listCatalogGenres,
  searchCatalog,
  surpriseCatalog,
} from './discovery';

/**
 * Drops everything up to the API prefix and decodes the rest, so that expected lists can be
 * written with plain commas.
 */
const asked = () =>
  jest.mocked(fetch).mock.calls.map(([url]) => decodeURIComponent(String(url).replace(/^.*\/api\/v1/, '')));

test('each read sends its filters in one order, and only what says something', async () => {
  // The zero offset and semantic false are sent, while keystroke false and autocorrect true are
  // left out, as is the genre facet in a search.
  await searchCatalog(
    {
      q: ' vampires ',
      facets: { type: ['SERIES', 'MOVIE'], genre: ['crime'] },
      titleOffset: 20,
      titleLimit: 20,
      personOffset: 0,
      personLimit: 10,
      keystroke: false,
      autocorrect: true,
      semantic: false,
    },
    'en',
  );
  await exploreCatalog({ facets: { genre: ['drama', 'comedy', 'a,b', ' '], minRating: '11' } });
  await surpriseCatalog({ exclude: [] }, 'de');
  expect(asked()).toEqual([
    '/catalog/search?q=vampires&locale=en&type=MOVIE,SERIES&titleOffset=20&titleLimit=20&personOffset=0&personLimit=10&semantic=false',
    '/catalog/explore?genre=comedy,drama&locale=en',
    '/catalog/surprise?locale=de',
  ]);
});

// The empty first answer is forgotten, so the pair below causes the second request; the last call
// reuses it, which makes two in all.
test('one read of the genres serves everybody, whoever leaves; an empty one is forgotten', async () => {
  jest.mocked(fetch).mockResolvedValueOnce(new Response('{"genres":[]}'));
  await listCatalogGenres('en');

  const leaver = new AbortController();
  const left = listCatalogGenres('en', { signal: leaver.signal });
  const stayed = listCatalogGenres('en');
  leaver.abort();
  await expect(left).rejects.toMatchObject({ name: 'AbortError', message: 'Aborted' });
  expect((await stayed).genres.length).toBeGreaterThan(10);
  await listCatalogGenres('en');
  expect(asked()).toHaveLength(2);
});

// Length counts after trimming: " xy " has 2 characters and passes, while 150 fails only because
// the limit given is 100.
test.each([
  ['x', undefined, false],
  [' xy ', undefined, true],
  ['x'.repeat(201), undefined, false],
  ['x'.repeat(150), 100, false],
])('the query "%s" may be sent', (query, max, sendable) => {
  expect(isSendableSearchQuery(query, max)).toBe(sendable);
});
