import type {
  CatalogPersonHit,
  CatalogSearchPage,
  CatalogTitleHit,
} from '../../titles/discovery/discoveryTypes';

/** What an answer looks like as a list, under each of the four chips. */

export const SEARCH_CHIPS = ['all', 'people', 'movies', 'tv'] as const;

export type SearchChip = (typeof SEARCH_CHIPS)[number];

export const SEARCH_TYPE_FILTER: Readonly<Record<'movies' | 'tv', readonly string[]>> = {
  movies: ['MOVIE', 'TV_MOVIE', 'SHORT'],
  tv: ['SERIES', 'MINI_SERIES', 'SPECIAL', 'SEASON', 'EPISODE'],
};

const LEAD_PEOPLE = 10;
const ANY_TYPE: readonly string[] = [];

/** The types that a chip asks for; the same list for chips that share their answer. */
export function typesOf(chip: SearchChip): readonly string[] {
  return chip === 'movies' || chip === 'tv' ? SEARCH_TYPE_FILTER[chip] : ANY_TYPE;
}

/** An answer with the search that it belongs to. */
export type ShownSearch = {
  /** The first answer, grown by the later ones. */
  page: CatalogSearchPage;
  query: string;
  keystroke: boolean;
  exact: boolean;
  /** So many titles came with the first answer: people stand between them and the later ones. */
  leadTitles: number;
};

export type SearchRow =
  | { kind: 'corrected'; corrected: string }
  | { kind: 'topPerson'; hit: CatalogPersonHit }
  | { kind: 'title'; hit: CatalogTitleHit }
  | { kind: 'person'; hit: CatalogPersonHit }
  | { kind: 'more-people' };

export function searchRowKey(row: SearchRow): string {
  return 'hit' in row ? `${row.kind}-${row.hit.publicId}` : row.kind;
}

/** Empty where there is nothing to list; a notice then says why. */
export function searchRows(
  { page, keystroke, exact, leadTitles }: ShownSearch,
  chip: SearchChip,
): SearchRow[] {
  if (page.degraded) return [];
  const topPerson = (chip === 'all' && !keystroke && page.topPerson) || null;
  const types = typesOf(chip);
  const titles = page.titles.results
    // Until the answer for the chip is there, the old one's titles of its kind serve.
    .filter(({ type }) => types.length === 0 || types.includes(type))
    .map((hit) => ({ kind: 'title', hit }) as const);
  const people = chip === 'all' ? page.people.results.slice(0, LEAD_PEOPLE) : page.people.results;
  const personRows = people
    .filter(({ publicId }) => publicId !== topPerson?.publicId)
    .map((hit) => ({ kind: 'person', hit }) as const);

  const hits: SearchRow[] = topPerson ? [{ kind: 'topPerson', hit: topPerson }] : [];
  if (chip === 'people') hits.push(...personRows);
  else if (chip !== 'all') hits.push(...titles);
  else {
    hits.push(...titles.slice(0, leadTitles), ...personRows);
    if (page.people.total > people.length) hits.push({ kind: 'more-people' });
    hits.push(...titles.slice(leadTitles));
  }
  const corrected = !keystroke && !exact && page.correctedQuery?.trim();
  return corrected && hits.length > 0 ? [{ kind: 'corrected', corrected }, ...hits] : hits;
}
