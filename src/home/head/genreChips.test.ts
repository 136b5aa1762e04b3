import { trouble } from '../../../tools/jest/control';
import {
  cachedHomeChipYear,
  HOME_CHIP_YEAR_MAX_AGE_MS,
  nativeHomeGenreChips,
  resolveHomeChipYear,
} from './genreChips';

const now = new Date(2026, 5, 1, 12);
const DAY = HOME_CHIP_YEAR_MAX_AGE_MS;

function shelf(value: string | null = null) {
  return {
    read: () => value,
    write: (_key: string, next: string) => void (value = next),
    remove: () => void (value = null),
    keys: () => [],
  };
}
const record = (change: object) =>
  JSON.stringify({ year: 2025, askedFor: 2026, checkedAt: now.getTime(), ...change });

test.each([
  ['of today', record({}), 2025],
  ['exactly a day old', record({ checkedAt: now.getTime() - DAY }), 2025],
  ['older than a day', record({ checkedAt: now.getTime() - DAY - 1 }), null],
  ['from the future', record({ checkedAt: now.getTime() + 1 }), null],
  ['asked for last year', record({ askedFor: 2025 }), null],
  ['with a year in words', record({ year: '2025' }), null],
  ['that is broken', '{', null],
])('a kept year %s', (_, stored, expected) => {
  expect(cachedHomeChipYear(now, shelf(stored))).toBe(expected);
});

test('the chip names last year until this one has enough films, and nothing when nobody knows', async () => {
  const storage = shelf();
  expect(await resolveHomeChipYear(now, storage)).toBe(2025);
  expect(cachedHomeChipYear(now, storage)).toBe(2025);
  await trouble({ kind: 'broken' });
  expect(await resolveHomeChipYear(now, shelf())).toBeNull();
});

test('the best-loved genres lead, and empty ones have no chip', () => {
  const genre = (slug: string, titleCount: number) => ({ slug, name: slug, titleCount });
  const genres = [genre('comedy', 12), genre('documentary', 5), genre('drama', 0), genre('action', 7)];
  expect(nativeHomeGenreChips(genres).map(({ slug }) => slug)).toEqual(['comedy', 'action', 'documentary']);
});
