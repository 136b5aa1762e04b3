/*
 * Turns the items of a staff menu into writes, for the posts and replies of one screen. A chosen
 * item writes at once, asks for a confirmation first, opens a profile, or sets a state that opens
 * one of three sheets. The quick writes and pinning share one `run` and its busy flag, while the
 * reason sheet sends through a letter of its own. After a successful write the target's own
 * `reload` is called, so each post or reply brings the function that refreshes it.
 */
import { useState, type ReactNode } from 'react';

import { confirmChoice } from '../../chrome/sheets/confirm';
import { errorMessage } from '../../core/errors';
import { useAuth } from '../../core/session/authContext';
import { useToast } from '../../design/toast/ToastProvider';
import { useLetter } from '../../forms/useLetter';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useCommunityStaffShell } from '../CommunityStaffShellProvider';
import type { CommunityStaffMenuAccess, PostTarget, ReplyTarget } from '../menu/menuTypes';
import {
  changeCommunityPostFlairAsStaff,
  hideCommunityContentAsStaff,
  reopenCommunityRequestAsStaff,
  setCommunityPostFlagAsStaff,
  setCommunityPostPinnedAsStaff,
} from '../model/client/staffCalls';
import {
  communityStaffPostFlagWrite,
  isCommunityStaffRoles,
  type CommunityStaffMenuItem,
} from '../model/rules/staffMenu';
import { communityStaffResolvedToast } from '../model/rules/staffRequests';
import { PinForSheet } from './PinForSheet';
import { ResolveRequestSheet } from './ResolveRequestSheet';
import { StaffReasonSheet, useLatchedValue, type StaffReasonDialog } from './StaffReasonSheet';

/**
 * `reload` is kept next to the id because the sheet finishes long after the menu call that
 * supplied it.
 */
type PostOnSheet = { postId: string; reload: () => void };
/**
 * One write as data, so that a single `useWrite` can serve them all. `after` is for what should
 * happen on success only.
 */
type StaffWrite = { send: () => Promise<unknown>; reload: () => void; after?: () => void };

const WRITE_FAILED = { namespace: 'CommunityStaff', message: 'a staff write failed' };
/**
 * Both the starting words of the reason sheet and what a cancel puts back.
 */
const NO_REASON = { reasonClass: null as string | null, note: '' };

