/*
 * Draws titles and checks what the session remembers between draws: the filters, the picked ids
 * and the current pick. That memory is shared by the whole module, so the first test depends on
 * its order of picks, reset and final draw.
 */
import { notifySessionReset } from '../core/session/sessionReset';
import {
  commitSurprisePick,
  drawSurprise,
  excludeWithinBudget,
  isSurprisePick,
  rememberSurprisePick,
  type SurprisePick,
} from './surpriseSession';

const asked = () => {
  const [request] = jest.mocked(globalThis.fetch).mock.calls.at(-1) ?? [];
  return new URL(String(request)).searchParams;
};

async function pick(facets?: SurprisePick['facets']): Promise<SurprisePick> {
  const draw = await drawSurprise('en', { facets });
  if (draw.kind !== 'pick') throw new Error('Nothing was drawn');
  commitSurprisePick(draw);
  return draw;
}

test('the next draw keeps the filters and leaves out what was picked, until the session ends', async () => {
  jest.spyOn(globalThis, 'fetch');
  const first = await pick({ genre: ['comedy'] });
  expect(isSurprisePick(first.card.id)).toBe(true);

  const second = await pick();
  expect(Object.fromEntries(asked())).toMatchObject({ genre: 'comedy', exclude: first.card.id });
  expect(isSurprisePick(first.card.id)).toBe(false);

  notifySessionReset();
  expect(isSurprisePick(second.card.id)).toBe(false);
  await drawSurprise('en');
  expect([...asked().keys()]).toEqual(['locale']);
});

test('as many of the newest ids are sent as the request has room for', () => {
  const ids = Array.from({ length: 300 }, (_, index) => `id-${String(index).padStart(7, '0')}`);
  // Each id has 10 characters, and each after the first costs a separator more: 272 ids make 2991,
  // and one more would make 3002, over the limit of 3000.
  expect(excludeWithinBudget(ids)).toEqual(ids.slice(0, 272));
  // The list is cut at the first id that doesn't fit, so a shorter one behind it isn't sent
  // either.
  expect(excludeWithinBudget(['x'.repeat(3001), 'short'])).toEqual([]);
});

test.each([
  ['a new pick comes first', ['a'], 'b', false, ['b', 'a']],
  ['a known one keeps its place', ['b', 'a'], 'a', false, ['b', 'a']],
  ['an exhausted pool starts over', ['b', 'a'], 'c', true, ['c']],
])('%s', (_, picked, cardId, poolReset, expected) => {
  expect(rememberSurprisePick(picked, cardId, poolReset)).toEqual(expected);
});
