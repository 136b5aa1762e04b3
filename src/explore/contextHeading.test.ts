/*
 * Checks the heading against a table of filter sets: a shortcut or a single value gives a name,
 * while other combinations, and a genre without a label, fall back to the plain heading.
 */
import { exploreContextHeading } from './contextHeading';

test.each([
  ['a kind', { type: ['MOVIE'] }, 'Movies'],
  ['a shortcut of home', { type: ['SERIES', 'MINI_SERIES'] }, 'TV Shows'],
  ['a genre by the catalogue’s name', { genre: ['film-noir'] }, 'Film noir'],
  ['a genre without a name', { genre: ['gone'] }, 'Explore'],
  ['a country', { country: ['DE'] }, 'Germany'],
  ['two values', { genre: ['film-noir', 'gone'] }, 'Explore'],
  ['two facets', { genre: ['film-noir'], year: ['1945'] }, 'Explore'],
  ['a kind above a rating', { type: ['MOVIE'], minRating: '7' }, 'Explore'],
])('%s', (_, facets, heading) => {
  expect(
    exploreContextHeading('en', facets, (_facet, value) => (value === 'film-noir' ? 'Film noir' : null)),
  ).toBe(heading);
});
