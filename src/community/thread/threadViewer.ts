import type { AuthStatus } from '../../core/session/authContext';
import { isCommunityHandleGate, isCommunityViewerSignedIn } from '../model/rules/composing';
import { communityIsAnnouncement } from '../model/rules/display';
import { isCommunityEditAllowedByComposerReason } from '../model/rules/editing';
import type { Thread } from './threadPages';

export type ThreadViewer = ReturnType<typeof threadViewer>;

/** What somebody may do in a thread. */
export function threadViewer(
  thread: Pick<Thread, 'post' | 'composer'> | null,
  status: AuthStatus,
  handle: string | null,
) {
  const composer = thread?.composer ?? null;
  const reason = composer?.reason ?? null;
  const canPost = composer ? composer.canPost === true : true;
  const isGuest = status === 'unauthenticated';
  const needsHandle = isCommunityHandleGate(composer);
  const isAnnouncement = thread !== null && communityIsAnnouncement(thread.post);
  const isLocked = thread?.post.locked === true || reason === 'THREAD_LOCKED';
  return {
    handle,
    isSignedIn: isCommunityViewerSignedIn(composer, handle),
    /** Whether it is certain by now who looks. */
    isKnown: status !== 'loading',
    isGuest,
    /** Nothing but a username is missing. */
    needsHandle,
    canPost,
    reason,
    belowFloor: composer?.belowFloor === true,
    repliesLeftToday: composer?.repliesLeftToday ?? null,
    editBlocked: !isCommunityEditAllowedByComposerReason(reason),
    isAnnouncement,
    isLocked,
    /** A guest is asked to sign in, and a nameless member for a name. */
    mayReply: !isAnnouncement && !isLocked && (canPost || isGuest || needsHandle),
  };
}
