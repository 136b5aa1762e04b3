/*
 * Picks one heading for a set of filters by trying names in order. A minimum rating rules out any
 * name; then a fixed chip of home with the same filters lends its label; then a lone value of a
 * lone facet names the page. Anything else gets the plain heading.
 */
import { HOME_FIXED_CHIPS } from '../home/head/genreChips';
import type { LocaleCode } from '../i18n/locales';
import { t, tOrKey } from '../i18n/translate';
import { catalogFacetValueLabel } from '../titles/discovery/facetLabels';
import {
  CATALOG_MULTI_VALUE_FACETS,
  decodeCatalogFacets,
  type CatalogFacetState,
  type CatalogMultiValueFacet,
} from '../titles/discovery/facets';
import { facetText } from './exploreFeed';

/** These read well without a label from the backend. */
const WORDED_HERE: readonly CatalogMultiValueFacet[] = ['type', 'length', 'country', 'language', 'year'];

/** Names the page after its filter, where one name covers it. */
export function exploreContextHeading(
  locale: LocaleCode,
  facets: CatalogFacetState,
  labelOf: (facet: CatalogMultiValueFacet, value: string) => string | null | undefined,
): string {
  const plain = t(locale, 'catalog.explore.heading');
  if (facets.minRating) return plain;

  const wanted = facetText(facets);
  // Both sides are compared in the same encoded form. Chips without facets are skipped, or one
  // would match an empty choice.
  const chip = HOME_FIXED_CHIPS.find(
    (entry) =>
      Object.keys(entry.facets).length > 0 &&
      facetText(decodeCatalogFacets(new URLSearchParams(entry.facets))) === wanted,
  );
  if (chip) return t(locale, chip.labelKey);

  // The rest elements reveal a second facet or value: ['film-noir', 'gone'] leaves 'gone' in
  // `moreValues`, so the heading stays plain.
  const [facet, ...others] = CATALOG_MULTI_VALUE_FACETS.filter((name) => facets[name]?.length);
  const [value, ...moreValues] = (facet && facets[facet]) ?? [];
  if (!facet || value === undefined || others.length > 0 || moreValues.length > 0) return plain;
  const label = labelOf(facet, value);
  if (!label && !WORDED_HERE.includes(facet)) return plain;
  return catalogFacetValueLabel(facet, value, label, locale, tOrKey);
}
