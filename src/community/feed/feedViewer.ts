import type { AuthStatus } from '../../core/session/authContext';
import type { CommunityFeedPage } from '../model/records/posts';
import { isCommunityHandleGate } from '../model/rules/composing';

export type FeedViewer = ReturnType<typeof feedViewer>;

/** What somebody may do in the feed. The last page knows; before the first one, nothing is offered. */
export function feedViewer(page: CommunityFeedPage | null, status: AuthStatus) {
  const composer = page?.composer;
  const canPost = composer?.canPost === true;
  const notSignedIn = composer?.reason === 'NOT_SIGNED_IN';
  /** Nothing but a username is missing. */
  const needsHandle = isCommunityHandleGate(composer);
  return {
    canPost,
    notSignedIn,
    needsHandle,
    reason: composer?.reason ?? null,
    offersComposer: page !== null && (canPost || needsHandle || notSignedIn),
    canReact: canPost || needsHandle,
    belowFloor: composer?.belowFloor === true,
    postsLeftToday: composer?.postsLeftToday ?? null,
    requestsLeftToday: composer?.requestsLeftToday ?? null,
    isGuest: status === 'unauthenticated',
    isMember: status === 'authenticated',
    /** Whether it is certain by now who looks. */
    isKnown: status !== 'loading',
  };
}
