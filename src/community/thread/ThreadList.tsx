/*
 * Puts the opening post, the heading and the replies into one list, so that they scroll together.
 * `thread` brings the content and `pages.store` the state of loading, while pulling, reaching the
 * end and trying again all go back to `pages`. Two things can move the list, a reply that was
 * asked for and one named by the store, and both use the same handle.
 */
import { useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useStore } from '../../core/state/store';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Spacing, Type } from '../../design/theme/tokens';
import { t } from '../../i18n/translate';
import { CatalogList, type CatalogListHandle } from '../../lists/CatalogList';
import { NextPageFailure } from '../../lists/NextPageFailure';
import { CommunityTextButton } from '../screen/buttons';
import { CommunityThreadReplyGhosts } from '../screen/skeletons';
import { OpeningPost } from './OpeningPost';
import { useReplyHighlight, useScrollToReply } from './replyFocus';
import { hasMoreReplies } from './replyPages';
import { ReplyRow } from './ReplyRow';
import { useThreadGutter } from './threadGutter';
import type { Thread, ThreadPages } from './threadPages';
import type { ThreadTools } from './threadTools';

/** The post, and below it what people answered. */
export function ThreadList({
  tools,
  thread,
  pages,
  focusReplyId,
}: {
  tools: ThreadTools;
  thread: Thread;
  pages: ThreadPages;
  focusReplyId: string | null;
}) {
  const { colors } = useTheme();
  const { locale } = tools;
  const { post, replies } = thread;
  // `reading` tells the two kinds of loading apart: `pull` turns on the refresh sign at the top
  // and `more` the loading state at the end. Any `moreError` other than null brings up the retry,
  // whose own message is left null.
  const { reading, moreError, written } = useStore(pages.store);
  const list = useRef<CatalogListHandle>(null);
  // The scroll hook runs first and hands its result to the highlight. The highlighted id is also
  // part of `extraData`, because it can change while `replies` stays the same, and the rows have
  // to be drawn again then.
  const focus = useReplyHighlight(focusReplyId, useScrollToReply(focusReplyId, replies, list));
  // The result is not used: the list goes to this reply but does not highlight it.
  useScrollToReply(written, replies, list);

  return (
    <CatalogList
      divided
      locale={locale}
      handle={list}
      gutter={useThreadGutter()}
      data={replies}
      keyExtractor={({ id }) => id}
      extraData={[tools, focus.highlighted]}
      renderItem={(reply) => (
        <ReplyRow
          tools={tools}
          post={post}
          reply={reply}
          isHighlighted={reply.id === focus.highlighted}
          onHighlightEnd={focus.endHighlight}
        />
      )}
      header={
        <>
          <OpeningPost tools={tools} post={post} />
          <RepliesHeading tools={tools} thread={thread} />
        </>
      }
      empty={
        <Text style={[Type.small, styles.empty, { color: colors.textMuted }]}>
          {t(locale, tools.viewer.mayReply ? 'community.thread.noReplies' : 'library.profile.repliesEmpty')}
        </Text>
      }
      refreshing={reading === 'pull'}
      onRefresh={pages.pull}
      onEndReached={pages.loadMore}
      loadingMore={reading === 'more'}
      exhausted={!hasMoreReplies(thread)}
      footerGhost={<CommunityThreadReplyGhosts rows={2} afterRows />}
      footer={
        moreError !== null && (
          <NextPageFailure
            locale={locale}
            message={null}
            onRetry={pages.retryMore}
            Button={CommunityTextButton}
            testID="community-thread-more"
          />
        )
      }
      testID="community-thread"
    />
  );
}

/**
 * Counts the replies and, where it applies, says that the list is cut short.
 */
function RepliesHeading({ tools: { locale }, thread }: { tools: ThreadTools; thread: Thread }) {
  const { colors } = useTheme();
  // A missing count reads as 0. Both texts use this number.
  const count = thread.returnedReplyCount ?? 0;
  // Says so only once no further page is left. While `hasMoreReplies` holds, scrolling on can
  // still bring the rest, and the notice would come too early.
  const isCut = thread.repliesTruncated === true && !hasMoreReplies(thread);
  return (
    <View style={styles.heading}>
      <Text accessibilityRole="header" style={[styles.headingText, { color: colors.text }]}>
        {t(locale, 'community.thread.replies', { count })}
      </Text>
      {isCut && (
        <Text accessibilityLiveRegion="polite" style={[Type.caption, { color: colors.textMuted }]}>
          {t(locale, 'community.thread.repliesTruncated', { count })}
        </Text>
      )}
    </View>
  );
}

/**
 * The baseline lines up two sizes of text, and the wrap lets the notice move below the heading
 * when the width is short.
 */
const styles = StyleSheet.create({
  heading: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    columnGap: Spacing.two,
    paddingTop: Spacing.three,
    paddingBottom: Spacing.one,
  },
  headingText: { fontFamily: FontFamily.semibold, fontSize: 14 },
  empty: { paddingVertical: Spacing.three },
});
