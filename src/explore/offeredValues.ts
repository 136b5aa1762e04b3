/*
 * Works out which values each filter can show and how many filters are in effect. offeredValues
 * holds on to one page and the applied state and returns a lookup by facet; the lookup starts from
 * the page's own list and turns to the vocabularies for genres and moods. selectionCount needs the
 * applied state alone.
 */
import type { ExploreFacetValue, ExplorePage } from '../titles/discovery/discoveryTypes';
import {
  CATALOG_MULTI_VALUE_FACETS,
  type CatalogFacetState,
  type CatalogMultiValueFacet,
} from '../titles/discovery/facets';
import type { CatalogGenre } from '../titles/types';
import type { Mood } from './vocabularies';

export type FacetValues = (facet: CatalogMultiValueFacet) => readonly ExploreFacetValue[];

type Vocabularies = { genres: readonly CatalogGenre[] | null; moods: readonly Mood[] | null };

/** What each facet has to offer. The moods are a fixed set; the genres have their names before the first page. */
export function offeredValues(
  page: ExplorePage | null,
  applied: CatalogFacetState,
  { genres, moods }: Vocabularies,
): FacetValues {
  return (facet) => {
    const known = page?.facets?.[facet] ?? [];
    const isSelected = (value: string) => applied[facet]?.includes(value) ?? false;
    // Only while there is no page: one that came without genre values gives an empty list, not the
    // whole vocabulary.
    if (facet === 'genre' && !page) {
      return (genres ?? []).map(({ slug, name }) => ({
        value: slug,
        label: name,
        available: true,
        selected: isSelected(slug),
      }));
    }
    if (facet !== 'mood' || !moods?.length) return known;
    // The vocabulary sets the order, and a page value that isn't among the moods is dropped.
    return moods.map(
      ({ id, label }) =>
        known.find(({ value }) => value === id) ?? {
          value: id,
          label,
          available: false,
          selected: isSelected(id),
        },
    );
  };
}

/** How many values filter; a pinned genre isn't the person's choice. */
export function selectionCount(facets: CatalogFacetState, pinnedGenre?: string): number {
  const values = CATALOG_MULTI_VALUE_FACETS.flatMap((facet) => facets[facet] ?? []);
  // Two genres, one of them pinned, and a minimum rating count as 2 - 1 + 1 = 2. A pin that isn't
  // applied takes nothing off.
  const pins = pinnedGenre !== undefined && facets.genre?.includes(pinnedGenre) ? 1 : 0;
  return values.length - pins + (facets.minRating ? 1 : 0);
}
