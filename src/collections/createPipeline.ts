import { noteReviewMoment } from '../chrome/review/reviewPrompt';
import type { CatalogRef } from '../core/catalogRefs';
import { logger } from '../core/logger';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { libraryWriteMessage } from '../titles/marks/libraryApi';
import { readable } from './collectionAnswers';
import {
  bulkUpdateCollectionMembers,
  createCollection,
  updateCollection,
  type NewCollection,
} from './collectionsApi';
import { planCollectionCreateCalls, type CollectionCreateRules, type CollectionDraft } from './createDraft';
import { readMemberBulkResult } from './memberWrites';
import { planCollectionMemberBulk } from './publicFloor';
import type { CollectionRecord } from './records';

const NAMESPACE = 'CreateCollection';

type Publishing = {
  /** What became of the wish for a public collection. */
  published: 'not-asked' | 'published' | 'under-floor' | 'refused';
  /** Why the backend refused it. */
  refusal: string | null;
};

export type CollectionCreateOutcome = Publishing & {
  id: string;
  /** Titles of the draft that didn't get into the collection. */
  unsettled: number;
  publicFloor: number | null;
};

/**
 * Files a draft: one call makes the collection, others follow where it has more titles than that call takes. Only the
 * first can fail the whole; after it there is a collection, and the outcome tells what it lacks.
 */
export async function createCollectionFromDraft(
  draft: CollectionDraft,
  rules: CollectionCreateRules,
  locale: LocaleCode,
  create: (collection: NewCollection) => Promise<CollectionRecord | undefined> = createCollection,
): Promise<CollectionCreateOutcome> {
  const plan = planCollectionCreateCalls(draft, rules);
  const created = await create({
    title: draft.name,
    description: draft.description.trim() ? draft.description : null,
    privacy: plan.createPrivacy,
    titleRefs: plan.createRefs,
  });
  const { id } = readable(created);
  noteCreated();

  const { landed, unsettled } = await addTitles(id, plan.createRefs.length, plan.addRefs);
  const floor = plan.publishWhenLandedAtLeast;
  const outcome = { id, unsettled, publicFloor: rules.publicMinimum, refusal: null };
  if (draft.privacy !== 'PUBLIC') return { ...outcome, published: 'not-asked' };
  if (plan.createPrivacy === 'PUBLIC') return { ...outcome, published: 'published' };
  if (floor === null || landed < floor) return { ...outcome, published: 'under-floor' };
  return { ...outcome, ...(await publish(id, locale)) };
}

function noteCreated(): void {
  try {
    noteReviewMoment('collection-created');
  } catch (error) {
    logger.warn(NAMESPACE, 'the review moment could not be recorded', error);
  }
}

/** Stops at the first trouble: what is wrong with one call is likely wrong with the next. */
async function addTitles(id: string, existingCount: number, additions: CatalogRef[]) {
  let landed = existingCount;
  let waiting = additions.length;
  let failed = 0;
  try {
    for (const { add } of planCollectionMemberBulk({ existingCount, additions, removals: [] })) {
      const { results } = await bulkUpdateCollectionMembers(id, { add });
      const outcome = readMemberBulkResult(results);
      waiting -= add.length;
      landed += outcome.added.length;
      failed = outcome.failed.length;
      if (failed > 0) break;
    }
  } catch (error) {
    logger.warn(NAMESPACE, 'filing the new collection failed', error);
  }
  return { landed, unsettled: waiting + failed };
}

async function publish(id: string, locale: LocaleCode): Promise<Publishing> {
  try {
    await updateCollection(id, { privacy: 'PUBLIC' });
    return { published: 'published', refusal: null };
  } catch (error) {
    logger.warn(NAMESPACE, 'publishing the new collection failed', error);
    return { published: 'refused', refusal: libraryWriteMessage(error, locale) };
  }
}

/** What the member is told: first of all what is missing. */
export function collectionCreatedToast(
  locale: LocaleCode,
  { unsettled, published, refusal, publicFloor }: Omit<CollectionCreateOutcome, 'id'>,
): { text: string; tone: 'success' | 'error' } {
  if (unsettled > 0) return { text: t(locale, 'library.bulk.failed', { count: unsettled }), tone: 'error' };
  if (published === 'refused' && refusal) return { text: refusal, tone: 'error' };
  if (published === 'under-floor') {
    const required = publicFloor ?? 0;
    return { text: t(locale, 'library.toast.collectionCreatedUnlisted', { required }), tone: 'success' };
  }
  return { text: t(locale, 'library.toast.collectionCreated'), tone: 'success' };
}
