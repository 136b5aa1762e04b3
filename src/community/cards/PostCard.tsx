/*
 * Draws one post in a list, from the byline through the words, titles and first reply to the
 * footer with its controls. The post's sensitivity and the viewer's own reveal decide whether the
 * content is covered; the cover, body, badge, titles and reply peek all follow that one flag. A
 * touch on the card, its words, the reply peek or the replies control opens the same thread.
 * Writes from the footer report back through onReconcile, so that the owner of the list can read
 * the post again.
 */
import { useRecyclingState } from '@shopify/flash-list';
import { memo, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { ChatBubbleIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { COMMUNITY_SURFACE } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing } from '../../design/theme/tokens';
import { useCommunityNow } from '../../i18n/communityClock';
import { communityTime } from '../../i18n/communityTime';
import type { LocaleCode } from '../../i18n/locales';
import { communityTimeTitle } from '../../i18n/timeLabels';
import { t } from '../../i18n/translate';
import { reactToCommunityPost, unreactToCommunityPost } from '../model/client/writes';
import type { CommunityPost } from '../model/records/posts';
import { COMMUNITY_REPLY_COUNT_KEY } from '../model/rules/display';
import {
  availableCommunityTitles,
  COMMUNITY_SETTLED_REQUEST_OPACITY,
  isCommunityRequestSettled,
  linkedAddedTitles,
} from '../model/rules/requestStates';
import { communitySensitiveReason, communitySensitiveTreatment } from '../model/rules/sensitive';
import { memberTextStyle } from '../model/rules/textDirection';
import type { RequireHandle, RequireSignIn } from '../screen/signIn';
import { StaffFeedRequestFacts } from '../staff/RequestFacts';
import { CommunityAddedTitleCard, CommunityTitleStack } from './AddedTitles';
import { CommunityAuthorLine } from './AuthorLine';
import { CommunityBodyText } from './BodyText';
import { CommunityFlairDisc } from './FlairDisc';
import { footerStyles } from './footerControls';
import { COMMUNITY_DENSE_CONTROL_HEIGHT, DENSE_SLOP } from './measures';
import { CommunityMeToo } from './MeToo';
import { CommunityReaction } from './Reaction';
import { ReplyPeek } from './ReplyPeek';
import { CommunityRequestStatusChip } from './RequestChips';
import { CommunitySensitiveAuthorNote, CommunitySensitiveCoverBlock, useRevealFocus } from './SensitiveCover';
import { useCommunityTranslatedContent } from './translated';
import { CommunityUnderReviewNotice, isHeldForReview } from './UnderReviewNotice';

export type CommunityPostCardProps = {
  locale: LocaleCode;
  post: CommunityPost;
  /** Opens the post's thread. */
  onOpen?: (postId: string) => void;
  /** The viewer may like posts and back requests. */
  canReact?: boolean;
  /** Given for guests. */
  onRequireSignIn?: RequireSignIn;
  onRequireHandle?: RequireHandle;
  /** Called after each write on the card, so that the post is read again. */
  onReconcile?: () => void;
  /**
   * Besides marking the byline, this affects how a sensitive post is treated and keeps the viewer
   * from joining their own request.
   */
  isOwn?: boolean;
  /** Stands at the end of the footer. */
  actions?: ReactNode;
  onOpenRecord?: (publicId: string) => void;
  /** Whether it is certain by now who looks. */
  viewerKnown?: boolean;
  /**
   * When left out, onReconcile is called in its place.
   */
  onStaffResolved?: () => void;
  /** Without the room at the sides and the line below. */
  flat?: boolean;
  /**
   * The time to count from for the byline; when left out, the community clock's value is used.
   */
  now?: number;
  linkAuthor?: boolean;
};

/** One post of a list. */
export const CommunityPostCard = memo(function CommunityPostCard({
  locale,
  post,
  onOpen,
  canReact = false,
  onRequireSignIn,
  onRequireHandle,
  onReconcile,
  isOwn = false,
  actions,
  onOpenRecord,
  viewerKnown = true,
  onStaffResolved,
  flat = false,
  now,
  linkAuthor = true,
}: CommunityPostCardProps) {
  const { colors } = useTheme();
  const { id, removed = false } = post;
  // The list reuses mounted cards for other posts. This state goes back to false when the id
  // changes, whereas plain state would carry a reveal over to the next post and show its sensitive
  // content uncovered.
  const [revealed, setRevealed] = useRecyclingState(false, [id]);
  const content = useCommunityTranslatedContent(post, locale, id);
  // The ref goes on the words block, which stays mounted whether the post is covered or not, so
  // the view is there when the reveal happens.
  const words = useRevealFocus(revealed);
  const reason = communitySensitiveReason(post);
  const treatment = communitySensitiveTreatment(post, isOwn);
  // Revealing matters just for the cover treatment. With an author note, the note and the text are
  // shown together from the start.
  const isCovered = treatment === 'cover' && !revealed;
  const isRequest = post.flair === 'REQUEST';
  // Whether the words block has anything in it: a request has its status chip, and a headline
  // shows even under the cover. A covered discussion without a headline leaves the block empty,
  // and it must not become a button with nothing to read out.
  const hasWords = isRequest || Boolean(content.headline) || !isCovered;
  // A removed request is not faded as settled, whatever its request state says.
  const isSettled = isRequest && !removed && isCommunityRequestSettled(post.requestState);

  // Undefined without an onOpen handler. The props below are then undefined as well, and spreading
  // them adds nothing, so no part claims to be a button.
  const open = onOpen && (() => onOpen(id));
  // Touches go to the card as a whole; a screen reader finds its parts, and opens the thread from the main ones.
  const opens = open && {
    accessible: true,
    accessibilityRole: 'button' as const,
    accessibilityActions: [{ name: 'activate' }],
    onAccessibilityAction: open,
  };

  // The fading of a settled request is lifted while the card is pressed. The body gets 3 lines
  // under a headline and 4 without one. Staff facts and the footer do not depend on the cover, so
  // they stay in reach on a covered post. The title stack is also left out for a removed request.
  // Both the cover block and the title stack get the post's id as their reset key, because the
  // card is reused for other posts.
  return (
    <Pressable
      accessible={false}
      focusable={false}
      onPress={open}
      style={({ pressed }) => [
        styles.card,
        !flat && [styles.wide, { borderBottomColor: colors.divider }],
        isSettled && !pressed && styles.settled,
      ]}
      testID={`community-post-${id}`}
    >
      <Byline locale={locale} post={post} isOwn={isOwn} linkAuthor={linkAuthor} now={now} />
      {isHeldForReview(post) && <CommunityUnderReviewNotice locale={locale} withLink={false} />}
      <View ref={words} {...(hasWords && opens)} style={styles.words} testID="community-post-words">
        {isRequest && (
          <CommunityRequestStatusChip
            locale={locale}
            requestState={post.requestState}
            removed={removed}
            moderated={Boolean(post.removedReasonClass)}
            addedTitleCount={post.addedTitles?.length}
          />
        )}
        {content.headline ? (
          <Text style={[styles.headline, { color: colors.text }, memberTextStyle(content.headline, locale)]}>
            {content.headline}
          </Text>
        ) : null}
        {treatment === 'authorNote' && <CommunitySensitiveAuthorNote locale={locale} reason={reason} />}
        {!isCovered && (
          <CommunityBodyText
            locale={locale}
            body={content.body}
            removed={removed}
            removedReasonClass={post.removedReasonClass}
            removedByAuthor={post.removedByAuthor}
            references={content.references}
            numberOfLines={content.headline ? 3 : 4}
          />
        )}
      </View>
      {!isCovered && content.badge}
      {isCovered && (
        <CommunitySensitiveCoverBlock
          locale={locale}
          reason={reason}
          resetKey={id}
          onShow={() => setRevealed(true)}
        />
      )}
      {isRequest && !removed && !isCovered && (
        <CommunityTitleStack
          locale={locale}
          resetKey={id}
          added={linkedAddedTitles(post.requestState, post.addedTitles)}
          available={availableCommunityTitles(post.availableTitles)}
          renderItem={({ kind, entry }) => (
            <CommunityAddedTitleCard
              compact
              locale={locale}
              added={entry}
              variant={kind}
              onOpenRecord={onOpenRecord}
            />
          )}
        />
      )}
      {post.topReply && !isCovered && (
        <ReplyPeek {...opens} locale={locale} reply={post.topReply} replyCount={post.replyCount ?? 0} />
      )}
      {post.staffRequest && (
        <StaffFeedRequestFacts
          locale={locale}
          post={post}
          onResolved={onStaffResolved ?? onReconcile}
          onOpenThread={onOpen}
        />
      )}
      <View style={styles.footer}>
        <View style={styles.controls}>
          <CommunityReaction
            dense
            locale={locale}
            itemId={id}
            reacted={post.viewerReacted ?? false}
            count={post.reactionCount ?? 0}
            onReact={() => reactToCommunityPost(id)}
            onUnreact={() => unreactToCommunityPost(id)}
            onReconcile={onReconcile}
            disabled={!canReact}
            onRequireSignIn={onRequireSignIn}
            locked={post.locked}
            ownPost={isOwn}
            removed={removed}
            authorHandle={post.author?.handle}
          />
          <RepliesControl locale={locale} count={post.replyCount ?? 0} onPress={open} />
          <CommunityMeToo
            dense
            locale={locale}
            post={post}
            isMine={isOwn}
            canJoin={canReact}
            viewerKnown={viewerKnown}
            onRequireSignIn={onRequireSignIn}
            onRequireHandle={onRequireHandle}
            onChanged={onReconcile}
          />
        </View>
        {actions}
      </View>
    </Pressable>
  );
});

/**
 * Maps the post to the shared author line, with the flair disc at the end of the row. The lock is
 * left out for a removed post.
 */
function Byline({
  locale,
  post,
  isOwn,
  linkAuthor,
  now,
}: {
  locale: LocaleCode;
  post: CommunityPost;
  isOwn: boolean;
  linkAuthor: boolean;
  now?: number;
}) {
  // Read on each render, as hooks require, and used just when no time was passed in.
  const firstDrawn = useCommunityNow();
  return (
    <CommunityAuthorLine
      locale={locale}
      author={post.author}
      timeLabel={communityTime(post.createdAt, locale, now ?? firstDrawn)}
      timeTitle={communityTimeTitle(post.createdAt, locale)}
      edited={post.edited}
      pinned={post.pinned}
      official={post.official}
      locked={post.locked && !post.removed}
      isMine={isOwn}
      linkProfile={linkAuthor}
      end={<CommunityFlairDisc locale={locale} flair={post.flair} />}
    />
  );
}

/**
 * Shows the number of replies, or an invitation to reply when there are none: a count of 3 gives
 * the counted text, 0 the plain reply label. Without a press handler the same content is a plain
 * view, so it does not pose as a button.
 */
function RepliesControl({
  locale,
  count,
  onPress,
}: {
  locale: LocaleCode;
  count: number;
  onPress?: () => void;
}) {
  const { colors } = useTheme();
  const content = (
    <>
      <ChatBubbleIcon size={15} color={colors.textMuted} />
      <Text {...CHROME_TEXT} style={[footerStyles.label, { color: colors.textMuted }]}>
        {count > 0 ? t(locale, COMMUNITY_REPLY_COUNT_KEY, { count }) : t(locale, 'community.post.reply')}
      </Text>
    </>
  );
  // Shared by both forms, so the footer keeps its layout whether or not the thread can be opened.
  const style = [footerStyles.control, footerStyles.dense];
  if (!onPress) return <View style={style}>{content}</View>;
  return (
    <Pressable
      accessibilityRole="button"
      hitSlop={DENSE_SLOP}
      onPress={onPress}
      style={style}
      testID="community-post-replies"
    >
      {content}
    </Pressable>
  );
}

/**
 * The controls take the free width and wrap onto further lines when they do not fit, which keeps
 * the actions at the end of the row. The footer's height is a minimum for that reason: a fixed one
 * would not grow with the wrapped lines.
 */
const styles = StyleSheet.create({
  card: { gap: 6, paddingVertical: COMMUNITY_SURFACE.rowPaddingYPx },
  wide: { paddingHorizontal: Spacing.three, borderBottomWidth: 1 },
  settled: { opacity: COMMUNITY_SETTLED_REQUEST_OPACITY },
  words: { gap: 6 },
  headline: { fontFamily: FontFamily.semibold, fontSize: FontSize.body },
  footer: { flexDirection: 'row', alignItems: 'center', minHeight: COMMUNITY_DENSE_CONTROL_HEIGHT },
  controls: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: Spacing.three,
  },
});
