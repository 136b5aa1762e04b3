import type { CatalogRef } from '../core/catalogRefs';
import { inRuns } from '../core/inRuns';
import { COLLECTION_MAX_MEMBERS, countOf, limitOr, MAX_COLLECTION_BULK_IDS } from './limits';
import type { CollectionPrivacy } from './records';

/**
 * A public collection must hold a least number of titles: the moment it holds fewer, the backend makes it private.
 * So titles are added before others are removed, unless the collection is too full for that.
 */

type SaveCounts = {
  existingCount: number;
  additions: number;
  removals: number;
  floor: number;
  max?: number;
};

/** How many titles have to go before the new ones fit: no more than the floor allows, if that is enough. */
function removalsFirst({ existingCount, additions, removals, floor, max }: SaveCounts): number {
  const overflow = existingCount + additions - limitOr(COLLECTION_MAX_MEMBERS, max);
  return overflow > 0 ? Math.min(removals, Math.max(overflow, existingCount - floor)) : 0;
}

/** Whether a save takes a public collection under its floor, if only for a moment. */
export function collectionSaveWithdraws(input: SaveCounts): boolean {
  const counts = {
    existingCount: countOf(input.existingCount),
    additions: countOf(input.additions),
    removals: countOf(input.removals),
    floor: countOf(input.floor),
    max: input.max,
  };
  const { existingCount, additions, removals, floor } = counts;
  if (removals === 0) return false;
  if (existingCount - removals + additions < floor) return true;
  const first = removalsFirst(counts);
  return first > 0 && existingCount - first < floor;
}

/** The privacy that a collection has after the save. */
export function autoPrivacyFor(input: SaveCounts & { privacy: CollectionPrivacy }): CollectionPrivacy {
  if (input.privacy !== 'PUBLIC') return input.privacy;
  const falls =
    countOf(input.removals) > 0
      ? collectionSaveWithdraws(input)
      : countOf(input.existingCount) + countOf(input.additions) < countOf(input.floor);
  return falls ? 'PRIVATE' : 'PUBLIC';
}

export function publicHoldsAfterSave({
  isEdit,
  storedCount,
  ...counts
}: Omit<SaveCounts, 'existingCount' | 'max'> & { isEdit: boolean; storedCount: number }): boolean {
  const existingCount = isEdit ? storedCount : 0;
  return autoPrivacyFor({ ...counts, existingCount, privacy: 'PUBLIC' }) === 'PUBLIC';
}

export type AutoPrivateState = {
  /** Whether the collection could be public at the last look; null before the first. */
  prevHolds: boolean | null;
  /** The choice was changed to private for the member, and may change back. */
  flipped: boolean;
};

/** Follows the titles that are picked: the choice turns private with too few of them, and public again with enough. */
export function autoPrivacyStep(
  { prevHolds, flipped }: AutoPrivateState,
  holds: boolean | null,
  privacy: CollectionPrivacy,
): (AutoPrivateState & { privacy: CollectionPrivacy }) | null {
  if (holds === null || holds === prevHolds) return null;
  if (prevHolds && privacy === 'PUBLIC') return { prevHolds: holds, flipped: true, privacy: 'PRIVATE' };
  if (holds && flipped && privacy === 'PRIVATE')
    return { prevHolds: holds, flipped: false, privacy: 'PUBLIC' };
  return { prevHolds: holds, flipped, privacy };
}

export type CollectionBulkStep = { add: CatalogRef[]; remove: CatalogRef[] };

/** The calls that a save takes, in an order that keeps a public collection public wherever that is possible. */
export function planCollectionMemberBulk({
  existingCount,
  additions,
  removals,
  floor,
  max,
  chunk,
}: {
  existingCount: number;
  additions: readonly CatalogRef[];
  removals: readonly CatalogRef[];
  floor?: number;
  max?: number;
  chunk?: number;
}): CollectionBulkStep[] {
  const size = limitOr(MAX_COLLECTION_BULK_IDS, chunk);
  const first = removalsFirst({
    existingCount: countOf(existingCount),
    additions: additions.length,
    removals: removals.length,
    floor: countOf(floor),
    max,
  });
  const removing = (refs: readonly CatalogRef[]) => inRuns(refs, size).map((remove) => ({ add: [], remove }));
  return [
    ...removing(removals.slice(0, first)),
    ...inRuns(additions, size).map((add) => ({ add, remove: [] })),
    ...removing(removals.slice(first)),
  ];
}
