/*
 * Draws one reply with its byline, status, words, title cards and footer. `ReplyRow` works out the
 * titles once and gives them both to `ReplyWords`, which takes their mentions out of the text, and
 * to the cards below, so that the two agree. A highlighted row takes the focus of the screen
 * reader and reports after a while that its time is over; the flag itself belongs to the owner of
 * the list.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { selectedFill } from '../../design/rows';
import { withAlpha } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import { focusForScreenReader } from '../../device/accessibility';
import { communityTime } from '../../i18n/communityTime';
import { communityTimeTitle } from '../../i18n/timeLabels';
import { t } from '../../i18n/translate';
import { CommunityAuthorLine } from '../cards/AuthorLine';
import { CommunityBodyText } from '../cards/BodyText';
import { COMMUNITY_DENSE_REACH } from '../cards/measures';
import { CommunityReplyStatusChip } from '../cards/RequestChips';
import { CommunityUnderReviewNotice, isHeldForReview } from '../cards/UnderReviewNotice';
import type { CommunityPost, CommunityReply } from '../model/records/posts';
import { attachedTitlesOnlyLine, stripAttachedTitleMentions } from '../model/rules/attachedTitles';
import { communityReplyStatusLine } from '../model/rules/requestEvents';
import { communityStaffResolutionDefaultNoteKey } from '../model/rules/staffRequests';
import { CommunityReplyAction } from '../screen/buttons';
import { THREAD_REPLY_PAD_Y } from '../screen/skeletons';
import {
  AnswerTitleStack,
  answerTitles,
  menuFacts,
  shownTexts,
  ThreadHeart,
  type AnswerTitles,
} from './threadParts';
import type { ThreadTools } from './threadTools';

const HIGHLIGHT_MS = 2000;

export type ReplyRowProps = {
  tools: ThreadTools;
  post: CommunityPost;
  reply: CommunityReply;
  /** Somebody came for this reply. */
  isHighlighted: boolean;
  /**
   * Called when the time is up. It is not called if the row goes away or loses its highlight
   * before that, since the timer is then cleared.
   */
  onHighlightEnd: () => void;
};

export function ReplyRow({ tools, post, reply, isHighlighted, onHighlightEnd }: ReplyRowProps) {
  const { colors } = useTheme();
  const { locale, viewer } = tools;
  const { status, removed = false, viewerIsAuthor = false, author } = reply;
  // Looked up in the post by the id of the reply; the opening post asks without an id.
  const titles = answerTitles(post, reply.id);
  // Either sign is enough, and a missing one counts as no. It also shapes the highlight: a staff
  // row keeps its side border and its padding and gets only the fill, while other rows also widen
  // through `marked`.
  const isOfStaff = author?.staff === true || status?.automated === true;

  // Counted from here: a row further down is drawn only once the list has come to it.
  const row = useRef<View>(null);
  // Reaches the latest callback without being a dependency of the effect. As a dependency, a new
  // function from the parent would start the two seconds again and pull the focus back to this
  // row.
  const endHighlight = useEffectEvent(onHighlightEnd);
  // Runs after the view is mounted, so `row.current` is set when the focus moves. The cleanup
  // stops the timer when the highlight moves on or the row is unmounted.
  useEffect(() => {
    if (!isHighlighted) return;
    focusForScreenReader(row.current);
    const timer = setTimeout(() => endHighlight(), HIGHLIGHT_MS);
    return () => clearTimeout(timer);
  }, [isHighlighted]);

  return (
    <View
      ref={row}
      accessibilityState={{ selected: isHighlighted }}
      style={[
        styles.reply,
        isOfStaff && [styles.staff, { borderStartColor: withAlpha(colors.accent, 0.6) }],
        isHighlighted && [!isOfStaff && styles.marked, { backgroundColor: selectedFill(colors) }],
      ]}
      testID={`community-reply-${reply.id}`}
    >
      <Byline tools={tools} post={post} reply={reply} />
      {isHeldForReview(reply) && <CommunityUnderReviewNotice locale={locale} />}
      {status && (
        <CommunityReplyStatusChip locale={locale} status={status} onOpenThread={tools.onOpenThread} />
      )}
      <ReplyWords tools={tools} reply={reply} titles={titles} />
      <AnswerTitleStack tools={tools} titles={titles} resetKey={reply.id} />
      {!viewer.isAnnouncement && (
        <View style={styles.footer}>
          <ThreadHeart tools={tools} kind="reply" item={reply} />
          {viewer.mayReply && !removed && (
            <CommunityReplyAction
              locale={locale}
              onPress={() => tools.startReply(viewerIsAuthor ? null : author?.handle)}
            />
          )}
        </View>
      )}
    </View>
  );
}

