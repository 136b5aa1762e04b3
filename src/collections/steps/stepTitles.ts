import type { CollectionCreateStep } from '../createDraft';

export const COLLECTION_STEP_TITLE_KEYS: Readonly<Record<CollectionCreateStep, string>> = {
  name: 'library.collections.createFlow.step.name',
  titles: 'library.collections.createFlow.step.titles',
  visibility: 'library.collections.createFlow.step.visibility',
  review: 'library.collections.createFlow.step.review',
};
