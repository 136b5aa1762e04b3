/*
 * Works out which titles a choice of facets leaves, and which values each facet can still offer.
 * One table of functions says what a title is under each facet; filtering, availability and the
 * lists of known values draw on it, which keeps them in step. selectionOf turns query parameters
 * into a state without unknown values, the form that matching, facetToRelax and facetValues take.
 * Within one facet a single shared value is enough, while across facets all must hold.
 */
import type { ExploreFacetValue } from '../../src/titles/discovery/discoveryTypes';
import {
  CATALOG_FACET_ORDER,
  CATALOG_MULTI_VALUE_FACETS,
  type CatalogFacet,
  type CatalogFacetState,
  decodeCatalogFacets,
} from '../../src/titles/discovery/facets';
import { catalogue, GENRES, MOODS } from '../data/catalogue';
import type { Title } from '../data/model';
import { said, type Reader } from './reader';

/**
 * Each range includes its start and leaves out its end, so no length falls into two: 120 minutes
 * is '120-150', not '90-120'.
 */
const LENGTHS = [
  { id: 'under-90', from: 0, to: 90 },
  { id: '90-120', from: 90, to: 120 },
  { id: '120-150', from: 120, to: 150 },
  { id: 'over-150', from: 150, to: Infinity },
];
const RATINGS = ['5', '6', '7', '8'];
const TYPES = ['MOVIE', 'TV_MOVIE', 'SHORT', 'SPECIAL', 'SERIES', 'MINI_SERIES', 'SEASON', 'EPISODE'];

/** What a title is under each facet. */
const VALUES: Record<(typeof CATALOG_MULTI_VALUE_FACETS)[number], (title: Title) => readonly string[]> = {
  type: ({ type }) => [type],
  genre: ({ genres }) => genres,
  year: yearsOf,
  // 1927 gives 1927 - 7, so '1920'. A title without a year has no decade and fails once one is
  // chosen.
  decade: ({ year }) => (year === null ? [] : [String(year - (year % 10))]),
  length: ({ runtimeMinutes: minutes }) =>
    minutes === null
      ? []
      : LENGTHS.filter(({ from, to }) => minutes >= from && minutes < to).map(({ id }) => id),
  country: ({ countries }) => countries,
  language: ({ languages }) => languages,
  mood: ({ moods }) => moods,
};

/** A series that goes on belongs to each year since it began. */
function yearsOf({ year, airing }: Title): string[] {
  if (year === null) return [];
  // A series from 2020 still airing in 2023 gets 2023 - 2020 + 1 = 4 years; a finished one gets
  // just its first.
  const last = airing ? new Date().getFullYear() : year;
  return Array.from({ length: last - year + 1 }, (_, since) => String(year + since));
}

export type Selection = {
  state: CatalogFacetState;
  /** Asked for, but unknown to the catalogue. */
  dropped: { facet: string; value: string }[];
};

/** The facets that the request names, without the values that the catalogue doesn't know. */
export function selectionOf(params: URLSearchParams): Selection {
  const asked = decodeCatalogFacets(params);
  const state: CatalogFacetState = { minRating: asked.minRating };
  const dropped: Selection['dropped'] = [];
  for (const facet of CATALOG_MULTI_VALUE_FACETS) {
    // A type stays a type when nothing of it is there.
    const known = facet === 'type' ? TYPES : valuesOf(facet);
    const kept = asked[facet]?.filter((value) => known.includes(value));
    // The key stays unset when no known value is left: matching reads a missing list as no
    // restriction, but an empty one would match nothing.
    if (kept?.length) state[facet] = kept;
    for (const value of asked[facet] ?? []) if (!known.includes(value)) dropped.push({ facet, value });
  }
  return { state, dropped };
}

export function matching(state: CatalogFacetState, titles: readonly Title[] = catalogue().titles): Title[] {
  // Zero switches the rating test off. Otherwise a title without a score counts as 0 and fails.
  const rating = Number(state.minRating ?? 0);
  return titles.filter(
    (title) =>
      (rating === 0 || (title.score ?? 0) >= rating) &&
      CATALOG_MULTI_VALUE_FACETS.every((facet) => {
        const wanted = state[facet];
        return !wanted || VALUES[facet](title).some((value) => wanted.includes(value));
      }),
  );
}

function without(state: CatalogFacetState, facet: CatalogFacet): CatalogFacetState {
  return { ...state, [facet]: undefined };
}

/** Without which facet there would be results. "rating" is the minimum rating's name here. */
export function facetToRelax(state: CatalogFacetState): string | null {
  // Lifts one facet at a time, in the fixed order, and stops at the first that helps; null means
  // no single one does. On a state that already has results it names the first facet set.
  const facet = CATALOG_FACET_ORDER.find((name) => state[name] && matching(without(state, name)).length > 0);
  return facet === 'minRating' ? 'rating' : (facet ?? null);
}

/** The values of each facet. Those that would leave nothing are there, and not available. */
export function facetValues(state: CatalogFacetState, reader: Reader): Record<string, ExploreFacetValue[]> {
  const lists = CATALOG_MULTI_VALUE_FACETS.map((facet) => {
    // The facet's own choice is lifted first, so that its other values stay available beside the
    // chosen one. The other facets still apply.
    const left = new Set(matching(without(state, facet)).flatMap(VALUES[facet]));
    const values = valuesOf(facet).map((value) => ({
      value,
      label: labelOf(facet, value, reader),
      available: left.has(value),
      selected: state[facet]?.includes(value) ?? false,
    }));
    return [facet, values] as const;
  });
  // The leading 0 keeps an empty list from giving -Infinity. A best score of 7.4 leaves 5, 6 and 7
  // available, but not 8.
  const best = Math.max(0, ...matching(without(state, 'minRating')).map(({ score }) => score ?? 0));
  const ratings = RATINGS.map((value) => ({
    value,
    label: `${value}+`,
    available: best >= Number(value),
    selected: state.minRating === value,
  }));
  return { ...Object.fromEntries(lists), minRating: ratings };
}

const TERMS: Partial<Record<string, typeof GENRES>> = { genre: GENRES, mood: MOODS };

function valuesOf(facet: (typeof CATALOG_MULTI_VALUE_FACETS)[number]): string[] {
  if (facet === 'length') return LENGTHS.map(({ id }) => id);
  const terms = TERMS[facet];
  if (terms) return terms.map(({ id }) => id);
  return [...new Set(catalogue().titles.flatMap(VALUES[facet]))].sort();
}

/** Null where the app has words of its own. */
function labelOf(facet: string, value: string, reader: Reader): string | null {
  const name = TERMS[facet]?.find(({ id }) => id === value)?.name;
  return name ? said(name, reader.locale) : null;
}
