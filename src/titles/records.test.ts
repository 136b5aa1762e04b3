import { SHOWCASE } from '../../backend/data/showcase';
import {
  fetchCatalogCredits,
  fetchCatalogEpisodes,
  fetchCatalogRecord,
  fetchCatalogSeasons,
  resolveCatalogCards,
} from './records';

const asked = () => jest.mocked(fetch).mock.calls.map(([url]) => String(url).replace(/^.*\/api\/v1/, ''));

const answerOnce = (body: string, init: ResponseInit = {}) =>
  jest.mocked(fetch).mockResolvedValueOnce(new Response(body, { status: 200, ...init }));

test('a record is read by its bare reference, without the session', async () => {
  const result = await fetchCatalogRecord('movie', `${SHOWCASE.film}-metropolis`, 'fr');
  expect(asked()).toEqual([`/catalog/title/${SHOWCASE.film}?locale=fr`]);
  expect(new Headers(jest.mocked(fetch).mock.calls[0]?.[1]?.headers).get('Cookie')).toBeNull();
  expect(result).toMatchObject({
    kind: 'ok',
    data: { summary: { card: { id: SHOWCASE.film } } },
    links: { canonical: expect.stringContaining('/fr/movie/') },
    fieldFallback: { synopsis: true },
  });
});

test('missing and removed records are answers, not failures', async () => {
  expect(await fetchCatalogRecord('movie', 'not-an-id', 'en')).toEqual({ kind: 'missing' });
  expect(asked()).toEqual([]);
  expect(await fetchCatalogRecord('movie', 'mv_0000000000', 'en')).toEqual({ kind: 'missing' });
  expect(await fetchCatalogRecord('movie', SHOWCASE.removedFilm, 'en')).toEqual({
    kind: 'gone',
    title: 'London After Midnight',
  });
  answerOnce('<html>', { status: 410 });
  expect(await fetchCatalogRecord('movie', SHOWCASE.film, 'en')).toEqual({ kind: 'gone', title: null });
});

test('an answer that broke on its way is asked for again, episodes with half the page', async () => {
  answerOnce('{"items":');
  const page = await fetchCatalogEpisodes(SHOWCASE.longSeries, 'en', { season: 0, cursor: '', size: 50 });
  expect(page).toMatchObject({ kind: 'ok', data: { total: 4 } });
  const path = `/catalog/${SHOWCASE.longSeries}/episodes?locale=en&season=0`;
  expect(asked()).toEqual([`${path}&size=50`, `${path}&size=25`]);

  answerOnce('<');
  answerOnce('<');
  await expect(fetchCatalogRecord('series', SHOWCASE.serial, 'en')).rejects.toThrow(
    `Catalog read returned an unparseable body twice: /catalog/title/${SHOWCASE.serial}`,
  );
});

test('an episode that has only its number is there, and so is the way to the next one', async () => {
  const card = { id: SHOWCASE.serialEpisode, type: 'EPISODE', title: null, episodeNumber: 3 };
  const summary = { card };
  const nextEpisode = { title: null, canonicalPath: '/episode/ep_2', episodeNumber: 4 };
  const named = { card: { title: 'Episode', episodeNumber: 3 } };
  answerOnce(JSON.stringify({ summary, nextEpisode }));
  expect(await fetchCatalogRecord('episode', SHOWCASE.serialEpisode, 'en')).toMatchObject({
    data: { summary: named, nextEpisode: { episodeNumber: 4 } },
  });
  answerOnce(JSON.stringify({ items: [{ summary }] }));
  expect(await fetchCatalogEpisodes(SHOWCASE.serial, 'en')).toMatchObject({
    data: { items: [{ summary: named }] },
  });
});

test('a part without a name is still a part', async () => {
  const played = { id: 'pn_1', name: 'Ida', character: '', job: 'Actor' };
  answerOnce(JSON.stringify({ items: [played, { ...played, character: null }] }));
  const credits = await fetchCatalogCredits(SHOWCASE.film, 'en');
  expect(credits).toMatchObject({ data: { items: [{ character: '' }, { character: null }] } });
});

test('listings come as the backend pages them', async () => {
  const credits = await fetchCatalogCredits(SHOWCASE.filmWithManyCredits, 'en', {
    department: 'Camera',
    size: 50,
  });
  expect(credits).toMatchObject({ kind: 'ok', data: { nextCursor: null } });
  expect(await fetchCatalogSeasons(SHOWCASE.serial, 'en')).toMatchObject({ data: { seasons: [{}] } });
});

test('references that name no readable title drop out of a batch', async () => {
  const refs = [SHOWCASE.busyPerson, SHOWCASE.film, 'nonsense', SHOWCASE.removedFilm, SHOWCASE.serialEpisode];
  const cards = await resolveCatalogCards(refs, 'en');
  expect(cards.map(({ ref, card }) => [ref, card.id])).toEqual(
    [SHOWCASE.film, SHOWCASE.serialEpisode].map((ref) => [ref, ref]),
  );
});
