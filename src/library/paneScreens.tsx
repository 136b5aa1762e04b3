import { CommunityFeedSkeleton } from '../community/screen/skeletons';
import { communityThreadPath, localePath } from '../core/routes/routePaths';
import { useAuth } from '../core/session/authContext';
import { AsyncBoundary } from '../design/AsyncBoundary';
import { MEMBER_PAGE } from '../design/tables/surfaces';
import type { LocaleCode } from '../i18n/locales';
import { PagedPaneScreen } from '../lists/paged/PagedPaneScreen';
import { appRouter } from '../navigation/routerBinding';
import { OwnEmptyState } from './profile/EmptyState';
import { MyPostsPane } from './profile/MyPostsPane';
import { ProfileRepliesPane } from './profile/ProfileRepliesPane';
import { WatchlistPane } from './watchlist/WatchlistPane';

/** The member's own lists, each on a page of its own. */

type PaneScreenProps = { locale: LocaleCode; enabled?: boolean };

export function WatchlistScreen({ locale, enabled = true }: PaneScreenProps) {
  return <WatchlistPane locale={locale} enabled={enabled} />;
}

export function MyPostsScreen({ locale, enabled = true }: PaneScreenProps) {
  return (
    <PagedPaneScreen
      locale={locale}
      testID="my-posts-screen"
      render={(endReachedSignal) => (
        <MyPostsPane
          locale={locale}
          enabled={enabled}
          endReachedSignal={endReachedSignal}
          emptyState={<OwnEmptyState locale={locale} kind="posts" testID="my-posts-empty" />}
          onOpenThread={(postId) => appRouter.push(localePath(locale, communityThreadPath(postId)))}
        />
      )}
    />
  );
}

export function MyRepliesScreen({ locale }: { locale: LocaleCode }) {
  const handle = useAuth().user?.username;
  if (!handle) return null;
  return (
    <PagedPaneScreen
      locale={locale}
      testID="my-replies-screen"
      gutter={MEMBER_PAGE.mobile.paddingHorizontalPx}
      render={(endReachedSignal) => (
        <ProfileRepliesPane
          locale={locale}
          handle={handle}
          isOwner
          endReachedSignal={endReachedSignal}
          onOpenReply={(postId, replyId) =>
            appRouter.push(localePath(locale, communityThreadPath(postId, replyId)))
          }
        />
      )}
    />
  );
}

export function MyRepliesLoadingPage({ locale }: { locale: LocaleCode }) {
  return (
    <PagedPaneScreen
      locale={locale}
      testID="my-replies-screen"
      gutter={MEMBER_PAGE.mobile.paddingHorizontalPx}
      render={() => (
        <AsyncBoundary
          phase="loading"
          locale={locale}
          loading={<CommunityFeedSkeleton kind="reply" rows={3} />}
        />
      )}
    />
  );
}
