/*
 * Lays one made-up answer out under different chips and flags, and compares the row keys, joined
 * by spaces, with the expected order. A case overrides only the fields it is about.
 */
import type { CatalogPersonHit, CatalogTitleHit } from '../../titles/discovery/discoveryTypes';
import { searchRowKey, searchRows, type SearchChip, type ShownSearch } from './searchRows';

const title = (publicId: string, type: CatalogTitleHit['type'] = 'MOVIE'): CatalogTitleHit => ({
  publicId,
  type,
  title: publicId,
});
const person = (publicId: string): CatalogPersonHit => ({ publicId, name: publicId, creditCount: 1 });
const group = <T>(total: number, ...results: T[]) => ({ results, total, offset: 0 });

/**
 * The total of 30 people exceeds the two listed, which brings the 'more-people' row; leadTitles 2
 * puts 't3' behind it. 'p1' is also the top person and must not be listed twice.
 */
const full: ShownSearch = {
  query: 'keton',
  keystroke: false,
  exact: false,
  leadTitles: 2,
  page: {
    titles: group(3, title('t1'), title('t2', 'SERIES'), title('t3')),
    people: group(30, person('p1'), person('p2')),
    topPerson: person('p1'),
    correctedQuery: 'keaton',
    degraded: false,
  },
};

test.each<[string, Partial<ShownSearch>, SearchChip, string]>([
  [
    'people stand between the first titles and the later ones',
    {},
    'all',
    'corrected topPerson-p1 title-t1 title-t2 person-p2 more-people title-t3',
  ],
  [
    'while typing, the person in question is a row like the others',
    { keystroke: true },
    'all',
    'title-t1 title-t2 person-p1 person-p2 more-people title-t3',
  ],
  ['nobody is missing among the people', { exact: true }, 'people', 'person-p1 person-p2'],
  ['a kind’s titles serve until its own answer is there', { exact: true }, 'tv', 'title-t2'],
  ['a correction alone is no result', { page: { ...full.page, titles: group(0) } }, 'movies', ''],
  ['a search in reduced mode lists nothing', { page: { ...full.page, degraded: true } }, 'all', ''],
])('%s', (_, change, chip, rows) => {
  // The change replaces whole top-level fields, so a case that alters the page has to spread the
  // full one itself.
  expect(
    searchRows({ ...full, ...change }, chip)
      .map(searchRowKey)
      .join(' '),
  ).toBe(rows);
});
