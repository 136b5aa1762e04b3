import type { ApiRequestOptions } from '../../core/api/apiClient';
import type { CatalogRef } from '../../core/catalogRefs';
import { logger } from '../../core/logger';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { markCollectionEdited } from '../changes';
import { readable } from '../collectionAnswers';
import { bulkUpdateCollectionMembers, fetchAllCollectionMembers, updateCollection } from '../collectionsApi';
import { titleFromMember, type KnownTitles } from '../knownTitles';
import { readMemberBulkResult } from '../memberWrites';
import {
  autoPrivacyStep,
  planCollectionMemberBulk,
  publicHoldsAfterSave,
  type CollectionBulkStep,
} from '../publicFloor';
import type { CollectionCopy, CollectionMember, CollectionPrivacy, CollectionRecord } from '../records';
import { collectionSaveBlock, collectionTrayResult, type CollectionSaveBlock } from '../staging';
import { WordedFailure } from '../wordedFailure';

const NAMESPACE = 'CollectionEditorScreen';

/**
 * What the member wants otherwise. A field that is null says what the collection says, also when that is changed
 * elsewhere.
 */
export type CollectionChanges = {
  title: string | null;
  description: string | null;
  privacy: CollectionPrivacy | null;
  /** Titles that are to go. */
  removed: ReadonlySet<CatalogRef>;
  /** Titles that are to come. */
  staged: readonly CatalogRef[];
  /** Those that were picked here. */
  picked: KnownTitles;
};

export const NO_CHANGES: CollectionChanges = {
  title: null,
  description: null,
  privacy: null,
  removed: new Set(),
  staged: [],
  picked: new Map(),
};

export function hasChanges({ title, description, privacy, removed, staged }: CollectionChanges): boolean {
  const isRewritten = title !== null || description !== null || privacy !== null;
  return isRewritten || removed.size > 0 || staged.length > 0;
}

/** To want what is there already is no change. */
export function ifOther<T>(wish: T, stored: T): T | null {
  return wish === stored ? null : wish;
}

export type CollectionContent = { collection: CollectionRecord; members: readonly CollectionMember[] };

export async function fetchContent(id: string, options: ApiRequestOptions): Promise<CollectionContent> {
  const { collection, members } = await fetchAllCollectionMembers(id, options);
  return { collection: readable(collection), members };
}

/** The collection as it would be with the changes. */
export type CollectionEdit = {
  title: string;
  description: string;
  privacy: CollectionPrivacy;
  /** What the collection holds now. */
  held: readonly CatalogRef[];
  /** Those of them that are to go. */
  removed: ReadonlySet<CatalogRef>;
  staged: readonly CatalogRef[];
  known: KnownTitles;
  stored: CollectionRecord;
  /** Whether it has enough titles to be public. */
  holdsPublic: boolean;
  /** It would be public, and gets too small for that: it becomes private in the form first, where it can be seen. */
  isAutoPrivate: boolean;
};

export function layOver(
  { collection: stored, members }: CollectionContent,
  changes: CollectionChanges,
  floor: number,
  locale: LocaleCode,
): CollectionEdit {
  const held = members.map((member) => member.id);
  const isHeld = new Set(held);
  const removed = new Set([...changes.removed].filter((ref) => isHeld.has(ref)));
  const staged = changes.staged.filter((ref) => !isHeld.has(ref));
  const holdsPublic = publicHoldsAfterSave({
    isEdit: true,
    storedCount: stored.memberCount,
    additions: staged.length,
    removals: removed.size,
    floor,
  });
  const wish = changes.privacy ?? stored.privacy;
  const auto = autoPrivacyStep({ prevHolds: stored.memberCount >= floor, flipped: false }, holdsPublic, wish);
  return {
    title: changes.title ?? stored.title,
    description: changes.description ?? stored.description ?? '',
    privacy: auto?.privacy ?? wish,
    held,
    removed,
    staged,
    known: new Map([
      ...changes.picked,
      ...members.map((member) => [member.id, titleFromMember(member, locale)] as const),
    ]),
    stored,
    holdsPublic,
    isAutoPrivate: auto?.flipped === true,
  };
}

export type SaveOutcome = {
  /** The collection as it is by now. */
  content: CollectionContent;
  /** Null when everything has landed. */
  failure: unknown;
  /** For a later save. */
  left: CollectionChanges;
};

