import { use, useState, type ReactNode } from 'react';

import { AuthModal } from '../../auth/AuthModal';
import { noteReviewMoment } from '../../chrome/review/reviewPrompt';
import { useChromePosture } from '../../chrome/screen/posture';
import { useNotice } from '../../chrome/sheets/notice';
import { useSheet } from '../../chrome/sheets/useSheet';
import { rateLimitedNotice } from '../../chrome/sheets/rateLimitedNotice';
import type { CatalogRef } from '../../core/catalogRefs';
import { ApiError, rateLimitWait } from '../../core/errors';
import { useAuth } from '../../core/session/authContext';
import { useToast } from '../../design/toast/ToastProvider';
import { useWrite } from '../../forms/useWrite';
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
type Action = { name: string; act: () => Promise<void> };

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
  const signIn = useSheet<{ reason: string; action: Action }>();
  const collection = useSheet<true>();
  const renderAddToCollection = use(AddToCollectionContext);
  if (status !== 'authenticated' && error !== null) setError(null);
  const isAuthPending = status === 'loading' || status === 'two_factor_pending';

  const work = useWrite(
    ({ name }: Action, _isOwnPress: boolean) => name,
    ({ act }: Action, _isOwnPress: boolean) => {
      noteAction();
      setError(null);
      return act();
    },
    {
      onFailed(failure, action, isOwnPress) {
        if (failure instanceof ApiError && failure.isUnauthorized) {
          if (isOwnPress) notice.parkAction(() => work.run(action, true));
          return;
        }
        const message = libraryWriteMessage(failure, locale);
        const wait = rateLimitWait(failure);
        if (failsInPlace) setError(message);
        else if (wait !== null) notice.show(rateLimitedNotice(locale, wait));
        else toast.show(message, { tone: 'error' });
      },
      failureText: (failure) => libraryWriteMessage(failure, locale),
      warning: { namespace: 'LibraryItemActions', message: 'a title action failed' },
    },
  );

  const press = (reasonKey: string, action: Action) => {
    if (isAuthPending) return;
    noteUse();
    if (status === 'authenticated') work.run(action, true);
    else signIn.open({ reason: t(locale, reasonKey), action });
  };

  const save = (wish: boolean): Action => ({
    name: t(locale, `library.watchlist.${wish ? 'save' : 'remove'}`),
    async act() {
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
      } finally {
        setWished(null);
      }
    },
  });

  const dismiss = (wish: boolean): Action => ({
    name: t(locale, 'library.notInterested.title'),
    async act() {
      const answer = await (wish ? dismissTitle(ref) : undismissTitle(ref));
      const message = answer.notInterested
        ? 'library.toast.notInterestedAdded'
        : 'library.toast.notInterestedRemoved';
      toast.show(t(locale, message), { tone: 'success' });
      onOverlayPatch?.({ notInterested: answer.notInterested });
    },
  });

  const collect: Action = {
    name: t(locale, 'library.collections.addTo'),
    act: async () => collection.open(true),
  };

  const sheets: ReactNode = (
    <>
      {signIn.about && (
        <AuthModal
          locale={locale}
          visible={signIn.isOpen}
          reason={signIn.about.reason}
          onAuthenticated={() => signIn.about && work.run(signIn.about.action, false)}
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
