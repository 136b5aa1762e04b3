import { AnimatedFlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import type { ComponentType, ReactNode, Ref } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { designEl } from '../../design/elementIds';
import { GhostRegion } from '../../design/ghosts';
import { MEMBER_PAGE } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import { RefreshControl } from '../../device/RefreshControl';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { PaneMore } from '../../lists/paged/PaneFooter';
import { RowFrame } from '../../lists/RowFrame';
import type { CommunityPost } from '../model/records/posts';
import { CommunityEmpty } from '../screen/EmptyState';
import { CommunityFeedSkeleton } from '../screen/skeletons';
import { feedPostKey, feedPostType } from './FeedPostRow';
import type { useFeedList } from './useFeedList';
import type { ScrollAwayChrome } from './useScrollAwayChrome';

const DRAW_AHEAD_PX = 2000;
const SCROLL_THROTTLE_MS = 16;
const FROM_END = 0.5;

export type FeedListHandle = FlashListRef<CommunityPost>;

/** Its own types know neither its rows nor its handle. */
const PostList = AnimatedFlashList as unknown as ComponentType<
  Omit<FlashListProps<CommunityPost>, 'onScroll'> & {
    ref: Ref<FeedListHandle>;
    onScroll: ScrollAwayChrome['onScroll'];
  }
>;

/** The posts, and what stands at their end. */
export function FeedPosts({
  locale,
  feed,
  chrome,
  renderPost,
  endSpace,
  handle,
}: {
  locale: LocaleCode;
  feed: ReturnType<typeof useFeedList>;
  chrome: ScrollAwayChrome;
  renderPost: (post: CommunityPost) => ReactNode;
  /** Kept free for the buttons that float there. */
  endSpace: number;
  handle: Ref<FeedListHandle>;
}) {
  const { posts } = feed;
  const above = chrome.overlay ? chrome.height : 0;
  return (
    <PostList
      ref={handle}
      testID={designEl('feedList')}
      data={posts}
      renderItem={({ item }) => <>{renderPost(item)}</>}
      keyExtractor={feedPostKey}
      getItemType={feedPostType}
      CellRendererComponent={RowFrame}
      drawDistance={DRAW_AHEAD_PX}
      // Otherwise a new first post would stay out of sight above.
      maintainVisibleContentPosition={{ disabled: true }}
      onScroll={chrome.onScroll}
      scrollEventThrottle={SCROLL_THROTTLE_MS}
      onEndReached={feed.loadMore}
      onEndReachedThreshold={FROM_END}
      keyboardShouldPersistTaps="handled"
      refreshControl={
        <RefreshControl refreshing={feed.isPulled} onRefresh={feed.list.pull} progressViewOffset={above} />
      }
      ListEmptyComponent={<NoPosts locale={locale} feed={feed} />}
      ListFooterComponent={<FeedEnd locale={locale} feed={feed} />}
      contentContainerStyle={{ paddingTop: above + Spacing.three, paddingBottom: endSpace }}
    />
  );
}

type PartProps = { locale: LocaleCode; feed: ReturnType<typeof useFeedList> };

function NoPosts({ locale, feed: { moreError, hasMore, lastPage } }: PartProps) {
  if (moreError !== null) return null;
  if (hasMore) return <OneGhost locale={locale} testID="community-feed-advancing" />;
  return (
    <View style={[styles.column, styles.inset]}>
      <CommunityEmpty
        locale={locale}
        surface="global"
        messageKey={lastPage?.emptyState?.messageKey}
        titleKey="community.feed.emptyTitle"
      />
    </View>
  );
}

function FeedEnd({ locale, feed }: PartProps) {
  const { colors } = useTheme();
  const { posts, moreError, hasMore, isLoadingMore, retryMore } = feed;
  if (isLoadingMore && posts.length > 0)
    return <OneGhost locale={locale} testID="community-feed-loading-more" />;
  if (moreError !== null) {
    return (
      <View accessibilityLiveRegion="polite" style={[styles.column, styles.inset]}>
        <PaneMore locale={locale} moreError={moreError} onRetry={retryMore} testID="community-feed-more" />
      </View>
    );
  }
  if (hasMore || posts.length === 0) return null;
  return (
    <Text
      style={[Type.small, styles.caughtUp, { color: colors.textMuted }]}
      testID="community-feed-caught-up"
    >
      {t(locale, 'community.feed.caughtUp')}
    </Text>
  );
}

function OneGhost({ locale, testID }: { locale: LocaleCode; testID: string }) {
  return (
    <GhostRegion locale={locale} style={styles.column} testID={testID}>
      <CommunityFeedSkeleton rows={1} />
    </GhostRegion>
  );
}

const styles = StyleSheet.create({
  column: { width: '100%', maxWidth: MEMBER_PAGE.maxWidthPx, alignSelf: 'center' },
  inset: { padding: Spacing.three },
  caughtUp: { padding: Spacing.three, textAlign: 'center' },
});
