import type { CatalogMoods, ExploreFacetValue, ExplorePage } from '../catalogue/discoveryTypes';
import {
  CATALOG_MULTI_VALUE_FACETS,
  type CatalogFacetState,
  type CatalogMultiValueFacet,
} from '../catalogue/facets';

export type Mood = CatalogMoods['moods'][number];
export type FacetValues = (facet: CatalogMultiValueFacet) => readonly ExploreFacetValue[];

/** What each facet has to offer. The moods are a fixed set, whatever the page knows of them. */
export function offeredValues(
  page: ExplorePage | null,
  moods: readonly Mood[],
  applied: CatalogFacetState,
): FacetValues {
  return (facet) => {
    const known = page?.facets?.[facet] ?? [];
    if (facet !== 'mood' || moods.length === 0) return known;
    return moods.map(
      ({ id, label }) =>
        known.find(({ value }) => value === id) ?? {
          value: id,
          label,
          available: false,
          selected: applied.mood?.includes(id) ?? false,
        },
    );
  };
}

/** How many values filter; a pinned genre isn't the person's choice. */
export function selectionCount(facets: CatalogFacetState, pinnedGenre?: string): number {
  const values = CATALOG_MULTI_VALUE_FACETS.flatMap((facet) => facets[facet] ?? []);
  const pins = pinnedGenre !== undefined && facets.genre?.includes(pinnedGenre) ? 1 : 0;
  return values.length - pins + (facets.minRating ? 1 : 0);
}