/** What staff can do from the menus of one screen. The screen has to draw `sheets`. */
export function useCommunityStaffActions(locale: LocaleCode): {
  staffFor: (target: PostTarget) => CommunityStaffMenuAccess | undefined;
  staffForReply: (target: ReplyTarget) => CommunityStaffMenuAccess | undefined;
  sheets: ReactNode;
} {
  const { user } = useAuth();
  const { requestsEnabled, onOpenProfile } = useCommunityStaffShell();
  const toast = useToast();
  const [dialog, setDialog] = useState<StaffReasonDialog | null>(null);
  const [pinning, setPinning] = useState<PostOnSheet | null>(null);
  const [resolving, setResolving] = useState<PostOnSheet | null>(null);

  const tellFailed = (error: unknown) => toast.show(errorMessage(error, locale), { tone: 'error' });
  const { run, busy } = useWrite(t(locale, 'community.staff.groupLabel'), ({ send }: StaffWrite) => send(), {
    onDone(_, { reload, after }) {
      reload();
      after?.();
    },
    onFailed: tellFailed,
    warning: WRITE_FAILED,
  });

  const about = useLatchedValue(dialog);
  // The place names the action and its target, so words for one are not offered for another:
  // hiding id 7 gives "staff:hide:7", reopening post 7 gives "staff:reopen:7". Without a target
  // there is no place.
  const reason = useLetter({
    place: about ? `staff:${about.kind}:${about.kind === 'hide' ? about.id : about.postId}` : undefined,
    start: NO_REASON,
    isOpen: dialog !== null,
    // Reopening needs only the note, hiding also a reason class. A hide without a class would send
    // nothing and still end as a success, which is why `confirmReason` checks for it before
    // sending.
    async send({ reasonClass, note }) {
      const internalReason = note.trim();
      if (about?.kind === 'reopen') {
        await reopenCommunityRequestAsStaff(about.postId, { internalReason }, { locale });
      } else if (about && reasonClass) {
        const target = { kind: about.target, id: about.id };
        await hideCommunityContentAsStaff(target, { reasonClass, internalReason }, { locale });
      }
    },
    onSent() {
      about?.reload();
      setDialog(null);
    },
    onFailed: tellFailed,
    failureText: (error) => errorMessage(error, locale),
    warning: WRITE_FAILED,
  });
  // A missing or blank handle does nothing, and neither does a shell that gave no way to open
  // profiles.
  const openProfile = (handle: string | null | undefined) => {
    const known = handle?.trim();
    if (known) onOpenProfile?.(known);
  };

  const actOnPost = async (item: CommunityStaffMenuItem, { post, reload }: PostTarget) => {
    const { id: postId, author } = post;
    // Items that only switch a flag are settled here and return early, so the switch below does
    // not list them.
    const flag = communityStaffPostFlagWrite(item);
    if (flag) {
      const send = () => setCommunityPostFlagAsStaff(postId, flag.flag, flag.enabled, { locale });
      return run({ send, reload });
    }
    const changeFlair = (flair: 'DISCUSSION' | 'REQUEST', after?: () => void) =>
      run({ send: () => changeCommunityPostFlairAsStaff(postId, flair, { locale }), reload, after });
    switch (item) {
      case 'PIN':
        return setPinning({ postId, reload });
      case 'UNPIN':
        // Unpinning has no duration, so null stands where pinning passes its hours.
        return run({ send: () => setCommunityPostPinnedAsStaff(postId, false, null, { locale }), reload });
      case 'CHANGE_TO_POST': {
        const answer = await confirmChoice(locale, {
          title: t(locale, 'community.staff.toPostTitle'),
          body: t(locale, 'community.staff.toPostBody'),
          confirmLabel: t(locale, 'community.staff.changeToPost'),
        });
        // Any answer other than "confirm" leaves the post as it is.
        if (answer === 'confirm') changeFlair('DISCUSSION');
        return;
      }
      case 'CHANGE_TO_REQUEST':
        // The toast is passed as `after`, so it appears only once the change has gone through.
        return changeFlair('REQUEST', () =>
          toast.show(t(locale, 'community.staff.changedToRequest'), { tone: 'success' }),
        );
      case 'CLOSE_REQUEST':
        return setResolving({ postId, reload });
      case 'REOPEN_REQUEST':
        return setDialog({ kind: 'reopen', postId, reload });
      case 'VIEW_PROFILE':
        return openProfile(author?.handle);
      case 'DELETE':
        return setDialog({ kind: 'hide', target: 'POST', id: postId, reload });
    }
  };
  // Replies know only these two items; any other one is ignored.
  const actOnReply = (item: CommunityStaffMenuItem, { reply, reload }: ReplyTarget) => {
    if (item === 'VIEW_PROFILE') openProfile(reply.author?.handle);
    if (item === 'DELETE') setDialog({ kind: 'hide', target: 'REPLY', id: reply.id, reload });
  };

  const confirmReason = () => {
    const { reasonClass, note } = reason.words;
    // A note of spaces counts as empty. With the note "spam" and no class chosen, a reopen is sent
    // but a hide is not.
    if (dialog && note.trim() && (dialog.kind === 'reopen' || reasonClass)) reason.send();
  };
  // The sheet closes in `after`, so a failed pin leaves it open for another try, with the toast
  // telling what went wrong.
  const pin = ({ postId, reload }: PostOnSheet, hours: number) =>
    run({
      send: () => setCommunityPostPinnedAsStaff(postId, true, hours, { locale }),
      reload,
      after: () => setPinning(null),
    });

  const isStaff = isCommunityStaffRoles(user?.roles);
  // `profilesEnabled` follows from whether the shell supplied an opener, so the menu can tell if
  // viewing a profile would lead anywhere.
  const access = { requestsEnabled, profilesEnabled: onOpenProfile !== undefined };
  return {
    // Undefined for anyone without a staff role. `actOnPost` is async because of its confirmation,
    // and `void` drops the promise, as a menu has no use for it.
    staffFor: (target) =>
      isStaff ? { ...access, onAction: (item) => void actOnPost(item, target) } : undefined,
    // What a request's outcome says stays as it is.
    staffForReply: (target) =>
      isStaff && !target.reply.status
        ? { ...access, onAction: (item) => actOnReply(item, target) }
        : undefined,
    sheets: isStaff && (
      <>
        {pinning && (
          <PinForSheet
            locale={locale}
            busy={busy}
            onPick={(hours) => pin(pinning, hours)}
            onClose={() => {
              // While a write is on its way the sheet cannot be dismissed.
              if (!busy) setPinning(null);
            }}
          />
        )}
        <StaffReasonSheet
          locale={locale}
          dialog={dialog}
          reasonClass={reason.words.reasonClass}
          note={reason.words.note}
          busy={reason.busy}
          onReasonClass={(reasonClass) => reason.change({ reasonClass })}
          onNote={(note) => reason.change({ note })}
          onCancel={() => {
            // A cancel during sending is ignored. Otherwise it throws the words away: they are
            // reset, the draft is discarded, and only then does the dialog close.
            if (reason.busy) return;
            reason.change(NO_REASON);
            reason.discard();
            setDialog(null);
          }}
          onClosedByLink={() => {
            // Unlike a cancel, this neither resets nor discards what was written.
            if (!reason.busy) setDialog(null);
          }}
          onConfirm={confirmReason}
        />
        {resolving && (
          <ResolveRequestSheet
            locale={locale}
            postId={resolving.postId}
            onResolved={({ merge }) => {
              // The answer picks the wording of the toast. Reloading and closing happen here,
              // because this sheet does its own sending.
              const { key, params } = communityStaffResolvedToast(merge);
              toast.show(t(locale, key, params), { tone: 'success' });
              resolving.reload();
              setResolving(null);
            }}
            onClose={() => setResolving(null)}
          />
        )}
      </>
    ),
  };
}
