/*
 * Composes the relative paths, query included, of the catalogue's listing requests. Each exported
 * builder encodes the reference into its own path and hands the query to one shared helper, which
 * checks the reference, drops empty parameters and joins the rest in the order the builder names
 * them. Nothing is sent from here.
 */
import type { CatalogRef } from '../core/catalogRefs';

export const CATALOG_LIST_SIZE_MIN = 1;
export const CATALOG_LIST_SIZE_MAX = 50;

type QueryValue = string | number | null | undefined;
type PageQuery = { locale: string; cursor?: string | null; size?: number };
export type CatalogEpisodesQuery = PageQuery & { season?: number | null };

export function catalogSeasonsPath(ref: CatalogRef, { locale }: { locale: string }): string {
  return listingPath(ref, `/catalog/${encodeURIComponent(ref)}/seasons`, { locale });
}

export function catalogEpisodesPath(
  ref: CatalogRef,
  { locale, season, cursor, size }: CatalogEpisodesQuery,
): string {
  return listingPath(ref, `/catalog/${encodeURIComponent(ref)}/episodes`, { locale, season, cursor, size });
}

export function catalogCreditsPath(
  ref: CatalogRef,
  { locale, department, cursor, size }: PageQuery & { department?: string | null },
): string {
  return listingPath(ref, `/catalog/${encodeURIComponent(ref)}/credits`, {
    locale,
    department,
    cursor,
    size,
  });
}

export function catalogPersonFilmographyPath(
  ref: CatalogRef,
  { locale, sort, cursor, size }: PageQuery & { sort?: string | null },
): string {
  return listingPath(ref, `/catalog/person/${encodeURIComponent(ref)}/filmography`, {
    locale,
    sort,
    cursor,
    size,
  });
}

/** A reference that the backend would refuse is a fault of the caller, and is told here rather than by a 400. */
function listingPath(ref: CatalogRef, path: string, query: Record<string, QueryValue>): string {
  const fault = 'catalog listing path: {ref}';
  if (ref.trim() === '') throw new Error(`${fault} is empty — resolve a record ref before composing a path`);
  // Both marks together give a slug away. A UUID has hyphens but no underscore, and a bare
  // `mv_7X9K2M4P1Q` has an underscore but no hyphen, so both pass.
  if (ref.includes('_') && ref.includes('-')) {
    throw new Error(
      `${fault} still carries a slug tail (${ref}) — strip it with the public-id helper, the backend answers 400`,
    );
  }
  // Zero is a value here, so season 0 stays as `season=0`, while null, undefined and an empty
  // string drop the parameter.
  const pairs = Object.entries(query).flatMap(([name, value]) =>
    value === null || value === undefined || value === '' ? [] : [`${name}=${encodeURIComponent(value)}`],
  );
  return pairs.length > 0 ? `${path}?${pairs.join('&')}` : path;
}
