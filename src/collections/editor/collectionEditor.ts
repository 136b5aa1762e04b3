import type { CatalogRef } from '../../core/catalogRefs';
import { isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';
import { createStore } from '../../core/state/store';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { libraryWriteMessage } from '../../titles/marks/libraryApi';
import type { CatalogSuggestion } from '../../titles/discovery/discoveryTypes';
import { markCollectionEdited } from '../changes';
import { readable } from '../collectionAnswers';
import { bulkUpdateCollectionMembers, fetchAllCollectionMembers, updateCollection } from '../collectionsApi';
import type { CollectionCreateStep } from '../createDraft';
import { titleFromMember, titleFromSuggestion, type KnownTitles } from '../knownTitles';
import { readMemberBulkResult } from '../memberWrites';
import {
  autoPrivacyStep,
  planCollectionMemberBulk,
  publicHoldsAfterSave,
  type AutoPrivateState,
  type CollectionBulkStep,
} from '../publicFloor';
import type { CollectionCopy, CollectionDetailPage, CollectionPrivacy, CollectionRecord } from '../records';
import { collectionSaveBlock, collectionTrayResult, type CollectionSaveBlock } from '../staging';

const NAMESPACE = 'CollectionEditorScreen';

type Read = Pick<CollectionDetailPage, 'collection' | 'members'>;

/** What a save couldn't change, and a later one tries again. */
type Leftovers = { staged: readonly CatalogRef[]; removed: readonly CatalogRef[] };

export type CollectionEdit = {
  step: CollectionCreateStep;
  title: string;
  description: string;
  privacy: CollectionPrivacy;
  /** What the collection holds, as last read. */
  held: readonly CatalogRef[];
  /** Those of them that are to go. */
  removed: ReadonlySet<CatalogRef>;
  staged: readonly CatalogRef[];
  known: KnownTitles;
  /** As last read or written. */
  stored: CollectionRecord;
  auto: AutoPrivateState;
};

export type CollectionEditor = ReturnType<typeof createCollectionEditor>;

/** Holds the changes to a collection until they are saved together. */
export function createCollectionEditor(copy: CollectionCopy, read: Read, locale: LocaleCode) {
  const floor = copy.publicMinimumMembers;
  const store = createStore<CollectionEdit>(withRead({ step: 'name', known: new Map() }, read));
  const { id } = store.get().stored;

  function withRead(
    edit: Pick<CollectionEdit, 'step' | 'known'>,
    { collection: found, members }: Read,
    leftovers: Leftovers = { staged: [], removed: [] },
  ): CollectionEdit {
    const collection = readable(found);
    const held = members.map((member) => member.id);
    const isHeld = new Set(held);
    return withAutoPrivacy({
      step: edit.step,
      title: collection.title,
      description: collection.description ?? '',
      privacy: collection.privacy,
      held,
      removed: new Set(leftovers.removed.filter((ref) => isHeld.has(ref))),
      staged: leftovers.staged.filter((ref) => !isHeld.has(ref)),
      known: new Map([
        ...edit.known,
        ...members.map((member) => [member.id, titleFromMember(member, locale)] as const),
      ]),
      stored: collection,
      auto: { prevHolds: collection.memberCount >= floor, flipped: false },
    });
  }

  /** A public collection that is about to get too small becomes private in the form first, where it can be seen. */
  function withAutoPrivacy(edit: CollectionEdit): CollectionEdit {
    const { additions, removals } = collectionTrayResult(edit);
    const holds = publicHoldsAfterSave({
      isEdit: true,
      storedCount: edit.stored.memberCount,
      additions: additions.length,
      removals: removals.length,
      floor,
    });
    const next = autoPrivacyStep(edit.auto, holds, edit.privacy);
    if (!next) return edit;
    const { privacy, ...auto } = next;
    return { ...edit, privacy, auto };
  }

  const change = (changes: Partial<CollectionEdit>) =>
    store.set(withAutoPrivacy({ ...store.get(), ...changes }));

  /** Sends the batches until one fails or is refused in part, and says what is left to do. */
  async function sendTitles(plan: readonly CollectionBulkStep[]) {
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
      const unsent = plan.slice(applied).flatMap((batch) => batch[kind]);
      return [...new Set([...refused.filter((ref) => all.has(ref)), ...unsent])];
    };
    return { applied, removedRows, failure, leftovers: { staged: left('add'), removed: left('remove') } };
  }

  /** Makes the collection private at last, if that waited for its titles to go. */
  async function finishPrivacy(): Promise<string | null> {
    const { canBePublic, privacy } = store.get().stored;
    if (canBePublic || privacy === 'PRIVATE') return null;
    try {
      const stored = await updateCollection(id, { privacy: 'PRIVATE' });
      markCollectionEdited(id);
      if (stored) change({ stored, privacy: stored.privacy });
      return null;
    } catch (error) {
      if (isAbortError(error)) return null;
      logger.warn(NAMESPACE, 'finishing the private flip failed', error);
      return libraryWriteMessage(error, locale);
    }
  }

  return {
    store,
    change,
    pickPrivacy(privacy: CollectionPrivacy): void {
      change({ privacy, auto: { ...store.get().auto, flipped: false } });
    },
    remember(picked: CatalogSuggestion): void {
      const known = new Map(store.get().known).set(picked.publicId, titleFromSuggestion(picked, locale));
      change({ known });
    },
    /** Null when everything has landed, else what to tell the member; what didn't land stays in the form. */
    async save(): Promise<string | null> {
      const { title, description, privacy, auto, stored: before, ...tray } = store.get();
      const { additions, removals } = collectionTrayResult(tray);
      const privacyWaits = auto.flipped && removals.length > 0;
      const fields = { title, description, ...(!privacyWaits && { privacy }) };
      const stored = (await updateCollection(id, fields)) ?? before;
      markCollectionEdited(id);
      change({ stored });

      const plan = planCollectionMemberBulk({
        existingCount: stored.memberCount,
        additions,
        removals,
        floor,
      });
      if (plan.length === 0) return null;
      const { applied, removedRows, failure, leftovers } = await sendTitles(plan);
      let unfinished: string | null = null;
      if (applied > 0) {
        markCollectionEdited(id);
        store.set(withRead(store.get(), await fetchAllCollectionMembers(id), leftovers));
        if (privacyWaits && removedRows > 0) unfinished = await finishPrivacy();
      }
      if (failure) throw failure;
      const count = leftovers.staged.length + leftovers.removed.length;
      return count > 0 ? t(locale, 'library.bulk.failed', { count }) : unfinished;
    },
  };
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
  const { stored, title, description, privacy, auto } = edit;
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
    isPublicAllowed: canBePublic && auto.prevHolds === true,
    block: isFloor ? floorBlock : block,
  };
}
