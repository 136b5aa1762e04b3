import type { CatalogRef } from '../core/catalogRefs';
import { COLLECTION_DESCRIPTION_MAX, COLLECTION_TITLE_MAX, MAX_COLLECTION_BULK_IDS } from './limits';
import type { CollectionPrivacy } from './records';

/** A collection in the making. */

export const COLLECTION_CREATE_STEPS = ['name', 'titles', 'visibility', 'review'] as const;
export type CollectionCreateStep = (typeof COLLECTION_CREATE_STEPS)[number];

export type CollectionDraft = {
  step: CollectionCreateStep;
  /** As typed. */
  name: string;
  description: string;
  /** In the order in which they were picked. */
  titleRefs: CatalogRef[];
  privacy: CollectionPrivacy;
};

export type CollectionCreateRules = {
  /** The fewest titles of a public collection; null while nobody knows. */
  publicMinimum: number | null;
  nameMax: number;
  descriptionMax: number;
};

export const DEFAULT_COLLECTION_CREATE_RULES: CollectionCreateRules = {
  publicMinimum: null,
  nameMax: COLLECTION_TITLE_MAX,
  descriptionMax: COLLECTION_DESCRIPTION_MAX,
};

export function collectionCreateStepPosition(step: CollectionCreateStep): { step: number; total: number } {
  return { step: COLLECTION_CREATE_STEPS.indexOf(step) + 1, total: COLLECTION_CREATE_STEPS.length };
}

export function emptyCollectionDraft(seed: readonly CatalogRef[] = []): CollectionDraft {
  return { step: 'name', name: '', description: '', titleRefs: [...seed], privacy: 'PRIVATE' };
}

export function isCollectionPrivacyAvailable(
  privacy: CollectionPrivacy,
  { titleRefs }: Pick<CollectionDraft, 'titleRefs'>,
  { publicMinimum }: Pick<CollectionCreateRules, 'publicMinimum'>,
): boolean {
  return privacy !== 'PUBLIC' || (publicMinimum !== null && titleRefs.length >= publicMinimum);
}

export function canAdvanceCollectionCreate(
  step: CollectionCreateStep,
  draft: CollectionDraft,
  rules: CollectionCreateRules,
): boolean {
  const { name, description, titleRefs, privacy } = draft;
  const isNamed =
    name.trim() !== '' && name.length <= rules.nameMax && description.length <= rules.descriptionMax;
  const hasTitles = titleRefs.length > 0;
  const isVisible = isCollectionPrivacyAvailable(privacy, draft, rules);
  switch (step) {
    case 'name':
      return isNamed;
    case 'titles':
      return hasTitles;
    case 'visibility':
      return isVisible;
    default:
      return isNamed && hasTitles && isVisible;
  }
}

/** The same draft, unless it has too few titles for a public one. */
export function reconcileDraftPrivacy(draft: CollectionDraft, rules: CollectionCreateRules): CollectionDraft {
  return isCollectionPrivacyAvailable(draft.privacy, draft, rules) ? draft : { ...draft, privacy: 'PRIVATE' };
}

/** Whether leaving would lose something. */
export function collectionDraftIsDirty(
  { name, description, titleRefs, privacy }: CollectionDraft,
  seed: readonly CatalogRef[] = [],
): boolean {
  return (
    name.trim() !== '' ||
    description.trim() !== '' ||
    privacy !== 'PRIVATE' ||
    titleRefs.length !== seed.length ||
    titleRefs.some((ref, index) => ref !== seed[index])
  );
}

export type CollectionCreatePlan = {
  createPrivacy: CollectionPrivacy;
  /** The titles that the first call takes. */
  createRefs: CatalogRef[];
  /** The others, which follow. */
  addRefs: CatalogRef[];
  /** The collection becomes public once it holds so many; null when it needn't or can't. */
  publishWhenLandedAtLeast: number | null;
};

/** A public collection that doesn't have its titles from the first call on waits for them, open to its link. */
export function planCollectionCreateCalls(
  { titleRefs, privacy }: Pick<CollectionDraft, 'titleRefs' | 'privacy'>,
  { publicMinimum }: Pick<CollectionCreateRules, 'publicMinimum'>,
): CollectionCreatePlan {
  const titles = [...new Set(titleRefs)];
  const createRefs = titles.slice(0, MAX_COLLECTION_BULK_IDS);
  const waits = !isCollectionPrivacyAvailable(privacy, { titleRefs: createRefs }, { publicMinimum });
  return {
    createPrivacy: waits ? 'UNLISTED' : privacy,
    createRefs,
    addRefs: titles.slice(MAX_COLLECTION_BULK_IDS),
    publishWhenLandedAtLeast:
      waits && publicMinimum !== null && titles.length >= publicMinimum ? publicMinimum : null,
  };
}
