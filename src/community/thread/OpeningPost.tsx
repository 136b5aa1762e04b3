/*
 * Draws the post at the head of a thread, from the author line down to the heart and the reply
 * action. It keeps no state: the texts come from `shownTexts`, the viewer's rights from
 * `tools.viewer`, and what the viewer does goes back through the callbacks in `tools`. The
 * headline stands outside the sensitive cover, while the body, its badge and the title cards lie
 * under it. The staff facts go by the session and the staff shell instead of `tools.viewer`.
 */
import { StyleSheet, Text, View } from 'react-native';

import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Spacing } from '../../design/theme/tokens';
import { useAuth } from '../../core/session/authContext';
import { communityTime } from '../../i18n/communityTime';
import { communityTimeTitle } from '../../i18n/timeLabels';
import { CommunityAuthorLine } from '../cards/AuthorLine';
import { CommunityBodyText } from '../cards/BodyText';
import { CommunityFlairDisc } from '../cards/FlairDisc';
import { CommunityMeToo } from '../cards/MeToo';
import { CommunityRequestStatusChip } from '../cards/RequestChips';
import { CommunitySensitiveCover } from '../cards/SensitiveCover';
import { CommunityUnderReviewNotice, isHeldForReview } from '../cards/UnderReviewNotice';
import { useCommunityStaffShell } from '../CommunityStaffShellProvider';
import type { CommunityPost } from '../model/records/posts';
import { communitySensitiveReason, communitySensitiveTreatment } from '../model/rules/sensitive';
import { isCommunityStaffRoles } from '../model/rules/staffMenu';
import { memberTextStyle } from '../model/rules/textDirection';
import { CommunityReplyAction } from '../screen/buttons';
import { THREAD_OP_HEADLINE } from '../screen/skeletons';
import { StaffRequestThreadFacts } from '../staff/RequestFacts';
import { AnswerTitleStack, answerTitles, menuFacts, shownTexts, ThreadHeart } from './threadParts';
import type { ThreadTools } from './threadTools';

/** The post that a thread is about, in full. */
export function OpeningPost({ tools, post }: { tools: ThreadTools; post: CommunityPost }) {
  const { colors } = useTheme();
  // The replies take their time labels from the same `now`. An announcement has no footer at all.
  // Elsewhere a viewer who lacks only a handle still counts as able to join, which is why
  // `onRequireHandle` is passed along; the way to sign in is passed for guests alone.
  const { locale, now, viewer } = tools;
  // A missing flag counts as false. `removed` also holds back the lock mark, so a post that is
  // both locked and removed is not shown as locked. The id serves as `resetKey` for the cover and
  // for the title cards.
  const { id, flair, author, removed = false, viewerIsAuthor = false } = post;
  // Take the texts from here and not from `post`: the body goes with these references, and the
  // writing direction is worked out from this same headline. An empty headline leaves out the
  // whole header element.
  const { headline, body, references, badge } = shownTexts(tools, post);
  // Enough for the status chip, which is drawn for removed requests, too. `StaffFacts` asks for
  // more than the flair.
  const isRequest = flair === 'REQUEST';

  return (
    <View style={[styles.post, { borderBottomColor: colors.divider }]} testID="community-thread-post">
      <CommunityAuthorLine
        locale={locale}
        author={author}
        timeLabel={communityTime(post.createdAt, locale, now)}
        timeTitle={communityTimeTitle(post.createdAt, locale)}
        edited={post.edited}
        pinned={post.pinned}
        official={post.official}
        locked={post.locked && !removed}
        isMine={viewerIsAuthor}
        end={
          <View style={styles.end}>
            <CommunityFlairDisc locale={locale} flair={flair} />
            {tools.menuForPost({
              post,
              ...menuFacts(tools, post),
              onBlocked: tools.onAuthorBlocked,
            })}
          </View>
        }
      />
      {isHeldForReview(post) && <CommunityUnderReviewNotice locale={locale} />}
      {isRequest && (
        <CommunityRequestStatusChip
          locale={locale}
          requestState={post.requestState}
          removed={removed}
          moderated={Boolean(post.removedReasonClass)}
          addedTitleCount={post.addedTitles?.length}
        />
      )}
      <StaffFacts tools={tools} post={post} />
      {headline ? (
        <Text
          accessibilityRole="header"
          style={[styles.headline, { color: colors.text }, memberTextStyle(headline, locale)]}
        >
          {headline}
        </Text>
      ) : null}
      <CommunitySensitiveCover
        locale={locale}
        treatment={communitySensitiveTreatment(post, viewerIsAuthor)}
        reason={communitySensitiveReason(post)}
        resetKey={id}
      >
        <View style={styles.words}>
          <CommunityBodyText
            locale={locale}
            body={body}
            removed={removed}
            removedReasonClass={post.removedReasonClass}
            removedByAuthor={post.removedByAuthor}
            references={references}
          />
          {badge}
          <AnswerTitleStack tools={tools} titles={answerTitles(post)} resetKey={id} />
        </View>
      </CommunitySensitiveCover>
      {!viewer.isAnnouncement && (
        <View style={styles.footer}>
          <ThreadHeart tools={tools} kind="post" item={post} />
          <CommunityMeToo
            locale={locale}
            post={post}
            isMine={viewerIsAuthor}
            canJoin={viewer.canPost || viewer.needsHandle}
            viewerKnown={viewer.isKnown}
            onRequireSignIn={viewer.isGuest ? tools.requireSignIn : undefined}
            onRequireHandle={tools.requireHandle}
            onChanged={tools.check}
            hostRateLimited={tools.isRateLimited}
          />
          {viewer.mayReply && <CommunityReplyAction locale={locale} onPress={() => tools.startReply()} />}
        </View>
      )}
    </View>
  );
}

/**
 * What staff see of an open request. `StaffRequestThreadFacts` is not even mounted for others, so
 * nothing in it runs for them.
 */
function StaffFacts({ tools, post }: { tools: ThreadTools; post: CommunityPost }) {
  // Both hooks stand before the early return, because React needs them called in the same order on
  // every render.
  const { user } = useAuth();
  const { requestsEnabled } = useCommunityStaffShell();
  // A removed request is not open here, even if its state still says `OPEN`.
  const isOpen = post.flair === 'REQUEST' && post.requestState === 'OPEN' && !post.removed;
  // Three conditions have to hold together: an open request, the feature switched on in the staff
  // shell, and a staff role of the user. The roles are undefined while there is no user.
  if (!isOpen || !requestsEnabled || !isCommunityStaffRoles(user?.roles)) return null;
  return (
    <StaffRequestThreadFacts
      locale={tools.locale}
      postId={post.id}
      onResolved={tools.onResolved}
      onOpenThread={tools.onOpenThread}
    />
  );
}

/**
 * Colours are set in the component, since these styles are made once and do not follow the theme.
 * `fontFamily` comes after the spread so that it wins over one in `THREAD_OP_HEADLINE`, which
 * comes from the skeletons' own module.
 */
const styles = StyleSheet.create({
  post: {
    gap: Spacing.two,
    paddingTop: Spacing.three,
    paddingBottom: Spacing.two,
    borderBottomWidth: HAIRLINE,
  },
  end: { flexDirection: 'row', alignItems: 'center' },
  headline: { ...THREAD_OP_HEADLINE, fontFamily: FontFamily.bold },
  words: { gap: Spacing.two },
  footer: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: Spacing.three },
});
