import { createContext, memo, use } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { MEMBER_PAGE } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { CommunityAnnouncementCard } from '../cards/AnnouncementCard';
import { CommunityPostCard } from '../cards/PostCard';
import type { MenuForPost } from '../menu/CommunityPostMenuHost';
import type { CommunityPost } from '../model/records/posts';
import { communityIsAnnouncement } from '../model/rules/display';
import { COMMUNITY_DEFERRED_OWN_POSTS_KEY } from '../model/rules/feedPosts';
import { reconcilePost } from '../postChanges';
import type { RequireHandle, RequireSignIn } from '../screen/signIn';

/** What changes for all rows at once. */
export const FeedRowContext = createContext<{ now: number; menuForPost: MenuForPost }>({
  now: 0,
  menuForPost: () => null,
});

export const feedPostKey = ({ id }: CommunityPost) => id;
export const feedPostType = (post: CommunityPost) =>
  communityIsAnnouncement(post) ? 'announcement' : 'post';

export type FeedPostRowProps = {
  locale: LocaleCode;
  post: CommunityPost;
  onOpenThread: (postId: string) => void;
  onOpenRecord: (publicId: string) => void;
  canReact: boolean;
  /** Given for guests. */
  requireSignIn?: RequireSignIn;
  requireHandle: RequireHandle;
  viewerKnown: boolean;
  check: () => void;
  dropPin: (postId: string) => void;
  belowFloor: boolean;
  /** So many more of the member's own posts stand on the next page. */
  deferredNoteCount?: number;
};

export const FeedPostRow = memo(function FeedPostRow({
  locale,
  post,
  onOpenThread,
  onOpenRecord,
  canReact,
  requireSignIn,
  requireHandle,
  viewerKnown,
  check,
  dropPin,
  belowFloor,
  deferredNoteCount,
}: FeedPostRowProps) {
  const { colors } = useTheme();
  const { now, menuForPost } = use(FeedRowContext);
  const isMine = post.viewerIsAuthor === true;
  const reload = () => {
    dropPin(post.id);
    check();
  };
  return (
    <View style={styles.column}>
      {communityIsAnnouncement(post) ? (
        <CommunityAnnouncementCard locale={locale} post={post} now={now} onOpen={onOpenThread} />
      ) : (
        <CommunityPostCard
          locale={locale}
          post={post}
          now={now}
          onOpen={onOpenThread}
          onOpenRecord={onOpenRecord}
          canReact={canReact}
          onRequireSignIn={requireSignIn}
          onRequireHandle={requireHandle}
          viewerKnown={viewerKnown}
          onStaffResolved={check}
          onReconcile={() => void reconcilePost(post.id, 'CommunityFeed')}
          isOwn={isMine}
          actions={menuForPost({ post, isMine, viewerKnown, belowFloor, reload })}
        />
      )}
      {deferredNoteCount !== undefined && (
        <Text
          style={[Type.caption, styles.note, { color: colors.textMuted }]}
          testID="community-deferred-own-posts"
        >
          {t(locale, COMMUNITY_DEFERRED_OWN_POSTS_KEY, { count: deferredNoteCount })}
        </Text>
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  column: { width: '100%', maxWidth: MEMBER_PAGE.maxWidthPx, alignSelf: 'center' },
  note: { paddingHorizontal: Spacing.three, paddingVertical: Spacing.two },
});
