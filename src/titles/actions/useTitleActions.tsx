import { use, useState, type ReactNode } from 'react';

import { AuthModal } from '../../auth/AuthModal';
import { noteReviewMoment } from '../../chrome/review/reviewPrompt';
import { useChromePosture } from '../../chrome/screen/posture';
import { useNotice } from '../../chrome/sheets/notice';
import { useSheet } from '../../chrome/sheets/useSheet';
import { rateLimitedNotice } from '../../chrome/sheets/rateLimitedNotice';
import type { CatalogRef } from '../../core/catalogRefs';
import { ApiError, isAbortError, rateLimitWait } from '../../core/errors';
import { logger } from '../../core/logger';
import { useAuth } from '../../core/session/authContext';
import { useWrite } from '../../core/state/useWrite';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { libraryWriteMessage } from '../marks/libraryApi';
import { dismissTitle, undismissTitle } from '../marks/notInterested';
import type { LibraryOverlay } from '../marks/overlayApi';
import { addToWatchlist, removeFromWatchlist } from '../marks/watchlist';
import { collectionTitleLabel } from '../titleLabel';
import { AddToCollectionContext } from './addToCollection';
import type { ItemSummary } from './itemActionSheet';
import { useTitleMarks } from './useTitleMarks';

/** Does what was pressed, whatever the marks say by then: it may have waited for a sign-in. */
type Action = () => Promise<'done' | 'unauthorized'>;

export type TitleActionsInput = {
  locale: LocaleCode;
  catalogRef: CatalogRef;
  overlay?: LibraryOverlay | null;
  onOverlayPatch?: (patch: Partial<LibraryOverlay>) => void;
  onUndoRemove?: () => void;
  item?: ItemSummary;
  /** Told before anything happens that the next title must not inherit. */
  noteUse: () => void;
  /** Failures stand beside the controls instead of in a toast. */
  failsInPlace: boolean;
};

export type TitleActions = ReturnType<typeof useTitleActions>;

/** What a member can do with one title, one thing at a time. A guest signs in first. */
export function useTitleActions({
  locale,
  catalogRef: ref,
  overlay,
  onOverlayPatch,
  onUndoRemove,
  item,
  noteUse,
  failsInPlace,
}: TitleActionsInput) {
  const { status } = useAuth();
  const { optimisticSave } = useChromePosture();
  const notice = useNotice();
  const toast = useToast();
  const { inWatchlist, notInterested, noteAction } = useTitleMarks(ref, overlay);
  /** What a save that is on its way will make of the title. */
  const [wished, setWished] = useState<boolean | null>(null);
  const [error, setError] = useState<string | null>(null);
  const work = useWrite((action: () => Promise<void>) => action());
  const signIn = useSheet<{ reason: string; action: Action }>();
  const collection = useSheet<true>();
  const renderAddToCollection = use(AddToCollectionContext);
  if (status !== 'authenticated' && error !== null) setError(null);
  const isAuthPending = status === 'loading' || status === 'two_factor_pending';

  const run = (action: Action, { waitsAgain }: { waitsAgain: boolean }) =>
    work.run(async () => {
      noteAction();
      const outcome = await action();
      if (outcome === 'unauthorized' && waitsAgain) notice.parkAction(() => run(action, { waitsAgain }));
    });

  const press = (reasonKey: string, action: Action) => {
    if (isAuthPending) return;
    noteUse();
    if (status === 'authenticated') run(action, { waitsAgain: true });
    else signIn.open({ reason: t(locale, reasonKey), action });
  };

  const fail = (failure: unknown, what: string) => {
    logger.warn('LibraryItemActions', what, failure);
    if (isAbortError(failure)) return 'done';
    if (failure instanceof ApiError && failure.isUnauthorized) return 'unauthorized';
    const message = libraryWriteMessage(failure, locale);
    const wait = rateLimitWait(failure);
    if (failsInPlace) setError(message);
    else if (wait !== null) notice.show(rateLimitedNotice(locale, wait));
    else toast.show(message, { tone: 'error' });
    return 'done';
  };

  const save =
    (wish: boolean): Action =>
    async () => {
      setError(null);
      if (optimisticSave) setWished(wish);
      try {
        const answer = await (wish ? addToWatchlist(ref, 'title-page') : removeFromWatchlist(ref));
        const undo = !answer.inWatchlist && onUndoRemove;
        toast.show(
          t(locale, answer.inWatchlist ? 'library.toast.watchlistAdded' : 'library.toast.watchlistRemoved'),
          { tone: 'success', action: undo ? { label: t(locale, 'common.undo'), onPress: undo } : undefined },
        );
        if (wish && answer.inWatchlist && answer.changed) noteReviewMoment('my-list-add', ref);
        onOverlayPatch?.({ inWatchlist: answer.inWatchlist });
        return 'done';
      } catch (failure) {
        return fail(failure, 'save failed');
      } finally {
        setWished(null);
      }
    };

  const dismiss =
    (wish: boolean): Action =>
    async () => {
      setError(null);
      try {
        const answer = await (wish ? dismissTitle(ref) : undismissTitle(ref));
        const message = answer.notInterested
          ? 'library.toast.notInterestedAdded'
          : 'library.toast.notInterestedRemoved';
        toast.show(t(locale, message), { tone: 'success' });
        onOverlayPatch?.({ notInterested: answer.notInterested });
        return 'done';
      } catch (failure) {
        return fail(failure, 'remove failed');
      }
    };

  const collect: Action = async () => {
    setError(null);
    collection.open(true);
    return 'done';
  };

  const sheets: ReactNode = (
    <>
      {signIn.about && (
        <AuthModal
          locale={locale}
          visible={signIn.isOpen}
          reason={signIn.about.reason}
          onAuthenticated={() => signIn.about && run(signIn.about.action, { waitsAgain: false })}
          onClose={signIn.close}
        />
      )}
      {collection.about &&
        renderAddToCollection({
          locale,
          catalogRef: ref,
          catalogLabel: item
            ? collectionTitleLabel((key, params) => t(locale, key, params), item.title, item.year)
            : null,
          catalogPosterUrl: item?.posterUrl ?? null,
          catalogPoster: item?.poster ?? null,
          visible: collection.isOpen,
          onClose: collection.close,
        })}
    </>
  );

  return {
    catalogRef: ref,
    inWatchlist,
    notInterested,
    wished,
    busy: work.busy,
    disabled: work.busy || isAuthPending,
    error,
    clearError: () => setError(null),
    toggleSaved: () => press('library.signIn.save', save(inWatchlist !== true)),
    toggleNotInterested: () => press('library.signIn.notInterested', dismiss(notInterested !== true)),
    addToCollection: () => press('library.signIn.addToCollection', collect),
    isSheetOpen: signIn.isOpen || collection.isOpen,
    sheets,
  };
}
