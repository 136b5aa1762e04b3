import { useEffect, useRef, useState } from 'react';
import type { ScrollView } from 'react-native';

import { DraftGuard } from '../../chrome/screen/DraftGuard';
import { useOnScreenBlur } from '../../chrome/screen/screenEvents';
import { useIsInFront } from '../../design/screenRoleContext';
import { useBackPress } from '../../chrome/sheets/backPress';
import { confirmDestructive, confirmWordsLost } from '../../chrome/sheets/confirm';
import { errorMessage } from '../../core/errors';
import { localePath, ROUTES } from '../../core/routes/routePaths';
import { useAuth } from '../../core/session/authContext';
import { useStore } from '../../core/state/store';
import { useRead } from '../../core/state/useRead';
import { useWrite } from '../../forms/useWrite';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { useToast } from '../../design/toast/ToastProvider';
import { useSendWhenBack } from '../../forms/useSendWhenBack';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { libraryWriteMessage } from '../../titles/marks/libraryApi';
import { markCollectionDeleted, takeCollectionEdited } from '../changes';
import { deleteCollection, fetchAllCollectionMembers, fetchCollectionCopy } from '../collectionsApi';
import { COLLECTION_CREATE_STEPS, type CollectionCreateStep } from '../createDraft';
import { leaveDeletedCollection } from '../leaveDeletedCollection';
import { COLLECTION_MAX_MEMBERS } from '../limits';
import type { CollectionCopy } from '../records';
import type { CollectionSaveBlock } from '../staging';
import { StepFooter, StepFooterGhost } from '../steps/StepFooter';
import { COLLECTION_STEP_TITLE_KEYS } from '../steps/stepTitles';
import {
  createCollectionEditor,
  saveOutlook,
  type CollectionEdit,
  type CollectionEditor,
} from './collectionEditor';
import { EditorFrame, type EditorPageProps } from './EditorFrame';
import { EditorGhost } from './EditorGhost';
import { EditorSteps } from './EditorSteps';

const NAMESPACE = 'CollectionEditorScreen';
const warning = (message: string) => ({ namespace: NAMESPACE, message });

/** How long the member reads that it is saved, before the form leaves by itself. */
export const SAVED_LEAVE_MS = 700;

/** A save that failed after its page was left: whoever comes back finds their changes there. */
const unsaved = new Map<string, CollectionEditor>();

type FormProps = EditorPageProps & { collectionId: string };

/** Changes a collection of the member's: its name, its titles, who can see it. */
export function CollectionEditForm({ enabled = true, ...page }: FormProps & { enabled?: boolean }) {
  const { locale, collectionId } = page;
  const { user } = useAuth();
  const keptAt = `${user?.userId}:${collectionId}`;
  const read = useRead(
    enabled ? `${collectionId} ${locale}` : null,
    async (signal) => {
      const [copy, collection] = await Promise.all([
        fetchCollectionCopy({ signal, locale }),
        fetchAllCollectionMembers(collectionId, { signal, locale }),
      ]);
      return {
        copy,
        editor: unsaved.get(keptAt) ?? createCollectionEditor(copy, collection, locale),
      };
    },
    { warning: warning('load failed') },
  );
  if (read.phase === 'ready') return <LoadedForm {...page} {...read.value} keptAt={keptAt} />;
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
  editor,
  keptAt,
  ...page
}: FormProps & { copy: CollectionCopy; editor: CollectionEditor; keptAt: string }) {
  const { locale, collectionId } = page;
  const toast = useToast();
  const isInFront = useIsInFront();
  const edit = useStore(editor.store);
  const outlook = saveOutlook(edit, copy);
  const [saved, setSaved] = useState(false);
  const [isLeaving, setLeaving] = useState(false);
  const [problem, setProblem] = useState<string | null>(null);

  /** A form that was left can't show what went wrong in it. */
  const tellElsewhere = (text: string) => {
    if (!isInFront()) toast.show(text, { tone: 'error' });
  };
  const sendWhenBack = useSendWhenBack({ isInSheet: false });
  const save = useWrite(
    t(locale, 'library.collections.editTitle'),
    async () => {
      try {
        unsaved.set(keptAt, editor);
        const unfinished = await editor.save();
        if (unfinished === null) {
          unsaved.delete(keptAt);
          toast.show(t(locale, 'library.collections.editSaved'), { tone: 'success' });
        } else tellElsewhere(unfinished);
        return unfinished;
      } catch (error) {
        tellElsewhere(libraryWriteMessage(error, locale));
        throw error;
      }
    },
    {
      warning: warning('save failed'),
      onDone(unfinished) {
        setProblem(unfinished);
        setSaved(unfinished === null);
        setLeaving(unfinished === null && isInFront());
      },
      onFailed(error) {
        setProblem(libraryWriteMessage(error, locale));
        sendWhenBack(error, () => save.run());
      },
    },
  );
  const remove = useWrite(
    t(locale, 'library.collections.delete'),
    async () => {
      await deleteCollection(collectionId);
      toast.show(t(locale, 'library.toast.collectionDeleted'), { tone: 'success' });
      markCollectionDeleted(collectionId);
      // Somebody who went on meanwhile stays where they are.
      if (isInFront()) leaveDeletedCollection(locale);
    },
    {
      warning: warning('delete failed'),
      onFailed: (error) => setProblem(libraryWriteMessage(error, locale)),
    },
  );
  const busy = save.busy || remove.busy;
  const isOver = busy || saved;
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
    if (!agreed) return;
    setProblem(null);
    remove.run();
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

  const { step } = edit;
  const scroll = useRef<ScrollView>(null);
  // It stands below the review.
  useEffect(() => {
    if (problem !== null) scroll.current?.scrollToEnd();
  }, [problem]);
  const goTo = (next: CollectionCreateStep | undefined) => {
    if (!next) return;
    editor.change({ step: next });
    scroll.current?.scrollTo({ y: 0, animated: false });
  };
  const place = COLLECTION_CREATE_STEPS.indexOf(step);
  const back = () => goTo(COLLECTION_CREATE_STEPS[place - 1]);
  useBackPress(() => {
    if (busy || isLeaving) return true;
    if (saved || place === 0) return false;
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
          label={t(locale, primaryLabel(step, saved))}
          onPress={() => {
            setProblem(null);
            if (isReview) save.run();
            else next();
          }}
          disabled={isBlocked || (isReview && saved)}
          busy={busy}
          saves={isReview}
          onCancel={() => {
            isGivenUp.current = true;
            unsaved.delete(keptAt);
            leave(locale);
          }}
          cancelDisabled={isOver}
          blocker={isBlocked ? blockerSentence(outlook.block, locale, copy, outlook.shownCount) : null}
          testID="collection-editor"
        />
      }
    >
      <EditorSteps
        {...{ locale, copy, editor, edit, outlook, busy, isOver, problem }}
        onBack={place > 0 && !isOver ? back : undefined}
        onEdit={goTo}
        onDelete={() => void askToDelete()}
      />
      {isChanged(edit) && !isOver && !unsaved.has(keptAt) && (
        <DraftGuard ask={() => confirmWordsLost(locale)} isGivenUp={isGivenUp} />
      )}
    </EditorFrame>
  );
}

function isChanged({ title, description, privacy, removed, staged, stored }: CollectionEdit): boolean {
  const isRewritten = title !== stored.title || description !== (stored.description ?? '');
  return isRewritten || privacy !== stored.privacy || removed.size > 0 || staged.length > 0;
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
