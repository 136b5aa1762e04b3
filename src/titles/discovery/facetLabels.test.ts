/*
 * Pins how facet values are worded, put in order and cut to a short list, and how a further page
 * of cards joins those already shown. The wording tests go through the real `tOrKey` lookup, so
 * they fail when a translated text changes as well as when the code does.
 */
import { tOrKey } from '../../i18n/translate';
import type { CatalogCard } from '../types';
import {
  appendNewCards,
  catalogFacetValueLabel,
  orderedFacetValues,
  visibleFacetValues,
} from './facetLabels';

// Keys match by exact spelling: 'movie' isn't 'MOVIE' and reads as itself, and 'constructor'
// mustn't find what plain objects inherit. An empty backend label counts as none.
test.each([
  ['genre', 'drama', 'Drama', 'Drama'],
  ['genre', 'drama', '', 'drama'],
  ['type', 'MOVIE', null, 'Movies'],
  ['type', 'movie', null, 'movie'],
  ['type', 'constructor', null, 'constructor'],
  ['length', 'over-150', null, 'Over 2 h 30 min'],
  ['country', 'de', null, 'Germany'],
  ['country', 'deu', null, 'deu'],
  ['country', 'qq', null, 'qq'],
  ['decade', '1990', null, '1990s'],
  ['decade', '199x', null, '199x'],
  ['year', '2024', null, '2024'],
])('%s %s, called %j by the backend, reads as %s', (facet, value, serverLabel, text) => {
  expect(catalogFacetValueLabel(facet, value, serverLabel, 'en', tOrKey)).toBe(text);
});

// The tens digit decides: 1 in 2010 and 9 in 1990 take 'lar, 0 in 2000 and 8 in 1980 keep 'ler.
test.each([
  ['2010', "2010'lar"],
  ['2000', "2000'ler"],
  ['1990', "1990'lar"],
  ['1980', "1980'ler"],
])('in Turkish, the decade %s reads as %s', (value, text) => {
  expect(catalogFacetValueLabel('decade', value, null, 'tr', tOrKey)).toBe(text);
});

test('years stand newest first, and a selected value is never hidden', () => {
  const values = ['2019', '2024', 'unknown', '2021'].map((value) => ({ value }));
  const order = (facet: string) => orderedFacetValues(facet, values).map(({ value }) => value);
  expect(order('year')).toEqual(['2024', '2021', '2019', 'unknown']);
  expect(order('genre')).toEqual(['2019', '2024', 'unknown', '2021']);

  // Index 10 falls to the cap of ten, while index 11 survives because it is selected.
  const twelve = Array.from({ length: 12 }, (_, index) => ({ index, selected: index === 11 }));
  expect(visibleFacetValues(twelve, false).map(({ index }) => index)).toEqual([
    0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 11,
  ]);
});

test('a repeated card keeps its first place', () => {
  const card = (id: string): CatalogCard => ({
    id,
    type: 'MOVIE',
    title: id,
    genres: [],
    canonicalPath: '/',
  });
  // 'c' comes twice within the new page itself, so checking against the shown cards alone wouldn't
  // do.
  const merged = appendNewCards([card('a'), card('b')], [card('b'), card('c'), card('c')]);
  expect(merged.map(({ id }) => id)).toEqual(['a', 'b', 'c']);
});
