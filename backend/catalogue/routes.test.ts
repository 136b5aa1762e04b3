/*
 * Sends requests to the app in memory and checks the catalogue's answers against the entries named
 * in SHOWCASE. They all go through read, which sets the locale in the query and in Accept-Language
 * alike, because readerOf refuses two supported languages that differ. The expected counts belong
 * to the showcase data and have to change with it.
 */
import { backend } from '../app';
import { SHOWCASE } from '../data/showcase';

const headers = {
  Accept: 'application/json',
  'Accept-Language': 'en',
  'User-Agent': 'Lumora/1.0 (Android 14; Phone)',
};

async function read(path: string, locale = 'en') {
  // A path that already has a query, such as one with ?size=51, gets &locale=en, the others
  // ?locale=en.
  const query = `${path.includes('?') ? '&' : '?'}locale=${locale}`;
  const answer = await backend.request(`/api/v1/catalog${path}${query}`, {
    headers: { ...headers, 'Accept-Language': locale },
  });
  // The body is parsed whatever the status, so refusals have to be JSON too.
  return { status: answer.status, headers: answer.headers, body: await answer.json() };
}

test('the showcase holds the states that it promises', async () => {
  const [film, anthology, hour, season, person, plain] = await Promise.all([
    read(`/title/${SHOWCASE.film}`),
    read(`/${SHOWCASE.filmWithManyCredits}/credits`),
    read(`/${SHOWCASE.longSeries}/episodes`),
    read(`/season/${SHOWCASE.longSeason}`),
    read(`/person/${SHOWCASE.busyPerson}`),
    read(`/person/${SHOWCASE.plainPerson}`),
  ]);
  // Two ratings appear only for a film with a score and at least 60,000 votes.
  expect(film.body.ratings).toHaveLength(2);
  expect(film.body.summary.synopsis.length).toBeGreaterThan(800);
  expect(anthology.body.departments).toHaveLength(5);
  expect(
    anthology.body.departments.reduce((sum: number, { count }: { count: number }) => sum + count, 0),
  ).toBe(120);
  // The total counts the whole listing, not the page of 20 that comes by default.
  expect(hour.body.total).toBe(130);
  expect(season.body.totalEpisodeCount).toBe(60);
  expect(person.body.filmographyCount).toBeGreaterThan(90);
  expect(person.body.filmographyPreview).toContainEqual(
    expect.objectContaining({ character: expect.any(String), jobs: expect.arrayContaining(['Director']) }),
  );
  expect(plain.body).toMatchObject({ biography: null, summary: { card: { photo: null } } });
});

test.each([
  ['episodeWithoutStill', { still: null }],
  ['episodeWithoutFile', { summary: { card: { hasFile: false } } }],
  ['episodeWithoutDate', { summary: { card: { airDate: null } } }],
  ['episodeWithoutNumber', { summary: { card: { episodeNumber: null } } }],
] as const)('%s', async (name, expected) => {
  expect((await read(`/episode/${SHOWCASE[name]}`)).body).toMatchObject(expected);
});

test('a record names its addresses, and says which texts are in another language', async () => {
  // French is not among the languages of the texts, so the synopsis falls back to English and the
  // header says so. For German no header is expected.
  const { headers: said } = await read(`/title/${SHOWCASE.film}`, 'fr');
  expect(said.get('Link')).toContain('/fr/movie/');
  expect(said.get('X-Tavorin-Field-Fallback')).toBe('{"synopsis":true}');
  expect((await read(`/title/${SHOWCASE.film}`, 'de')).headers.get('X-Tavorin-Field-Fallback')).toBeNull();
});

test('a moved film leads to its new record, a removed one is gone and still named', async () => {
  // The old address answers with the serial's record itself, hence the check on its canonical
  // path.
  const moved = await read(`/title/${SHOWCASE.movedFilm}`);
  expect(moved.body.summary.card.canonicalPath).toContain(`/series/${SHOWCASE.serialInTwoFilms}`);
  const removed = await read(`/title/${SHOWCASE.removedFilm}`);
  expect([removed.status, removed.body.metadata.title]).toEqual([410, 'London After Midnight']);
});

test('pages follow each other through the whole listing, once', async () => {
  const seen: string[] = [];
  // The empty string starts the loop and, being falsy, adds no cursor to the first request; null
  // ends it. 130 episodes take three pages: 50, 50 and 30.
  for (let cursor: string | null = ''; cursor !== null;) {
    const page = await read(`/${SHOWCASE.longSeries}/episodes?size=50${cursor && `&cursor=${cursor}`}`);
    seen.push(...page.body.items.map((item: { summary: { card: { id: string } } }) => item.summary.card.id));
    cursor = page.body.nextCursor;
  }
  // The length shows missing entries, the set repeated ones.
  expect([seen.length, new Set(seen).size]).toEqual([130, 130]);
});

// Malformed input gets 400. A well-formed reference gets 404 if nothing has it, or if a film is
// asked for seasons.
test.each([
  [`/title/${SHOWCASE.film}-metropolis`, 400],
  [`/${SHOWCASE.film}-metropolis/credits`, 400],
  [`/${SHOWCASE.longSeries}/episodes?size=51`, 400],
  [`/${SHOWCASE.longSeries}/episodes?cursor=x`, 400],
  [`/${SHOWCASE.film}/seasons`, 404],
  ['/title/mv_0000000000', 404],
])('%s answers %s', async (path, status) => {
  expect((await read(path)).status).toBe(status);
});
