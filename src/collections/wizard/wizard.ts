import type { CatalogRef } from '../../core/catalogRefs';
import { createSendOnce } from '../../core/api/sendOnce';
import { logger } from '../../core/logger';
import { noteMemberNeeded } from '../../core/session/memberNeeded';
import { createStore, patchStore } from '../../core/state/store';
import type { LocaleCode } from '../../i18n/locales';
import type { CatalogSuggestion } from '../../titles/discovery/discoveryTypes';
import { LIBRARY_PAGE_SIZE_MAX } from '../../titles/marks/libraryApi';
import {
  canAdvanceCollectionCreate,
  collectionDraftIsDirty,
  COLLECTION_CREATE_STEPS,
  emptyCollectionDraft,
  reconcileDraftPrivacy,
  type CollectionCreateRules,
  type CollectionDraft,
} from '../createDraft';
import { titleFromSuggestion, type KnownTitle, type KnownTitles } from '../knownTitles';
import {
  createCollection,
  fetchAllCollectionMemberIds,
  fetchMyCollections,
  type NewCollection,
} from '../collectionsApi';
import { createCollectionFromDraft, type CollectionCreateOutcome } from '../createPipeline';
import type { CollectionRecord } from '../records';

/** The title that a new collection starts with. */
export type CollectionSeed = KnownTitle & { ref: CatalogRef };

export type CollectionWizard = ReturnType<typeof createCollectionWizard>;

/** A collection in the making. It can outlive what shows it, as a sheet that closes over it. */
export function createCollectionWizard(seed?: CollectionSeed) {
  const seeded = seed ? [seed.ref] : [];
  const store = createStore({
    draft: emptyCollectionDraft(seeded),
    known: new Map(seed && [[seed.ref, seed]]) as KnownTitles,
    busy: false,
    error: null as unknown,
  });
  const sendOnce = createSendOnce();
  const createOnce = (collection: NewCollection) =>
    sendOnce(
      JSON.stringify(collection),
      () => createCollection(collection),
      () => findCreated(collection),
    );
  const change = (draft: Partial<CollectionDraft>) =>
    patchStore(store, { draft: { ...store.get().draft, ...draft } });

  const move = (by: 1 | -1) => {
    const { step } = store.get().draft;
    const next = COLLECTION_CREATE_STEPS[COLLECTION_CREATE_STEPS.indexOf(step) + by];
    if (next) change({ step: next });
  };
  return {
    store,
    change,
    next: () => move(1),
    back: () => move(-1),
    isDirty: () => collectionDraftIsDirty(store.get().draft, seeded),
    remember(picked: CatalogSuggestion, locale: LocaleCode): void {
      const known = new Map(store.get().known).set(picked.publicId, titleFromSuggestion(picked, locale));
      patchStore(store, { known });
    },
    setTitles(titleRefs: CatalogRef[], rules: CollectionCreateRules): void {
      change(reconcileDraftPrivacy({ ...store.get().draft, titleRefs }, rules));
    },
    /** Null when there is nothing to tell: a create runs already, or this one failed and the draft waits. */
    async create(rules: CollectionCreateRules, locale: LocaleCode): Promise<CollectionCreateOutcome | null> {
      const { busy, draft } = store.get();
      if (busy || !canAdvanceCollectionCreate('review', draft, rules)) return null;
      patchStore(store, { busy: true, error: null });
      try {
        return await createCollectionFromDraft(draft, rules, locale, createOnce);
      } catch (error) {
        logger.warn('CollectionCreateFlow', 'create failed', error);
        noteMemberNeeded(error);
        patchStore(store, { busy: false, error });
        return null;
      }
    },
  };
}

/** The member's own of the same name, text and titles. */
async function findCreated({
  title,
  description,
  titleRefs,
}: NewCollection): Promise<CollectionRecord | undefined> {
  const { items } = await fetchMyCollections({ size: LIBRARY_PAGE_SIZE_MAX });
  const words = (name: string, about: string | null | undefined) => `${name.trim()}\n${about?.trim() ?? ''}`;
  for (const found of items) {
    if (words(found.title, found.description) !== words(title, description)) continue;
    const refs = await fetchAllCollectionMemberIds(found.id);
    if (refs.join() === titleRefs.join()) return found;
  }
  return undefined;
}
