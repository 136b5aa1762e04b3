import type { CommunityPost } from '../community/model/records/posts';
import { useCommunitySignIn } from '../community/screen/signIn';
import { useAuth } from '../core/session/authContext';
import { Spacing } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { OwnEmptyState, VisitorEmptyState } from '../library/profile/EmptyState';
import { MemberPosts } from '../library/profile/MemberPosts';
import { fetchProfilePosts } from '../library/profile/profileApi';
import { useLoadMoreOnSignal, useReloadOnSignal } from '../library/profile/signals';
import { useProfilePages } from '../library/profile/useProfilePages';

const LOG = 'ProfilePostsPane';

/** What a member has posted, on their page. */
export function ProfilePostsPane({
  locale,
  handle,
  viewerHandle = null,
  viewerKnown = true,
  canReact = false,
  isOwner = false,
  onOpenThread,
  pageSize = 10,
  endReachedSignal,
  refreshSignal,
}: {
  locale: LocaleCode;
  handle: string;
  viewerHandle?: string | null;
  viewerKnown?: boolean;
  canReact?: boolean;
  isOwner?: boolean;
  onOpenThread: (postId: string) => void;
  pageSize?: number;
  endReachedSignal?: number;
  refreshSignal?: number;
}) {
  const isSignedIn = useAuth().status === 'authenticated' || viewerHandle !== null;
  const { requireSignIn, requireHandle, sheet } = useCommunitySignIn(locale);
  const list = useProfilePages<CommunityPost>({
    handle,
    locale,
    pageSize,
    fetchPage: fetchProfilePosts,
    logScope: LOG,
    readFailureMessage: "could not read this member's posts",
  });
  useLoadMoreOnSignal(endReachedSignal, list);
  useReloadOnSignal(refreshSignal, list.reload);
  const Empty = isOwner ? OwnEmptyState : VisitorEmptyState;

  return (
    <>
      <MemberPosts
        locale={locale}
        list={list}
        logScope={LOG}
        empty={<Empty locale={locale} kind="posts" testID="profile-posts-empty" />}
        gap={Spacing.two}
        flat
        onOpenThread={onOpenThread}
        viewerSignedIn={isSignedIn}
        viewerKnown={viewerKnown}
        card={(post) => ({
          canReact,
          isOwn: post.viewerIsAuthor === true,
          viewerKnown,
          onRequireSignIn: !isSignedIn && viewerKnown ? requireSignIn : undefined,
          onRequireHandle: requireHandle,
        })}
        testID="profile-posts"
      />
      {sheet}
    </>
  );
}
