import type { CatalogRef } from '../core/catalogRefs';
import {
  collectionIdRefusal,
  COLLECTION_DESCRIPTION_MAX,
  COLLECTION_MAX_MEMBERS,
  COLLECTION_TITLE_MAX,
  countOf,
  MAX_STAGED_TITLES,
} from './limits';
import type { CollectionPrivacy } from './records';

/** Titles are picked into a tray first, and filed when the collection is saved. */

export function remainingStagingCapacity(stagedCount: number, existingCount = 0): number {
  const staged = countOf(stagedCount);
  const places = COLLECTION_MAX_MEMBERS - countOf(existingCount);
  return Math.max(0, Math.min(MAX_STAGED_TITLES, places) - staged);
}

export function isStagingFull(staged: readonly CatalogRef[], existingCount = 0): boolean {
  return remainingStagingCapacity(staged.length, existingCount) === 0;
}

/** The same list where the title can't join it. */
export function stageTitle(staged: CatalogRef[], ref: CatalogRef, existingCount = 0): CatalogRef[] {
  const title = ref?.trim();
  const refused =
    collectionIdRefusal(title) !== null || staged.includes(title) || isStagingFull(staged, existingCount);
  return refused ? staged : [...staged, title];
}

export function unstageTitle(staged: CatalogRef[], ref: CatalogRef): CatalogRef[] {
  const title = ref?.trim();
  return staged.includes(title) ? staged.filter((other) => other !== title) : staged;
}

export type CollectionTray = {
  /** What the collection holds now. */
  held: readonly CatalogRef[];
  /** Those of them that are to go. */
  removed: ReadonlySet<CatalogRef>;
  staged: readonly CatalogRef[];
};

/** What a collection holds after the save, and what the save has to change. */
export function collectionTrayResult({ held, removed, staged }: CollectionTray): {
  resultIds: CatalogRef[];
  additions: CatalogRef[];
  removals: CatalogRef[];
  size: number;
} {
  const holds = new Set(held);
  const additions = [...new Set(staged)].filter((ref) => !holds.has(ref));
  const resultIds = [...held.filter((ref) => !removed.has(ref)), ...additions];
  return {
    resultIds,
    additions,
    removals: held.filter((ref) => removed.has(ref)),
    size: resultIds.length,
  };
}

export type CollectionSaveBlock =
  'title-empty' | 'title-too-long' | 'description-too-long' | 'collection-full' | 'public-needs-members';

/** The first thing that keeps a collection from being saved. */
export function collectionSaveBlock({
  title,
  description,
  privacy,
  stagedCount,
  existingMemberCount = 0,
  publicMinimumMembers,
}: {
  title: string;
  description?: string | null;
  privacy: CollectionPrivacy;
  stagedCount: number;
  existingMemberCount?: number;
  /** Missing while nobody knows. */
  publicMinimumMembers?: number | null;
}): CollectionSaveBlock | null {
  if (!title.trim()) return 'title-empty';
  if (title.length > COLLECTION_TITLE_MAX) return 'title-too-long';
  if ((description ?? '').length > COLLECTION_DESCRIPTION_MAX) return 'description-too-long';
  const staged = countOf(stagedCount);
  if (staged > remainingStagingCapacity(0, existingMemberCount)) return 'collection-full';
  if (privacy !== 'PUBLIC') return null;
  const isShort =
    publicMinimumMembers == null
      ? staged === 0
      : countOf(existingMemberCount) + staged < countOf(publicMinimumMembers);
  return isShort ? 'public-needs-members' : null;
}
