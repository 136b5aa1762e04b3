/*
 * Checks how cards are fetched, split into requests and put back in order, by counting and
 * replacing the calls to a mocked fetch.
 */
import { SHOWCASE } from '../../../backend/data/showcase';
import { chunkCatalogCardIds, fetchCatalogCards } from './catalogCards';

const { getOne: film, getSeveral: other } = SHOWCASE;
const asked = () => jest.mocked(fetch).mock.calls.length;

test('titles come in the order asked, however their ids were written, and once each', async () => {
  // Small letters, a hyphen after the sixth character, l for 1 and o for 0: the alignment key
  // undoes all of these.
  const retyped = other
    .toLowerCase()
    .replace(/(.{6})/, '$1-')
    .replaceAll('1', 'l')
    .replaceAll('0', 'o');
  // The retyped id and the plain one share a key, so they give one card, at the first one's place.
  // The last id gets no card and is left out.
  const cards = await fetchCatalogCards([retyped, film, other, 'mv_0000000000'], 'en');
  expect(cards.map(({ id }) => id)).toEqual([other, film]);
  expect(asked()).toBe(1);
});

test('nothing to ask asks nothing', async () => {
  expect(await fetchCatalogCards([' ', ''], 'en')).toEqual([]);
  expect(asked()).toBe(0);
});

test('long lists are asked for in parts, and a part that fails leaves the others', async () => {
  const many = Array.from({ length: 50 }, (_, index) => `unknown-${index}`);
  // The padded repeat is trimmed and merged, which leaves 51 ids.
  expect(chunkCatalogCardIds([...many, ' unknown-0 ', film]).map(({ length }) => length)).toEqual([50, 1]);
  jest.mocked(fetch).mockResolvedValueOnce(Response.json({}, { status: 500 }));
  expect(await fetchCatalogCards([...many, film], 'en')).toMatchObject([{ id: film }]);
});

test('a cancellation and an answer without cards fail the whole', async () => {
  await expect(fetchCatalogCards([film], 'en', { signal: AbortSignal.abort() })).rejects.toMatchObject({
    name: 'AbortError',
  });
  jest.mocked(fetch).mockResolvedValueOnce(Response.json({ cards: null }));
  await expect(fetchCatalogCards([film], 'en')).rejects.toThrow(TypeError);
});
