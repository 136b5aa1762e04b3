import type { CatalogRef } from '../../core/catalogRefs';

export const CATALOG_CARDS_MAX_IDS = 50;

const PUBLIC_ID_LENGTH = 'mv_0123456789'.length;

/** A public id may be retyped: case, hyphens and letters that look like digits make no difference. */
export function catalogAlignmentKey(ref: CatalogRef): string {
  const trimmed = ref.trim();
  const joined = trimmed.replaceAll('-', '');
  if (joined.length !== PUBLIC_ID_LENGTH || joined[2] !== '_') return trimmed;
  const body = joined.slice(3).toUpperCase().replace(/[IL]/g, '1').replaceAll('O', '0');
  return `${joined.slice(0, 2).toLowerCase()}_${body}`;
}
