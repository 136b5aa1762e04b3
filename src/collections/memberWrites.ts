import type { CatalogRef } from '../core/catalogRefs';
import { sortBulkResults, type LibraryBulkOutcome, type LibraryBulkResult } from '../titles/marks/libraryApi';

export function readMemberBulkResult(results: readonly LibraryBulkResult[]): LibraryBulkOutcome {
  return sortBulkResults(results, ({ member }) => member);
}

/**
 * Puts the new order of the titles on the screen into the whole order. Null when the backend's order has changed
 * meanwhile, so that nobody's change is undone.
 */
export function buildCollectionReorderOrder(
  current: readonly CatalogRef[],
  start: number,
  window: readonly CatalogRef[],
): CatalogRef[] | null {
  const end = start + window.length;
  if (start < 0 || !Number.isInteger(start) || end > current.length) return null;
  const before = current.slice(start, end).sort();
  const after = [...window].sort();
  if (before.some((ref, index) => ref !== after[index])) return null;
  return [...current.slice(0, start), ...window, ...current.slice(end)];
}
