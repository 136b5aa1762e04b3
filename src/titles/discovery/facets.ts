/** One vocabulary for every place that filters the catalogue, and its one URL form. */
export type CatalogFacetState = {
  type?: string[];
  genre?: string[];
  year?: string[];
  decade?: string[];
  /**
   * The one facet with a single value. It stays text, so "10" and "10.0" are different selections
   * once encoded.
   */
  minRating?: string;
  length?: string[];
  country?: string[];
  language?: string[];
  mood?: string[];
};

export type CatalogFacet = keyof CatalogFacetState;
export type CatalogMultiValueFacet = Exclude<CatalogFacet, 'minRating'>;
export type DroppedFacetValue = { facet: string; value: string };

/**
 * Parameters are written in this order, so moving an entry changes the encoded text of selections
 * that use it, and with it their identity.
 */
export const CATALOG_FACET_ORDER = [
  'type',
  'genre',
  'year',
  'decade',
  'minRating',
  'length',
  'country',
  'language',
  'mood',
] as const satisfies readonly CatalogFacet[];

export const CATALOG_MULTI_VALUE_FACETS = [
  'type',
  'genre',
  'year',
  'decade',
  'length',
  'country',
  'language',
  'mood',
] as const satisfies readonly CatalogMultiValueFacet[];

export const CATALOG_EXPLORE_FACETS: readonly CatalogFacet[] = CATALOG_FACET_ORDER;
/**
 * Encoding for search leaves out the other facets without a word, even where the state holds them.
 */
export const CATALOG_SEARCH_FACETS: readonly CatalogFacet[] = ['type', 'year'];
export const CATALOG_SURPRISE_FACETS: readonly CatalogFacet[] = [
  'type',
  'genre',
  'mood',
  'minRating',
  'length',
];

export const CATALOG_EXPLORE_SORTS = ['newest', 'rating', 'popularity', 'alphabetical'] as const;
export type CatalogExploreSort = (typeof CATALOG_EXPLORE_SORTS)[number];

/**
 * Compares exactly, so 'Newest' or a value that isn't a string is refused.
 */
export function isCatalogExploreSort(value: unknown): value is CatalogExploreSort {
  return CATALOG_EXPLORE_SORTS.some((sort) => sort === value);
}

/** A comma would split the value on its way back. */
export function isWellFormedValue(value: string): boolean {
  return value.trim() !== '' && !value.includes(',');
}

export function isWellFormedMinRating(value: string): boolean {
  const rating = value.trim();
  // The pattern has to come before `Number`, which would take "1e1" for 10 and an empty text for
  // 0. It also rules out signs, "7." and ".5".
  return /^[0-9]+(?:\.[0-9]+)?$/.test(rating) && Number(rating) <= 10;
}

/** Two lists that mean the same become the same text, whatever the phone's language sorts like. */
function canonicalizeValues(values: readonly string[] | undefined): string[] {
  const kept = (values ?? []).filter(isWellFormedValue).map((value) => value.trim());
  // Compares by code unit, so '120-150' stands before '90-120'. Duplicates are found by exact
  // spelling: 'Drama' and 'drama' both stay.
  return [...new Set(kept)].sort((a, b) => (a < b ? -1 : a > b ? 1 : 0));
}

type AllowedFacets = readonly CatalogFacet[] | { allow: readonly CatalogFacet[] };

/**
 * Writes into the caller's `params` and leaves its other entries alone. A facet with nothing valid
 * to write is skipped, not deleted, so a value that `params` already holds for it stays.
 */
export function appendCatalogFacets(
  params: URLSearchParams,
  state: CatalogFacetState,
  allow: AllowedFacets,
): void {
  // An array has no `allow` property, which is what tells the two forms apart.
  const allowed = 'allow' in allow ? allow.allow : allow;
  for (const facet of CATALOG_FACET_ORDER) {
    if (!allowed.includes(facet)) continue;
    if (facet === 'minRating') {
      if (state.minRating !== undefined && isWellFormedMinRating(state.minRating)) {
        params.set(facet, state.minRating.trim());
      }
      continue;
    }
    const values = canonicalizeValues(state[facet]);
    if (values.length > 0) params.set(facet, values.join(','));
  }
}

/** The text form of the answer is the selection's identity: equal selections give equal texts. */
export function encodeCatalogFacets(state: CatalogFacetState, allow: AllowedFacets): URLSearchParams {
  const params = new URLSearchParams();
  appendCatalogFacets(params, state, allow);
  return params;
}

