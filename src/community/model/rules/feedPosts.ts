import type { CommunityPost } from '../records/posts';
import { COMMUNITY_SURFACES, type CommunitySurface } from '../records/vocabulary';
import type { CommunityFeedFilters } from './feedFilters';

export function communityPostMatchesFeedFilter(
  post: Pick<CommunityPost, 'flair' | 'official'>,
  show: string,
): boolean {
  switch (show) {
    case 'POSTS':
      return post.flair === 'DISCUSSION';
    case 'REQUESTS':
      return post.flair === 'REQUEST';
    case 'OFFICIAL':
      return post.official === true;
    default:
      return true;
  }
}

export function communityFeedSortsNewestFirst({
  sort,
  show,
}: Pick<CommunityFeedFilters, 'sort' | 'show'>): boolean {
  return sort === 'RECENT' || (sort === 'WANTED' && show !== 'REQUESTS');
}

/** Whether a post that was just written belongs at the top of this feed. */
export function communityFeedListsNewPostFirst(
  post: Pick<CommunityPost, 'flair' | 'official'>,
  filters: CommunityFeedFilters,
): boolean {
  const { show, status, olderThanDays, linkedTitleOnly } = filters;
  return (
    communityPostMatchesFeedFilter(post, show) &&
    communityFeedSortsNewestFirst(filters) &&
    olderThanDays === null &&
    !linkedTitleOnly &&
    (show !== 'REQUESTS' || status === 'ANY' || status === 'OPEN')
  );
}

/** The member's new posts stand on top until the backend lists them, each where it belongs. */
export function withPinnedCommunityItems<T>(
  pins: readonly T[],
  items: readonly T[],
  keyOf: (item: T) => string,
): T[] {
  return [...unarrivedCommunityPins(pins, items, keyOf), ...items];
}

export function unarrivedCommunityPins<T>(
  pins: readonly T[],
  items: readonly T[],
  keyOf: (item: T) => string,
): T[] {
  const arrived = new Set(pins.length ? items.map(keyOf) : []);
  return pins.filter((pin) => !arrived.has(keyOf(pin)));
}

export const COMMUNITY_DEFERRED_OWN_POSTS_KEY = 'community.feed.deferredOwnPosts';

/** Whether some of the viewer's own posts stand on the next page. */
export function shouldShowDeferredOwnPostsNote(count: unknown): count is number {
  return typeof count === 'number' && Number.isFinite(count) && count > 0;
}

export const COMMUNITY_SURFACE_EMPTY_KEYS = COMMUNITY_SURFACES.map(communitySurfaceEmptyKey);

export function communitySurfaceEmptyKey(surface: CommunitySurface): string {
  return `community.surfaceEmpty.${surface}`;
}

/** What an empty list says: the backend's proposal where the app knows it. */
export function resolveCommunityEmptyKey(
  messageKey: string | null | undefined,
  surface: CommunitySurface,
): string {
  return (
    COMMUNITY_SURFACE_EMPTY_KEYS.find((known) => known === messageKey) ?? communitySurfaceEmptyKey(surface)
  );
}
