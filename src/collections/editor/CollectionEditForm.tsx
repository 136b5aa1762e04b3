import { useEffect, useRef, useState } from 'react';
import type { ScrollView } from 'react-native';

import { DraftGuard } from '../../chrome/screen/DraftGuard';
import { useOnceInFront, useOnScreenBlur } from '../../chrome/screen/screenEvents';
import { useIsInFront } from '../../design/screenRoleContext';
import { useBackPress } from '../../chrome/sheets/backPress';
import { confirmDestructive, confirmWordsLost } from '../../chrome/sheets/confirm';
import { errorMessage } from '../../core/errors';
import { localePath, ROUTES } from '../../core/routes/routePaths';
import { createEvent, useOnEvent } from '../../core/state/event';
import { useRead } from '../../core/state/useRead';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { useToast } from '../../design/toast/ToastProvider';
import { useLetter, type LetterForm } from '../../forms/useLetter';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { collectionsChanged, markCollectionDeleted, takeCollectionEdited } from '../changes';
import { deleteCollection, fetchCollectionCopy } from '../collectionsApi';
import { COLLECTION_CREATE_STEPS, type CollectionCreateStep } from '../createDraft';
import { titleFromSuggestion } from '../knownTitles';
import { leaveDeletedCollection } from '../leaveDeletedCollection';
import { COLLECTION_MAX_MEMBERS } from '../limits';
import type { CollectionCopy } from '../records';
import type { CollectionSaveBlock } from '../staging';
import { StepFooter, StepFooterGhost } from '../steps/StepFooter';
import { COLLECTION_STEP_TITLE_KEYS } from '../steps/stepTitles';
import { collectionWriteMessage } from '../wordedFailure';
import {
  fetchContent,
  hasChanges,
  layOver,
  NO_CHANGES,
  saveChanges,
  saveOutlook,
  type CollectionChanges,
  type CollectionContent,
} from './collectionEditor';
import { EditorFrame, type EditorPageProps } from './EditorFrame';
import { EditorGhost } from './EditorGhost';
import { EditorSteps } from './EditorSteps';

const NAMESPACE = 'CollectionEditorScreen';
const warning = (message: string) => ({ namespace: NAMESPACE, message });

/** How long the member reads that it is saved, before the form leaves by itself. */
export const SAVED_LEAVE_MS = 700;

/** Told when a save has ended, also to other forms of the same collection: what they have read is older. */
const contentWritten = createEvent<[CollectionContent]>();

type FormProps = EditorPageProps & { collectionId: string };

/** Changes a collection of the member's: its name, its titles, who can see it. */
export function CollectionEditForm({ enabled = true, ...page }: FormProps & { enabled?: boolean }) {
  const { locale, collectionId } = page;
  const read = useRead(
    enabled ? collectionId : null,
    async (signal) => {
      const [copy, content] = await Promise.all([
        fetchCollectionCopy({ signal, locale }),
        fetchContent(collectionId, { signal, locale }),
      ]);
      return { copy, content };
    },
    { again: locale, warning: warning('load failed') },
  );
  useOnEvent(contentWritten, (content) => {
    if (read.value && content.collection.id === collectionId) read.setValue({ ...read.value, content });
  });

  const isWriting = useRef(false);
  const pull = useOnceInFront(read.pull);
  useOnEvent(collectionsChanged, () => {
    if (!isWriting.current) pull();
  });
  const asOwnWrite = async <T,>(write: () => Promise<T>): Promise<T> => {
    isWriting.current = true;
    try {
      return await write();
    } finally {
      isWriting.current = false;
    }
  };
  if (read.value) return <LoadedForm {...page} {...read.value} asOwnWrite={asOwnWrite} />;
  const failed = read.phase === 'error';
  return (
    <EditorFrame {...page} onLeave={() => leave(locale)} footer={!failed && <StepFooterGhost />}>
      <AsyncBoundary
        phase={failed ? 'error' : 'loading'}
        locale={locale}
        errorMessage={failed ? errorMessage(read.error, locale) : null}
        onRetry={read.retry}
        loading={<EditorGhost />}
      />
    </EditorFrame>
  );
}

function leave(locale: LocaleCode): void {
  if (appRouter.canGoBack()) appRouter.back();
  else appRouter.replace(localePath(locale, ROUTES.LIBRARY));
}