export function decodeCatalogFacets(params: URLSearchParams): CatalogFacetState {
  const state: CatalogFacetState = {};
  // Links from older versions say "rating".
  const minRating = params.get('minRating') ?? params.get('rating');
  // The fallback above covers only an absent `minRating`: "minRating=abc&rating=7" gives no rating
  // at all.
  if (minRating !== null && isWellFormedMinRating(minRating)) state.minRating = minRating.trim();
  for (const facet of CATALOG_MULTI_VALUE_FACETS) {
    // `get` returns the first parameter of that name, so "genre=drama&genre=comedy" yields drama
    // alone. A facet left without values gets no key rather than an empty list.
    const values = canonicalizeValues(params.get(facet)?.split(','));
    if (values.length > 0) state[facet] = values;
  }
  return state;
}

/**
 * Returns a new state and leaves the given one untouched.
 */
export function toggleCatalogFacetValue(
  state: CatalogFacetState,
  facet: CatalogMultiValueFacet,
  value: string,
): CatalogFacetState {
  const current = state[facet] ?? [];
  // Matching ignores case, so toggling 'Drama' takes 'drama' out instead of adding a second
  // spelling.
  const others = current.filter((entry) => entry.toLowerCase() !== value.toLowerCase());
  // A shorter list means the value was selected and is now off; otherwise it is added.
  // Canonicalizing then discards a malformed addition: 'a,b' on an empty state leaves it empty.
  const next = canonicalizeValues(others.length < current.length ? others : [...current, value]);
  const { [facet]: _, ...rest } = state;
  return next.length > 0 ? { ...rest, [facet]: next } : rest;
}

export function isEmptyFacetState(state: CatalogFacetState): boolean {
  // A minimum rating of "0" is a non-empty text and so counts as a filter.
  return !state.minRating && CATALOG_MULTI_VALUE_FACETS.every((facet) => !state[facet]?.length);
}

/** Which field to clear when an explore answer proposes to relax a facet. */
export function relaxFacetToStateKey(name: string): CatalogFacet | null {
  if (name === 'rating') return 'minRating';
  return CATALOG_FACET_ORDER.find((facet) => facet === name) ?? null;
}

/**
 * Values are compared exactly here, unlike in the toggle: a dropped 'Drama' leaves 'drama'
 * selected.
 */
export function withoutDroppedValues(
  state: CatalogFacetState,
  dropped: readonly DroppedFacetValue[],
): CatalogFacetState {
  if (dropped.length === 0) return state;
  // A shallow copy is enough, because the lists below are replaced by filtered ones and never
  // changed in place.
  const next = { ...state };
  for (const { facet: name, value } of dropped) {
    // Searching the known names keeps a backend name such as 'toString' from reaching an inherited
    // property.
    const facet = CATALOG_FACET_ORDER.find((known) => known === name);
    if (facet === undefined) continue;
    if (facet === 'minRating') {
      if (next.minRating === value) delete next.minRating;
      continue;
    }
    const kept = next[facet]?.filter((entry) => entry !== value);
    if (kept?.length) next[facet] = kept;
    else delete next[facet];
  }
  return next;
}

/**
 * Judged by what would be encoded, so a year alone or a malformed rating doesn't count as a
 * filter.
 */
export function hasSurpriseFilters(state: CatalogFacetState): boolean {
  return encodeCatalogFacets(state, CATALOG_SURPRISE_FACETS).toString() !== '';
}

/**
 * Dropped values are taken out first, since a filter that was ignored can't have emptied the draw.
 */
export function surpriseNoResultKey(state: CatalogFacetState, dropped: readonly DroppedFacetValue[] = []) {
  return hasSurpriseFilters(withoutDroppedValues(state, dropped))
    ? 'catalog.surprise.noMatch'
    : 'catalog.surprise.emptyPool';
}

const LEGACY_LENGTHS = new Map([
  ['short', ['under-90']],
  ['standard', ['under-90']],
  ['feature', ['90-120', '120-150']],
  ['epic', ['over-150']],
]);

/**
 * Undefined for a current bucket, which lets it serve both as the test for old values and as their
 * translation.
 */
const currentLengths = (value: string) => LEGACY_LENGTHS.get(value.trim().toLowerCase());

/** Older links carry runtime buckets that the backend no longer knows. */
export function normalizeLegacyLengthValues(state: CatalogFacetState): CatalogFacetState {
  // Without an old value the same object comes back, unsorted and with its duplicates. Otherwise
  // ['Feature', '90-120'] becomes ['90-120', '120-150'], in order of appearance; sorting is left
  // to the encoder.
  if (!state.length?.some(currentLengths)) return state;
  return {
    ...state,
    length: [...new Set(state.length.flatMap((value) => currentLengths(value) ?? [value]))],
  };
}
