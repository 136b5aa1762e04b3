/** A record's address: a public id or a UUID. Routes may add a slug tail, which no backend call takes. */
export type CatalogRef = string;

export type CatalogKind = 'movie' | 'series' | 'season' | 'episode' | 'person';

// The body is Crockford's base 32: no I, L, O or U, so that an id read aloud or retyped stays itself.
export const CATALOG_PUBLIC_ID_PATTERN = /^(?:mv|sr|sn|ep|pn)_[0-9A-HJKMNP-TV-Z]{10}$/;

export const CATALOG_UUID_PATTERN =
  /^[0-9a-fA-F]{8}-[0-9a-fA-F]{4}-[0-9a-fA-F]{4}-[0-9a-fA-F]{4}-[0-9a-fA-F]{12}$/;

const KIND_BY_PREFIX = new Map<string, CatalogKind>([
  ['mv', 'movie'],
  ['sr', 'series'],
  ['sn', 'season'],
  ['ep', 'episode'],
  ['pn', 'person'],
]);

const PREFIX_LENGTH = 'mv_'.length;

export function isBareCatalogPublicId(value: string): boolean {
  return CATALOG_PUBLIC_ID_PATTERN.test(value);
}

export function toBareCatalogRef(value: string): CatalogRef | null {
  if (CATALOG_UUID_PATTERN.test(value)) return value;
  const tail = value.indexOf('-', PREFIX_LENGTH);
  const candidate = tail < 0 ? value : value.slice(0, tail);
  return isBareCatalogPublicId(candidate) ? candidate : null;
}

/** Looks at the beginning alone: whether there is such a record, its page finds out. */
export function catalogKindByPrefix(value: string): CatalogKind | null {
  return (/^[a-z]{2}_[\w-]+$/.test(value) && KIND_BY_PREFIX.get(value.slice(0, 2))) || null;
}

/** A UUID names no kind: only the route that it came with does. */
export function catalogKindFromRef(value: string): CatalogKind | null {
  const ref = toBareCatalogRef(value);
  return (ref !== null && isBareCatalogPublicId(ref) && KIND_BY_PREFIX.get(ref.slice(0, 2))) || null;
}
