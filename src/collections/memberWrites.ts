import type { CatalogRef } from '../core/catalogRefs';
import type { LibraryBulkOutcome, LibraryBulkResult } from '../titles/marks/libraryApi';

export function readMemberBulkResult(results: readonly LibraryBulkResult[]): LibraryBulkOutcome {
  const outcome: LibraryBulkOutcome = {
    added: [],
    removed: [],
    unchanged: [],
    failed: [],
    membership: new Map(),
  };
  for (const { id, ok, member, changed, reason } of results) {
    if (!ok) {
      outcome.failed.push({ id, reason: reason ?? null });
      continue;
    }
    if (typeof member === 'boolean') outcome.membership.set(id, member);
    if (changed === false) outcome.unchanged.push(id);
    else if (member === true) outcome.added.push(id);
    else if (member === false) outcome.removed.push(id);
  }
  return outcome;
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
