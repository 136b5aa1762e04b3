/*
 * Hands a list two functions that draw menus, one for posts and one for replies, and carries out
 * what is chosen in them. Reporting, editing, staff work and signing in use sheets that stand once
 * beside the list, so a row only passes its target up to open one. Deleting and blocking run
 * inside the row itself, through useWrite. A successful delete calls the target's reload and then
 * tells postChanges; a relationship write reloads only where its rules ask for it.
 */
import { useState, type ReactNode } from 'react';

import { useSheet } from '../../chrome/sheets/useSheet';
import { errorMessage, isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';
import { useAuth } from '../../core/session/authContext';
import { usePageMember } from '../../core/session/usePageMember';
import { useToast } from '../../design/toast/ToastProvider';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import {
  setRelationship,
  shouldReloadAfterRelationship,
  type RelationshipKind,
} from '../model/client/relationships';
import { withdrawCommunityPost, withdrawCommunityReply } from '../model/client/writes';
import { checkPost, replyChanged } from '../postChanges';
import { CommunityReportSheet } from '../reports/CommunityReportSheet';
import { CommunitySheet } from '../screen/CommunitySheet';
import { useAuthorGuardedSignIn, useCommunitySignIn } from '../screen/signIn';
import { useCommunityStaffActions } from '../staff/useCommunityStaffActions';
import { CommunityPostMenu, type CommunityPostMenuProps } from './CommunityPostMenu';
import { EditSheet } from './EditSheet';
import type { CommunityPostMenuTarget, PostTarget, ReplyTarget } from './menuTypes';

export type MenuForPost = (target: PostTarget) => ReactNode;
export type MenuForReply = (target: ReplyTarget) => ReactNode;

type ReportTarget = { targetKind: 'POST' | 'REPLY'; targetId: string };
/**
 * The member who opened the editor is kept with the target, so that a change of member can be
 * noticed while the sheet is open.
 */
type Editing = { target: CommunityPostMenuTarget; viewerId: string | null };

const WARN = 'CommunityPostMenu';

/** Gives a list its menus, and does what is chosen in them. */
export function CommunityPostMenuHost({
  locale,
  viewerSignedIn: wasSignedIn,
  children,
}: {
  locale: LocaleCode;
  viewerSignedIn: boolean;
  children: (menuForPost: MenuForPost, menuForReply: MenuForReply) => ReactNode;
}) {
  // The list was read before the session may have ended.
  const { status } = useAuth();
  // Both must hold: a list read for a guest stays a guest's here until the parent passes true, and
  // a list read for a member turns into a guest's once status is 'unauthenticated'. Other values
  // of status change nothing.
  const viewerSignedIn = wasSignedIn && status !== 'unauthenticated';
  const { id: viewerId } = usePageMember();
  const staff = useCommunityStaffActions(locale);
  const signIn = useCommunitySignIn(locale);
  const requireSignIn = useAuthorGuardedSignIn(signIn.requireSignIn);
  const report = useSheet<ReportTarget>();
  const editor = useSheet<Editing>();

  const edit = (target: CommunityPostMenuTarget) => editor.open({ target, viewerId });
  // Only a guest's menus get onRequireSignIn. The key is set to undefined for a signed-in viewer,
  // which the menu takes as no need to ask.
  const forItem = { locale, viewerSignedIn, onRequireSignIn: viewerSignedIn ? undefined : requireSignIn };
  // Lists draw another item in the same row: with its own key, a menu never shows what belongs to the last one.
  const menuForPost: MenuForPost = (target) => (
    <CommunityPostMenuRow
      key={target.post.id}
      {...forItem}
      target={target}
      staff={staff.staffFor(target)}
      onEdit={() => edit(target)}
      onReport={() => report.open({ targetKind: 'POST', targetId: target.post.id })}
    />
  );
  const menuForReply: MenuForReply = (target) => (
    <CommunityPostMenuRow
      key={target.reply.id}
      {...forItem}
      target={target}
      staff={staff.staffForReply(target)}
      onEdit={() => edit(target)}
      onReport={() => report.open({ targetKind: 'REPLY', targetId: target.reply.id })}
    />
  );

  // The sheets are siblings of the list, not children of a row: a row that is unmounted while its
  // report or edit is open doesn't take the sheet along.
  return (
    <>
      {children(menuForPost, menuForReply)}
      {staff.sheets}
      {signIn.sheet}
      <CommunitySheet
        locale={locale}
        visible={report.isOpen}
        onClose={report.close}
        testID="community-report-sheet"
      >
        {report.about && (
          <CommunityReportSheet
            key={report.opening}
            {...report.about}
            locale={locale}
            onClose={report.close}
          />
        )}
      </CommunitySheet>
      <EditSheet
        locale={locale}
        target={editor.about?.target ?? null}
        opening={editor.opening}
        // Another member doesn't find what the last one was writing.
        visible={editor.isOpen && editor.about?.viewerId === viewerId}
        onClose={editor.close}
      />
    </>
  );
}

/**
 * Takes the target apart for the menu and adds the two writes that need it, the delete and the
 * relationship. Their state lives in this component, so the key given by the host is what makes it
 * begin anew for another item.
 */
export function CommunityPostMenuRow({
  target,
  ...menu
}: Pick<
  CommunityPostMenuProps,
  'locale' | 'viewerSignedIn' | 'staff' | 'onRequireSignIn' | 'onEdit' | 'onReport'
> & { target: CommunityPostMenuTarget }) {
  const { locale } = menu;
  const { post, reply, isMine, viewerKnown, editBlocked, threadLocked, reload } = target;
  const toast = useToast();
  const relationship = useAuthorRelationship(locale, target);

  const withdraw = useWrite(
    t(locale, 'common.delete'),
    async () => {
      // A target holds either a post or a reply, so a missing post is enough to know that reply is
      // there.
      if (post) await withdrawCommunityPost(post.id, { locale });
      else await withdrawCommunityReply(reply.id, { locale });
      // Reached only when the server call didn't throw. After a failure the list is left as it was
      // and the toast tells why.
      reload();
      // The check of a post is started and not awaited, so the delete doesn't stay busy for it. A
      // reply is announced with null, where an edit sends the changed fields, because nothing of
      // it is left to show.
      if (post) void checkPost(post.id, WARN);
      else replyChanged.tell(reply.id, null);
    },
    {
      onFailed: (error) => toast.show(errorMessage(error, locale), { tone: 'error' }),
      warning: { namespace: WARN, message: 'the withdraw failed' },
    },
  );
  return (
    <CommunityPostMenu
      {...menu}
      {...(post ? { post } : { target: 'REPLY', reply })}
      isMine={isMine}
      viewerKnown={viewerKnown}
      editBlocked={editBlocked}
      threadLocked={threadLocked}
      onWithdraw={withdraw.run}
      relationship={relationship}
    />
  );
}

/** Blocks an item's author, or takes that back. A menu doesn't know of blocks from elsewhere. */
function useAuthorRelationship(
  locale: LocaleCode,
  { post, reply, reload, onBlocked }: CommunityPostMenuTarget,
) {
  const toast = useToast();
  // Set three times in a write that succeeds or fails: to the wish when pressed, then to what the
  // server answered, or back again on failure. That makes at most two changes for one press.
  const [blocked, setBlocked] = useState(false);
  // An item can lack an author. The handle is then undefined, undo answers false and onToggle does
  // nothing.
  const handle = (post ?? reply).author?.handle;

  // The text follows the state the server reports, not the one asked for: kind 'block' with active
  // true reads settings.relationships.block.done, with false it ends in undone.
  const tell = (kind: RelationshipKind, active: boolean) =>
    toast.show(t(locale, `settings.relationships.${kind}.${active ? 'done' : 'undone'}`), {
      tone: 'success',
    });
  // Given to the list through onBlocked, so it answers instead of throwing: true only if the
  // server says that the block is no longer active. It doesn't go through write, which is why it
  // catches, logs and shows errors itself. An abort is passed over in silence.
  const undo = async () => {
    if (!handle?.trim()) return false;
    try {
      const { active } = await setRelationship('block', false, handle, { locale });
      setBlocked(active);
      tell('block', active);
      return !active;
    } catch (error) {
      if (isAbortError(error)) return false;
      logger.warn(WARN, 'undoing the block failed', error);
      toast.show(errorMessage(error, locale), { tone: 'error' });
      return false;
    }
  };
  // All of it also for a row that has scrolled away by then.
  const write = useWrite(
    t(locale, 'settings.relationships.title'),
    async (kind: RelationshipKind, on: boolean, author: string) => {
      const { active } = await setRelationship(kind, on, author, { locale });
      setBlocked(active);
      // With onBlocked the list does the telling, so the toast and the reload are both skipped.
      // Without it, or when a block is taken back, the toast comes first and the reload follows if
      // the rules ask for one.
      if (kind === 'block' && on && active && onBlocked) return onBlocked(undo);
      tell(kind, active);
      if (shouldReloadAfterRelationship(kind, active)) reload();
    },
    {
      // The arguments of the failed run come after the error. A press that asked for true is put
      // back to false, and the other way round.
      onFailed(error, _, on) {
        setBlocked(!on);
        toast.show(errorMessage(error, locale), { tone: 'error' });
      },
      warning: { namespace: WARN, message: 'the relationship write failed' },
    },
  );
  return {
    blocked,
    busy: write.busy,
    onToggle(kind: RelationshipKind, on: boolean) {
      // A press during a running write is dropped before blocked is touched, so what is shown
      // belongs to the request that is out. A handle of nothing but spaces counts as none.
      if (write.busy || !handle?.trim()) return;
      setBlocked(on);
      write.run(kind, on, handle);
    },
  };
}