/** Only the first call can fail the whole; after it, the outcome tells what didn't land. */
export async function saveChanges(
  before: CollectionContent,
  changes: CollectionChanges,
  floor: number,
  locale: LocaleCode,
): Promise<SaveOutcome> {
  const edit = layOver(before, changes, floor, locale);
  const { title, description, privacy, isAutoPrivate, stored } = edit;
  const { id } = stored;
  // Who may see it goes along only where the member chose anew: it may have been made private elsewhere meanwhile. What
  // the titles make of it waits until they have gone.
  const isChosen = !isAutoPrivate && privacy !== stored.privacy;
  const fields = { title, description, ...(isChosen && { privacy }) };
  const collection = (await updateCollection(id, fields)) ?? { ...stored, ...fields };
  markCollectionEdited(id);

  const written = { ...before, collection };
  const leaving = (staged: readonly CatalogRef[], removed: readonly CatalogRef[]): CollectionChanges => ({
    ...NO_CHANGES,
    staged,
    removed: new Set(removed),
    picked: changes.picked,
  });
  const { additions, removals } = collectionTrayResult(edit);
  const existingCount = collection.memberCount;
  const plan = planCollectionMemberBulk({ existingCount, additions, removals, floor });
  const { applied, removedRows, failure, unsent } = await sendTitles(id, plan);
  const left = leaving(unsent.add, unsent.remove);
  if (applied === 0) return { content: written, failure, left };
  markCollectionEdited(id);

  let content: CollectionContent;
  try {
    content = await fetchContent(id, { locale });
  } catch (error) {
    // Nobody knows what it holds now, and a title that is sent twice does no harm.
    return { content: written, failure: failure ?? error, left: leaving(additions, removals) };
  }
  const count = left.staged.length + left.removed.size;
  const refusal = count > 0 ? new WordedFailure(t(locale, 'library.bulk.failed', { count })) : null;
  try {
    if (isAutoPrivate && removedRows > 0) content = await withPrivacyFinished(content);
  } catch (error) {
    logger.warn(NAMESPACE, 'finishing the private flip failed', error);
    return { content, failure: failure ?? refusal ?? error, left };
  }
  return { content, failure: failure ?? refusal, left };
}

/** Sends the batches until one fails or is refused in part. */
async function sendTitles(id: string, plan: readonly CollectionBulkStep[]) {
  const refused: CatalogRef[] = [];
  let applied = 0;
  let removedRows = 0;
  let failure: unknown = null;
  try {
    for (const batch of plan) {
      const { removed, failed } = readMemberBulkResult(
        (await bulkUpdateCollectionMembers(id, batch)).results,
      );
      applied += 1;
      removedRows += removed.length;
      refused.push(...failed.map((result) => result.id));
      if (failed.length > 0) break;
    }
  } catch (error) {
    logger.warn(NAMESPACE, 'save plan failed mid-way', error);
    failure = error;
  }
  const left = (kind: keyof CollectionBulkStep) => {
    const all = new Set(plan.flatMap((batch) => batch[kind]));
    const later = plan.slice(applied).flatMap((batch) => batch[kind]);
    return [...new Set([...refused.filter((ref) => all.has(ref)), ...later])];
  };
  return { applied, removedRows, failure, unsent: { add: left('add'), remove: left('remove') } };
}

/** Makes the collection private at last, now that too few titles are left. */
async function withPrivacyFinished(content: CollectionContent): Promise<CollectionContent> {
  const { id, canBePublic, privacy } = content.collection;
  if (canBePublic || privacy === 'PRIVATE') return content;
  const collection = await updateCollection(id, { privacy: 'PRIVATE' });
  markCollectionEdited(id);
  return collection ? { ...content, collection } : content;
}

export type SaveOutlook = {
  tray: ReturnType<typeof collectionTrayResult>;
  /** How many titles the sentences about a public collection speak of. */
  shownCount: number;
  isPublicAllowed: boolean;
  block: CollectionSaveBlock | null;
};

/** What a save would make of the collection, and what keeps it from being saved. */
export function saveOutlook(edit: CollectionEdit, copy: CollectionCopy): SaveOutlook {
  const { stored, title, description, privacy, holdsPublic } = edit;
  const tray = collectionTrayResult(edit);
  const kept = Math.max(0, stored.memberCount - tray.removals.length);
  const canBePublic = stored.canBePublic === true;
  const block = collectionSaveBlock({
    title,
    description,
    privacy,
    stagedCount: tray.additions.length,
    existingMemberCount: kept,
    publicMinimumMembers: copy.publicMinimumMembers,
  });
  // Whether it may be public is the backend's to say: it knows more than the number of titles.
  const isFloor = block === null || block === 'public-needs-members';
  const floorBlock = privacy === 'PUBLIC' && !canBePublic ? 'public-needs-members' : null;
  return {
    tray,
    shownCount: canBePublic ? kept + tray.additions.length : kept,
    isPublicAllowed: canBePublic && holdsPublic,
    block: isFloor ? floorBlock : block,
  };
}
