import { useEffect, useEffectEvent, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { CommunityAnnouncementCard } from '../../../community/cards/AnnouncementCard';
import { CommunityPostCard } from '../../../community/cards/PostCard';
import { DISCUSSION_ADD_POST_PILL_PX } from '../../../community/emptyRowMeasures';
import { CommunityPostMenuHost, type MenuForPost } from '../../../community/menu/CommunityPostMenuHost';
import { hasMoreCommunityPages } from '../../../community/model/client/paging';
import { toBareCommunityDiscussionRef } from '../../../community/model/client/reads';
import type { CommunityFeedPage, CommunityPost } from '../../../community/model/records/posts';
import {
  COMMUNITY_SIGN_IN_REASON_KEYS,
  isCommunityHandleGate,
  isCommunityViewerSignedIn,
} from '../../../community/model/rules/composing';
import { communityIsAnnouncement, rankCommunitySectionPosts } from '../../../community/model/rules/display';
import { reconcilePost } from '../../../community/postChanges';
import { communityRetryAfterText } from '../../../community/retryAfter';
import { CommunityAgeGateCard, useCommunityGuestAgeGate } from '../../../community/screen/AgeGate';
import { CommunityTextButton } from '../../../community/screen/buttons';
import { CommunityEmpty } from '../../../community/screen/EmptyState';
import { useCommunitySignIn } from '../../../community/screen/signIn';
import { localePath, ROUTES } from '../../../core/routes/routePaths';
import { useAuth } from '../../../core/session/authContext';
import { AsyncBoundary } from '../../../design/AsyncBoundary';
import { CHROME_TEXT } from '../../../design/chromeText';
import { EditIcon } from '../../../design/icons';
import { Pressable } from '../../../design/Pressable';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../../design/theme/tokens';
import { useCommunityNow } from '../../../i18n/communityClock';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { appRouter } from '../../../navigation/routerBinding';
import { goForward } from '../../../navigation/verbs';
import { RECORD_RHYTHM } from '../rhythm';
import { SECTION_TITLE_PX, SectionHeading } from '../sections/SectionHeading';
import { EmptyDiscussionGhost } from './EmptyDiscussionGhost';
import { useDiscussion, type DiscussionRead, type DiscussionSurface } from './useDiscussion';

const PREVIEW_LIMIT = 3;

/** A title or an episode that somebody wants to write about. */
export type DiscussionPostTarget = {
  scope: 'TITLES' | 'EPISODES';
  targetId: string;
  title: string;
  year: number | null;
};

export type CommunityDiscussionSectionProps = {
  locale: LocaleCode;
  contentRef: string;
  surface: DiscussionSurface;
  guestAgeGate?: boolean;
  /** As the page knows it; without it, the signed-in member's. */
  viewerHandle?: string | null;
  /** Whether it is certain by now who looks. */
  viewerKnown?: boolean;
  onOpenThread?: (postId: string) => void;
  onOpenCommunity?: () => void;
  onOpenRecord?: (publicId: string) => void;
  /** Told of each page that is shown, and of none where the read has failed. */
  onSurface?: (page: CommunityFeedPage | null) => void;
  subject?: { title: string; year: number | null };
  onAddPost?: (target: DiscussionPostTarget) => void;
};

/** What the community says about a title. */
export function CommunityDiscussionSection(props: CommunityDiscussionSectionProps) {
  const { locale, surface, contentRef, guestAgeGate = false } = props;
  const gate = useCommunityGuestAgeGate(guestAgeGate);
  const ref = toBareCommunityDiscussionRef(contentRef);
  // Outlives the question for a member's age while they are signed out, and so does a press that waits for them.
  const discussion = useDiscussion(surface, gate.state === 'open' ? ref : null, locale);
  if (gate.state === 'pending') return null;
  return (
    <View style={styles.section} testID="record-discussion">
      {gate.state === 'ask' ? (
        <View style={styles.gutter}>
          <CommunityAgeGateCard
            locale={locale}
            heading={headingOf(locale, surface)}
            onConfirm={gate.confirm}
          />
        </View>
      ) : (
        <Discussion {...props} contentRef={ref} discussion={discussion} />
      )}
    </View>
  );
}

/** The number of posts, where the backend names one that can be shown. */
export function discussionTotal(value: unknown): number | null {
  return typeof value === 'number' && Number.isFinite(value) && value > 0 ? value : null;
}

export function discussionSeeAllLabel(locale: LocaleCode, title: string, count: number | null): string {
  return count === null
    ? t(locale, 'community.discussion.seeAll', { title })
    : t(locale, 'community.discussion.seeAllCount', { title, count });
}

function headingOf(locale: LocaleCode, surface: DiscussionSurface): string {
  return t(locale, surface === 'title' ? 'community.title.heading' : 'community.episode.heading');
}

function Discussion({
  locale,
  contentRef: ref,
  surface,
  discussion: { page, isSettled, failure, rateLimit, reload },
  viewerHandle,
  viewerKnown,
  onOpenThread,
  onOpenCommunity,
  onOpenRecord,
  onSurface,
  subject,
  onAddPost,
}: CommunityDiscussionSectionProps & { discussion: DiscussionRead }) {
  const { colors } = useTheme();
  const signIn = useCommunitySignIn(locale);
  const viewer = useViewer(page, viewerHandle, viewerKnown);
  const now = useCommunityNow();

  const tellHost = useEffectEvent(() => onSurface?.(page));
  useEffect(() => {
    if (isSettled) tellHost();
  }, [isSettled, page]);

  const posts = rankCommunitySectionPosts(page?.items ?? []);
  const total = discussionTotal(page?.totalCount);
  const hasMore = hasMoreCommunityPages(page?.nextCursor) || posts.length > PREVIEW_LIMIT;
  const target = subject && { scope: SCOPES[surface], targetId: ref, ...subject };
  const addPost = target && onAddPost && (() => onAddPost(target));

  const card = (post: CommunityPost, menuForPost: MenuForPost) =>
    communityIsAnnouncement(post) ? (
      <CommunityAnnouncementCard key={post.id} locale={locale} post={post} onOpen={onOpenThread} now={now} />
    ) : (
      <CommunityPostCard
        key={post.id}
        locale={locale}
        post={post}
        onOpen={onOpenThread}
        canReact={viewer.canReact}
        onRequireSignIn={viewer.isGuest ? signIn.requireSignIn : undefined}
        onRequireHandle={signIn.requireHandle}
        viewerKnown={viewer.isKnown}
        isOwn={post.viewerIsAuthor}
        onOpenRecord={onOpenRecord}
        now={now}
        onReconcile={() => void reconcilePost(post.id, 'CommunityDiscussion')}
        actions={menuForPost({
          post,
          isMine: post.viewerIsAuthor === true,
          viewerKnown: viewer.isKnown,
          reload,
          belowFloor: page?.composer?.belowFloor === true,
        })}
      />
    );
  const pill = addPost && (
    <AddPostPill
      locale={locale}
      onPress={() => {
        if (viewer.isGuest) signIn.requireSignIn(addPost, t(locale, COMMUNITY_SIGN_IN_REASON_KEYS.post));
        else addPost();
      }}
    />
  );

  return (
    <>
      <View style={styles.gutter}>
        <SectionHeading fontSize={SECTION_TITLE_PX}>{headingOf(locale, surface)}</SectionHeading>
        {total !== null && (
          <Text style={[Type.small, { color: colors.textMuted }]}>
            {t(locale, 'community.discussion.count', { count: total })}
          </Text>
        )}
        {rateLimit.isRateLimited && (
          <Text aria-live="polite" style={[Type.small, { color: colors.textMuted }]}>
            {communityRetryAfterText(locale, rateLimit.retryAfter)}
          </Text>
        )}
        {page && failure !== null && (
          <View testID="record-discussion-stale">
            <Text style={[Type.small, { color: colors.textSecondary }]}>{failure}</Text>
            <CommunityTextButton label={t(locale, 'common.retry')} onPress={reload} />
          </View>
        )}
      </View>
      <AsyncBoundary
        locale={locale}
        phase={page ? 'ready' : failure === null ? 'loading' : 'error'}
        errorMessage={failure}
        onRetry={reload}
        loading={
          <View style={styles.gutter}>
            <EmptyDiscussionGhost withPill={Boolean(pill)} />
          </View>
        }
      >
        {posts.length > 0 ? (
          <>
            <CommunityPostMenuHost locale={locale} viewerSignedIn={viewer.isSignedIn}>
              {(menuForPost) => posts.slice(0, PREVIEW_LIMIT).map((post) => card(post, menuForPost))}
            </CommunityPostMenuHost>
            <Foot
              locale={locale}
              total={total}
              hasMore={hasMore}
              subject={subject}
              onOpenCommunity={onOpenCommunity}
            >
              {pill}
            </Foot>
          </>
        ) : (
          <View style={styles.gutter}>
            <CommunityEmpty
              variant="compact"
              locale={locale}
              surface={surface}
              messageKey={page?.emptyState?.messageKey}
              titleKey="community.discussion.emptyTitle"
            />
            {pill}
          </View>
        )}
      </AsyncBoundary>
      {signIn.sheet}
    </>
  );
}

const SCOPES = { title: 'TITLES', episode: 'EPISODES' } as const;

/** Who looks, and what they may do. The backend's page knows best. */
function useViewer(
  page: CommunityFeedPage | null,
  givenHandle: string | null | undefined,
  givenKnown?: boolean,
) {
  const { status, user } = useAuth();
  const isKnown = givenKnown ?? status !== 'loading';
  const isSignedIn = page?.composer
    ? isCommunityViewerSignedIn(page.composer, givenHandle ?? user?.username)
    : givenHandle === undefined
      ? status === 'authenticated'
      : givenHandle !== null;
  const mayPost = page?.composer?.canPost ?? !page?.composer;
  return {
    isKnown,
    isSignedIn,
    isGuest: !isSignedIn && isKnown,
    canReact: isSignedIn && (mayPost || isCommunityHandleGate(page?.composer)),
  };
}

function Foot({
  locale,
  total,
  hasMore,
  subject,
  onOpenCommunity,
  children: pill,
}: {
  locale: LocaleCode;
  total: number | null;
  hasMore: boolean;
  subject: CommunityDiscussionSectionProps['subject'];
  onOpenCommunity?: () => void;
  children?: ReactNode;
}) {
  const isWanted = hasMore || (total ?? 0) > PREVIEW_LIMIT;
  const search =
    isWanted && subject && onOpenCommunity
      ? `${localePath(locale, ROUTES.COMMUNITY_SEARCH)}?q=${encodeURIComponent(subject.title)}`
      : null;
  if (!search && !(hasMore && onOpenCommunity) && !pill) return null;
  return (
    <View style={[styles.gutter, styles.foot]}>
      {search && subject && (
        <CommunityTextButton
          label={discussionSeeAllLabel(locale, subject.title, total)}
          onPress={() => goForward(appRouter, search)}
          testID="record-discussion-see-all"
        />
      )}
      {!search && hasMore && onOpenCommunity && (
        <CommunityTextButton label={t(locale, 'community.discussion.open')} onPress={onOpenCommunity} />
      )}
      {pill}
    </View>
  );
}

function AddPostPill({ locale, onPress }: { locale: LocaleCode; onPress: () => void }) {
  const { colors } = useTheme();
  const label = t(locale, 'community.discussion.addPost');
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={PILL_SLOP}
      onPress={onPress}
      style={[styles.pill, { borderColor: colors.border }]}
      testID="record-discussion-add"
    >
      <EditIcon size={14} color={colors.text} />
      <Text {...CHROME_TEXT} style={[styles.pillLabel, { color: colors.text }]}>
        {label}
      </Text>
    </Pressable>
  );
}

export const ADD_POST_PILL_MIN_HEIGHT = 35;
export const ADD_POST_PILL_SLOP = Math.ceil((MIN_TOUCH_TARGET - ADD_POST_PILL_MIN_HEIGHT) / 2);
const PILL_SLOP = { top: ADD_POST_PILL_SLOP, bottom: ADD_POST_PILL_SLOP } as const;

const styles = StyleSheet.create({
  section: { marginTop: RECORD_RHYTHM.section },
  gutter: { paddingHorizontal: RECORD_RHYTHM.gutter },
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: Spacing.three,
    marginTop: Spacing.two,
  },
  pill: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: DISCUSSION_ADD_POST_PILL_PX,
    paddingHorizontal: Spacing.three,
    borderWidth: 1,
    borderRadius: Radius.full,
  },
  pillLabel: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
});