function LoadedForm({
  copy,
  content,
  asOwnWrite,
  ...page
}: FormProps & {
  copy: CollectionCopy;
  content: CollectionContent;
  /** The form reads nothing again for what it changes itself. */
  asOwnWrite: <T>(write: () => Promise<T>) => Promise<T>;
}) {
  const { locale, collectionId } = page;
  const toast = useToast();
  const isInFront = useIsInFront();
  const floor = copy.publicMinimumMembers;
  const [isSaved, setSaved] = useState(false);
  const [isLeaving, setLeaving] = useState(false);

  const letter: LetterForm<CollectionChanges> = useLetter({
    place: `edit:${collectionId}`,
    deed: t(locale, 'library.collections.editTitle'),
    start: NO_CHANGES,
    staysWritten: true,
    async send(changes) {
      const saved = await asOwnWrite(() => saveChanges(content, changes, floor, locale));
      contentWritten.tell(saved.content);
      if (saved.failure !== null) {
        letter.change(saved.left);
        throw saved.failure;
      }
      toast.show(t(locale, 'library.collections.editSaved'), { tone: 'success' });
      setSaved(true);
      setLeaving(isInFront());
    },
    failureText: (error) => collectionWriteMessage(error, locale),
    warning: warning('save failed'),
  });
  const changes = letter.words;
  const edit = layOver(content, changes, floor, locale);
  const outlook = saveOutlook(edit, copy);
  // What couldn't be saved opens where that is told.
  const [step, setStep] = useState<CollectionCreateStep>(
    letter.isKept && !letter.isBelow ? 'review' : 'name',
  );

  const remove = useWrite(
    t(locale, 'library.collections.delete'),
    async () => {
      await asOwnWrite(() => deleteCollection(collectionId));
      toast.show(t(locale, 'library.toast.collectionDeleted'), { tone: 'success' });
      markCollectionDeleted(collectionId);
      // Somebody who went on meanwhile stays where they are.
      if (isInFront()) leaveDeletedCollection(locale);
    },
    {
      failureText: (error) => collectionWriteMessage(error, locale),
      warning: warning('delete failed'),
    },
  );
  const busy = letter.busy || remove.busy;
  const isOver = busy || isSaved;
  const failure = busy ? null : (remove.error ?? letter.error);
  const problem = failure === null ? null : collectionWriteMessage(failure, locale);
  const isGivenUp = useRef(false);

  const isAsking = useRef(false);
  const askToDelete = async () => {
    if (isAsking.current) return;
    isAsking.current = true;
    const agreed = await confirmDestructive(locale, 'library.collections.deleteConfirmTitle', {
      bodyKey: 'library.collections.deleteConfirmBody',
      confirmKey: 'library.collections.deleteConfirm',
    });
    isAsking.current = false;
    if (agreed) remove.run();
  };

  useOnScreenBlur(() => setLeaving(false));
  useEffect(() => {
    if (!isLeaving) return;
    const timer = setTimeout(() => {
      if (appRouter.canGoBack()) return appRouter.back();
      // The page that opens reads the collection afresh.
      takeCollectionEdited(collectionId);
      appRouter.replace(localePath(locale, `/collections/${collectionId}`));
    }, SAVED_LEAVE_MS);
    return () => clearTimeout(timer);
  }, [isLeaving, locale, collectionId]);

  const scroll = useRef<ScrollView>(null);
  // It stands below the review.
  useEffect(() => {
    if (problem !== null) scroll.current?.scrollToEnd();
  }, [problem]);
  const goTo = (next: CollectionCreateStep | undefined) => {
    if (!next) return;
    setStep(next);
    scroll.current?.scrollTo({ y: 0, animated: false });
  };
  const place = COLLECTION_CREATE_STEPS.indexOf(step);
  const back = () => goTo(COLLECTION_CREATE_STEPS[place - 1]);
  useBackPress(() => {
    if (busy || isLeaving) return true;
    if (isSaved || place === 0) return false;
    back();
    return true;
  });

  const isReview = step === 'review';
  const isBlocked = outlook.block !== null && (isReview || BLOCKED_STEPS[outlook.block] === step);
  const next = () => goTo(COLLECTION_CREATE_STEPS[place + 1]);
  return (
    <EditorFrame
      {...page}
      scroll={scroll}
      onLeave={() => leave(locale)}
      footer={
        <StepFooter
          locale={locale}
          label={t(locale, primaryLabel(step, isSaved))}
          onPress={() => {
            remove.clearError();
            if (isReview) letter.send();
            else next();
          }}
          disabled={isBlocked || (isReview && isSaved)}
          busy={busy}
          saves={isReview}
          onCancel={() => {
            isGivenUp.current = true;
            letter.discard();
            leave(locale);
          }}
          cancelDisabled={isOver}
          blocker={isBlocked ? blockerSentence(outlook.block, locale, copy, outlook.shownCount) : null}
          testID="collection-editor"
        />
      }
    >
      <EditorSteps
        {...{ locale, step, copy, edit, outlook, busy, isOver, problem }}
        change={letter.change}
        remember={(title) =>
          letter.change(({ picked }) => ({
            picked: new Map(picked).set(title.publicId, titleFromSuggestion(title, locale)),
          }))
        }
        onBack={place > 0 && !isOver ? back : undefined}
        onEdit={goTo}
        onDelete={() => void askToDelete()}
      />
      {hasChanges(changes) && !isOver && !letter.isKept && (
        <DraftGuard ask={() => confirmWordsLost(locale)} isGivenUp={isGivenUp} />
      )}
    </EditorFrame>
  );
}

function primaryLabel(step: CollectionCreateStep, saved: boolean): string {
  if (step === 'review') return `library.collections.${saved ? 'savedAction' : 'save'}`;
  return step === 'visibility' ? COLLECTION_STEP_TITLE_KEYS.review : 'common.next';
}

/** Where the member can do something about it. */
const BLOCKED_STEPS: Readonly<Record<CollectionSaveBlock, CollectionCreateStep>> = {
  'title-empty': 'name',
  'title-too-long': 'name',
  'description-too-long': 'name',
  'collection-full': 'titles',
  'public-needs-members': 'visibility',
};

function blockerSentence(
  block: CollectionSaveBlock | null,
  locale: LocaleCode,
  copy: CollectionCopy,
  current: number,
): string | null {
  switch (block) {
    case 'title-empty':
      return t(locale, 'library.collections.blocker.name');
    case 'public-needs-members':
      return t(locale, 'library.collections.publicNeedsMembers', {
        required: copy.publicMinimumMembers,
        current,
      });
    case 'collection-full':
      return t(locale, 'library.collections.picker.full', { max: COLLECTION_MAX_MEMBERS });
    default:
      return null;
  }
}
