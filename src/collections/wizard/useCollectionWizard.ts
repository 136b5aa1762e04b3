import { useState } from 'react';

import type { IsNew } from '../../core/api/sendOnce';
import type { CatalogRef } from '../../core/catalogRefs';
import { useRead } from '../../core/state/useRead';
import { useToast } from '../../design/toast/ToastProvider';
import { useLetter } from '../../forms/useLetter';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CatalogSuggestion } from '../../titles/discovery/discoveryTypes';
import { LIBRARY_PAGE_SIZE_MAX, libraryWriteMessage } from '../../titles/marks/libraryApi';
import { markCollectionsChanged } from '../changes';
import { readable } from '../collectionAnswers';
import {
  createCollection,
  fetchAllCollectionMemberIds,
  fetchCollectionCopy,
  fetchMyCollections,
  type NewCollection,
} from '../collectionsApi';
import {
  canAdvanceCollectionCreate,
  COLLECTION_CREATE_STEPS,
  collectionDraftIsDirty,
  DEFAULT_COLLECTION_CREATE_RULES,
  emptyCollectionDraft,
  reconcileDraftPrivacy,
  type CollectionDraft,
} from '../createDraft';
import {
  collectionCreatedToast,
  createCollectionFromDraft,
  type CollectionCreateOutcome,
} from '../createPipeline';
import { titleFromSuggestion, type KnownTitle, type KnownTitles } from '../knownTitles';
import type { CollectionRecord } from '../records';

const warning = (message: string) => ({ namespace: 'CollectionCreateFlow', message });

/** The title that a new collection starts with. */
export type CollectionSeed = KnownTitle & { ref: CatalogRef };

/** A page asks before it is left with a draft; a sheet may close over it, and shows it again as it was. */
export type WizardHost = 'page' | 'sheet';

type Making = { draft: CollectionDraft; known: KnownTitles };

/** A collection in the making. */
export function useCollectionWizard({
  locale,
  seed,
  host,
  onCreated,
}: {
  locale: LocaleCode;
  seed?: CollectionSeed;
  host: WizardHost | undefined;
  /** Also called when the steps are out of sight by then. */
  onCreated: (outcome: CollectionCreateOutcome) => void;
}) {
  const toast = useToast();
  const copyRead = useRead('copy', (signal) => fetchCollectionCopy({ signal, locale }), {
    warning: warning('collection copy read failed'),
  });
  const publicMinimum = copyRead.value?.publicMinimumMembers ?? null;
  const rules = { ...DEFAULT_COLLECTION_CREATE_RULES, publicMinimum };
  const seeded = seed ? [seed.ref] : [];
  // What was sent from here stays in sight until the host takes the steps away. Wherever else they are open, they begin
  // anew.
  const [sent, setSent] = useState<Making | null>(null);

  const letter = useLetter<Making, void>({
    place: host && `collection:${seed?.ref}`,
    deed: t(locale, 'library.collections.createAction'),
    start: { draft: emptyCollectionDraft(seeded), known: new Map(seed && [[seed.ref, seed]]) },
    isOpen: host === 'sheet' || undefined,
    keepsUnsent: host === 'sheet',
    async send(making, { once }) {
      setSent(making);
      try {
        const outcome = await createCollectionFromDraft(making.draft, rules, locale, (collection) =>
          once(collection, async () => readable(await createCollection(collection)), {
            find: (isNew) => findCreated(collection, isNew),
            tell: markCollectionsChanged,
          }),
        );
        const { text, tone } = collectionCreatedToast(locale, outcome);
        toast.show(text, { tone });
        onCreated(outcome);
      } catch (error) {
        setSent(null);
        throw error;
      }
    },
    failureText: (error) => libraryWriteMessage(error, locale),
    warning: warning('create failed'),
  });
  const { draft, known } = sent ?? letter.words;
  const busy = letter.busy || sent !== null;
  const change = (part: Partial<CollectionDraft>) =>
    letter.change((now) => ({ draft: { ...now.draft, ...part } }));
  const move = (by: 1 | -1) => {
    const next = COLLECTION_CREATE_STEPS[COLLECTION_CREATE_STEPS.indexOf(draft.step) + by];
    if (next) change({ step: next });
  };

  return {
    draft,
    known,
    busy,
    error: letter.error,
    copyRead,
    rules,
    isDirty: collectionDraftIsDirty(draft, seeded),
    isKept: letter.isKept,
    isBelow: letter.isBelow,
    change,
    next: () => move(1),
    back: () => move(-1),
    remember: (picked: CatalogSuggestion) =>
      letter.change((now) => ({
        known: new Map(now.known).set(picked.publicId, titleFromSuggestion(picked, locale)),
      })),
    setTitles: (titleRefs: CatalogRef[]) => change(reconcileDraftPrivacy({ ...draft, titleRefs }, rules)),
    create() {
      if (!busy && canAdvanceCollectionCreate('review', draft, rules)) letter.send();
    },
    discard: letter.discard,
  };
}

/** The member's own of the same name, text and titles. */
async function findCreated(
  { title, description, titleRefs }: NewCollection,
  isNew: IsNew,
): Promise<CollectionRecord | undefined> {
  const { items } = await fetchMyCollections({ size: LIBRARY_PAGE_SIZE_MAX });
  const words = (name: string, about: string | null | undefined) => `${name.trim()}\n${about?.trim() ?? ''}`;
  for (const found of items) {
    if (words(found.title, found.description) !== words(title, description) || !isNew(found)) continue;
    const refs = await fetchAllCollectionMemberIds(found.id);
    if (refs.join() === titleRefs.join()) return found;
  }
  return undefined;
}
