import { formatCompactCount, formatCount } from '../../../i18n/numbers';
import type { LocaleCode } from '../../../i18n/locales';
import { oneOf } from '../../../core/narrow';
import { communityRemovalReasonLabelKey, type CommunityLine } from '../records/labels';
import { COMMUNITY_COMPACT_COUNT_FROM } from '../records/limits';
import type { CommunityPost } from '../records/posts';
import { COMMUNITY_REMOVAL_REASON_CLASSES } from '../records/vocabulary';

export const COMMUNITY_REPLY_COUNT_KEY = 'community.post.replyCount';
export const COMMUNITY_ANNOUNCEMENT_MENU_ITEMS = ['copyLink', 'report'] as const;

export function communityCount(value: unknown, locale: LocaleCode): string {
  if (typeof value !== 'number' || !Number.isFinite(value)) return '0';
  const count = Math.max(0, Math.floor(value));
  return count < COMMUNITY_COMPACT_COUNT_FROM
    ? formatCount(locale, count)
    : formatCompactCount(locale, count);
}

export type CommunityHeartArm = 'tombstone' | 'own' | 'locked' | 'live';
type HeartFacts = { ownPost: boolean; locked: boolean; viewerReacted: boolean; removed: boolean };

/** What a heart can do. Whoever once liked their own post can still take that back. */
export function communityHeartArm({
  ownPost,
  locked,
  viewerReacted,
  removed,
}: HeartFacts): CommunityHeartArm {
  if (removed) return 'tombstone';
  if (locked) return 'locked';
  return ownPost && !viewerReacted ? 'own' : 'live';
}

export function communityHeartIsOwnCount(facts: HeartFacts): boolean {
  return communityHeartArm(facts) === 'own';
}

export function communityTombstoneShowsCount(count: unknown): boolean {
  return typeof count === 'number' && Number.isFinite(count) && count > 0;
}

/** A listed post with what a press on it changed. */
export function mergeCommunityReactionState(post: CommunityPost, fresh: CommunityPost): CommunityPost {
  const { reactionCount, viewerReacted, viewerJoined, joinCount } = fresh;
  return { ...post, reactionCount, viewerReacted, viewerJoined, joinCount };
}

/** What stands in place of a removed text. */
export function communityRemovedLine(
  reasonClass: string | null | undefined,
  byAuthor = false,
): { key: string; reasonKey: string | null } {
  if (byAuthor) return { key: 'community.removed.byAuthor', reasonKey: null };
  const known = oneOf<string>(COMMUNITY_REMOVAL_REASON_CLASSES, reasonClass);
  return known
    ? { key: 'community.removed.withReason', reasonKey: communityRemovalReasonLabelKey(known) }
    : { key: 'community.removed.body', reasonKey: null };
}

export function communityIsAnnouncement(post: Pick<CommunityPost, 'flair'>): boolean {
  return post.flair === 'ANNOUNCEMENT';
}

/** The posts about a title: first what staff have to say, then what most people liked. */
export function rankCommunitySectionPosts<Post extends CommunityPost>(posts: readonly Post[]): Post[] {
  const isOfStaff = (post: Post) => Boolean(post.pinned || post.official || post.author?.staff);
  return posts
    .filter(({ removed }) => !removed)
    .sort(
      (one, other) =>
        Number(isOfStaff(other)) - Number(isOfStaff(one)) ||
        (other.reactionCount ?? 0) - (one.reactionCount ?? 0),
    );
}

const MINUTES_FROM_S = 120;

/** When a limited person may go on; the longer the wait, the coarser the words. */
export function communityRetryAfterCopy(retryAfter: number | null | undefined): CommunityLine {
  const seconds = Number.isFinite(retryAfter) ? Math.ceil(retryAfter ?? 0) : 0;
  if (seconds <= 0) return { key: 'community.rateLimitedSoon', params: {} };
  return seconds < MINUTES_FROM_S
    ? { key: 'community.rateLimited', params: { seconds } }
    : { key: 'community.rateLimitedMinutes', params: { minutes: Math.ceil(seconds / 60) } };
}

/** A text around the place that something else than words will fill. */
export function splitAroundPlaceholder(text: string, name: string): { before: string; after: string } | null {
  const [before = '', ...rest] = text.split(`{${name}}`);
  return rest.length ? { before, after: rest.join(`{${name}}`) } : null;
}