function Byline({ tools, post, reply }: Pick<ReplyRowProps, 'tools' | 'post' | 'reply'>) {
  const { colors } = useTheme();
  // Two authors without a handle would compare as equal, hence the first test. Only when the
  // replier is also the author of the post does blocking them from this menu call
  // `onAuthorBlocked`.
  const isOfPoster = Boolean(reply.author?.handle) && reply.author?.handle === post.author?.handle;
  const { locale, now } = tools;
  const time = communityTime(reply.createdAt, locale, now);
  // An automated reply is signed by the team, whatever author it carries, and it has no menu.
  if (reply.status?.automated) {
    return (
      <Text style={[Type.smallSemibold, { color: colors.text }]}>
        {t(locale, 'community.author.team')}
        <Text style={[Type.caption, { color: colors.textMuted }]}>
          {`  ·  ${t(locale, 'community.author.staff')}  ·  ${time}`}
        </Text>
      </Text>
    );
  }
  return (
    <CommunityAuthorLine
      locale={locale}
      author={reply.author}
      timeLabel={time}
      timeTitle={communityTimeTitle(reply.createdAt, locale)}
      edited={reply.edited}
      isMine={reply.viewerIsAuthor}
      end={tools.menuForReply({
        reply,
        postId: post.id,
        ...menuFacts(tools, reply),
        onBlocked: isOfPoster ? tools.onAuthorBlocked : undefined,
      })}
    />
  );
}

/** What a reply says. Its titles stand below it as cards, so that their mentions need not be read, too. */
function ReplyWords({
  tools,
  reply,
  titles,
}: Pick<ReplyRowProps, 'tools' | 'reply'> & { titles: AnswerTitles }) {
  const { colors } = useTheme();
  const { locale } = tools;
  const { status, removed = false } = reply;
  const { body, references, badge } = shownTexts(tools, reply);
  const note = [styles.note, { color: colors.text }];

  // A status can come without words of its own. If the body is missing or only spaces, the
  // standard note for its state takes the place of the text, and without such a state nothing is
  // drawn. A removed reply passes by, so that `CommunityBodyText` can deal with the removal.
  if (status && !removed && !reply.body?.trim()) {
    const { defaultNoteState: state } = communityReplyStatusLine(status);
    return state && <Text style={note}>{t(locale, communityStaffResolutionDefaultNoteKey(state))}</Text>;
  }
  // Both groups count, as the cards below are given the same `titles`.
  const attached = [...titles.added, ...titles.available];
  // With no cards or no text there is nothing to take out, and both pass through as they are. Body
  // and references stay a pair, because they are spread together into the body text below.
  const left =
    attached.length > 0 && body
      ? stripAttachedTitleMentions(
          body,
          references,
          attached.map(({ publicId }) => publicId),
        )
      : { body, references };
  // Asked about the text that is left after the mentions are gone. Where it gives a line, that
  // line is drawn in place of the body; the badge follows in both cases.
  const onlyTitles = attachedTitlesOnlyLine(left.body, removed, attached);
  return (
    <>
      {onlyTitles ? (
        <Text style={note}>{t(locale, onlyTitles.key, onlyTitles.params)}</Text>
      ) : (
        <CommunityBodyText
          {...left}
          locale={locale}
          removed={removed}
          removedReasonClass={reply.removedReasonClass}
          removedByAuthor={reply.removedByAuthor}
        />
      )}
      {badge}
    </>
  );
}

/**
 * The bottom padding is the larger of two measures, so it does not fall below
 * `COMMUNITY_DENSE_REACH`. In `marked` the negative margin and the padding are equal, so the fill
 * grows while the words stay where they are. `staff` uses start sides, which follow the reading
 * direction.
 */
const styles = StyleSheet.create({
  reply: {
    gap: Spacing.one,
    paddingTop: THREAD_REPLY_PAD_Y,
    paddingBottom: Math.max(THREAD_REPLY_PAD_Y, COMMUNITY_DENSE_REACH),
  },
  // The mark goes a little beyond the words.
  marked: { marginHorizontal: -Spacing.two, paddingHorizontal: Spacing.two },
  staff: { paddingStart: Spacing.two, borderStartWidth: 2 },
  note: { ...Type.small, lineHeight: 20 },
  footer: { flexDirection: 'row', alignItems: 'center', columnGap: Spacing.three, marginTop: Spacing.one },
});
