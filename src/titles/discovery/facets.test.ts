/*
 * Pins the URL form of a facet selection and the operations that change one. Writing and reading
 * are tested apart, each against literal text or state, so a change to both that still round-trips
 * would show here. Such a change would alter the meaning of links that already exist.
 */
import {
  CATALOG_EXPLORE_FACETS,
  CATALOG_SEARCH_FACETS,
  CATALOG_SURPRISE_FACETS,
  type CatalogFacetState,
  decodeCatalogFacets,
  encodeCatalogFacets,
  isWellFormedMinRating,
  normalizeLegacyLengthValues,
  surpriseNoResultKey,
  toggleCatalogFacetValue,
  withoutDroppedValues,
} from './facets';

/**
 * Both spellings of drama collapse after trimming, and 'a,b' and the blank are left out, so genre
 * is written as plain "drama".
 */
const picky: CatalogFacetState = {
  type: ['SERIES', 'MINI_SERIES'],
  genre: [' drama ', 'drama', 'a,b', ' '],
  mood: ['dark'],
  minRating: ' 7.5 ',
};

test.each([
  [CATALOG_EXPLORE_FACETS, 'type=MINI_SERIES,SERIES&genre=drama&minRating=7.5&mood=dark'],
  [CATALOG_SEARCH_FACETS, 'type=MINI_SERIES,SERIES'],
  [CATALOG_SURPRISE_FACETS, 'type=MINI_SERIES,SERIES&genre=drama&minRating=7.5&mood=dark'],
])('%j are written in one canonical form', (allow, text) => {
  // The comma between values is percent-encoded by `URLSearchParams`, hence the decoding before
  // the comparison.
  expect(decodeURIComponent(encodeCatalogFacets(picky, allow).toString())).toBe(text);
});

// Only the first of two `genre` parameters is read. A malformed `minRating` isn't replaced by
// `rating`, which steps in only where `minRating` is absent.
test.each([
  ['genre=comedy,,drama,%20comedy', { genre: ['comedy', 'drama'] }],
  ['genre=drama&genre=comedy', { genre: ['drama'] }],
  ['length=90-120,120-150', { length: ['120-150', '90-120'] }],
  ['rating=7&sort=newest&from=surprise', { minRating: '7' }],
  ['minRating=abc&rating=7', {}],
  ['minRating=%208%20', { minRating: '8' }],
])('%s is read as %j', (query, state) => {
  expect(decodeCatalogFacets(new URLSearchParams(query))).toEqual(state);
});

test('minimum ratings are plain decimals from 0 to 10', () => {
  const values = ['0', '7', '7.5', '10', '10.0', '7.', '.5', '-1', '1e1', '10.5', '7,5', 'abc', ''];
  expect(values.filter(isWellFormedMinRating)).toEqual(['0', '7', '7.5', '10', '10.0']);
});

// `toStrictEqual` tells a removed key from one set to undefined: a facet without values must be
// gone from the state.
test.each([
  [{ genre: ['drama'] }, 'Drama', {}],
  [{ genre: ['drama'], year: ['1922'] }, 'comedy', { genre: ['comedy', 'drama'], year: ['1922'] }],
  [{}, 'a,b', {}],
])('%j toggled by genre %s becomes %j', (before, value, after) => {
  expect(toggleCatalogFacetValue(before, 'genre', value)).toStrictEqual(after);
});

test('values that the backend dropped leave the selection', () => {
  const state = { minRating: '7', genre: ['comedy', 'drama'] };
  // 'toString' is no facet and must be passed over, not looked up on the object.
  const dropped = [
    { facet: 'genre', value: 'comedy' },
    { facet: 'minRating', value: '7' },
    { facet: 'toString', value: 'x' },
  ];
  expect(withoutDroppedValues(state, dropped)).toStrictEqual({ genre: ['drama'] });
});

// The year doesn't count for a surprise draw, so once drama is dropped no filter is left to blame.
test('an empty surprise draw blames the filters only when one of them counts', () => {
  const drama = { genre: ['drama'], year: ['1922'] };
  expect(surpriseNoResultKey(drama)).toBe('catalog.surprise.noMatch');
  expect(surpriseNoResultKey(drama, [{ facet: 'genre', value: 'drama' }])).toBe('catalog.surprise.emptyPool');
});

// 'Feature' matches in spite of its capital, and the buckets that two old values share appear
// once, in order of first appearance.
test('runtime buckets of older links become the current ones', () => {
  expect(normalizeLegacyLengthValues({ length: ['Feature', '90-120', 'short', 'standard'] }).length).toEqual([
    '90-120',
    '120-150',
    'under-90',
  ]);
});
