/*
 * Checks which facts `detailGroups` finds worth telling and how they are worded, and how
 * `formatDay` writes dates. The helper `facts` builds a nearly empty title, adds what a case needs
 * and flattens the groups into one object, so that a case compares keys and texts without caring
 * about the grouping. Comparing with `toEqual` also proves that no further fact appears.
 */
import type { LocaleCode } from '../../../i18n/locales';
import type {
  CatalogCard,
  CatalogProduction,
  CatalogRecordSummary,
  CatalogTitleRecord,
} from '../../../titles/types';
import { detailGroups, formatDay } from './detailFacts';

/**
 * Fills in the required lists as empty, so a case names just the ones it is about.
 */
const production = (more: Partial<CatalogProduction>): Partial<CatalogTitleRecord> => ({
  production: {
    companies: [],
    networks: [],
    countries: [],
    originCountry: [],
    spokenLanguages: [],
    ...more,
  },
});

function facts(
  summary: Partial<CatalogRecordSummary>,
  more: Partial<CatalogTitleRecord> = {},
  locale: LocaleCode = 'en',
): Record<string, unknown> {
  // The title is "T" on purpose: the first case gives the same text as original title and expects
  // no fact from it.
  const card: CatalogCard = { id: 'x', type: 'MOVIE', title: 'T', genres: [], canonicalPath: '/x' };
  const data = {
    summary: { card, certifications: [], countries: [], ...summary },
    ratings: [],
    cast: [],
    crew: [],
    backdrops: [],
    ...more,
  };
  const all = detailGroups(locale, data).flatMap((group) => group.facts);
  // Chips come before the value, so the age ratings show up as a list and the other facts as text.
  return Object.fromEntries(all.map(({ key, value, chips }) => [key, chips ?? value]));
}

// The two origin cases belong together. US twice against US and CA is a different set, so the
// origin is told, and once only. GB and US against US and GB is the same set in another order, so
// it is left out. Counts of zero are dropped as well: no wins and 3 nominations read "3
// nominations".
test.each([
  ['what the page says already', { originalTitle: 'T', status: 'UNKNOWN' }, {}, {}],
  [
    'countries that the production lacks, and an origin that differs',
    { countries: ['US', 'CA'] },
    production({ originCountry: ['US', 'US'] }),
    { countries: 'United States, Canada', origin: 'United States' },
  ],
  [
    'an origin that is the same',
    { countries: ['US', 'GB'] },
    production({ originCountry: ['GB', 'US'] }),
    {
      countries: 'United States, United Kingdom',
    },
  ],
  ['a country that nobody knows', { countries: ['QQ'] }, {}, {}],
  [
    'the only language',
    { originalLanguage: 'en' },
    production({ spokenLanguages: ['en'] }),
    {
      'original-language': 'English',
    },
  ],
  [
    'more languages',
    { originalLanguage: 'en' },
    production({ spokenLanguages: ['en', 'fr'] }),
    { 'original-language': 'English', 'spoken-languages': 'English, French' },
  ],
  ['prizes', {}, { awards: { totalWins: 0, totalNominations: 3 } }, { awards: '3 nominations' }],
  ['one prize', {}, { awards: { totalWins: 1, totalNominations: 2 } }, { awards: '1 win · 2 nominations' }],
  [
    'age ratings',
    {
      certifications: [
        { country: 'US', certification: 'PG-13' },
        { country: 'GB', certification: '12A' },
      ],
    },
    {},
    { certification: ['US PG-13', 'GB 12A'] },
  ],
])('%s', (_, summary, more, expected) => {
  expect(facts(summary, more)).toEqual(expected);
});

test('a list keeps its commas where the platform leaves them out', () => {
  // Chinese lists are joined with their own mark "、" and not with a Latin comma.
  expect(facts({ countries: ['FR', 'GB'] }, {}, 'zh')).toEqual({ countries: '法国、英国' });
});

test('a phone can neither join lists nor name codes by itself', () => {
  // Kept so that the `finally` block can put them back; other tests in the same process need them.
  const { ListFormat, DisplayNames } = Intl;
  Object.assign(Intl, { ListFormat: undefined, DisplayNames: undefined });
  try {
    const made = production({ companies: ['أ', 'ب'], spokenLanguages: ['de', 'en'] });
    // Without `DisplayNames` the languages appear under their own names, even for an Arabic
    // reader, while the comma is still the Arabic one.
    expect(facts({}, made, 'ar')).toMatchObject({
      companies: 'أ، ب',
      'spoken-languages': 'Deutsch، English',
    });
  } finally {
    Object.assign(Intl, { ListFormat, DisplayNames });
  }
});

// The second case is close to midnight in UTC: its day must stay March 1 and not follow the local
// clock. Thai dates keep the year 2021, although the platform's default for Thai is the Buddhist
// calendar, which would give 2564. Text that isn't a date comes back unchanged.
test.each([
  ['2021-03-01', 'en', 'Mar 1, 2021'],
  ['2021-03-01T23:30:00Z', 'en', 'Mar 1, 2021'],
  ['2021-03-01', 'th', '1 มี.ค. 2021'],
  ['soon', 'en', 'soon'],
] as const)('%s reads in "%s" as %s in every time zone', (text, locale, day) => {
  expect(formatDay(text, locale)).toBe(day);
});
