import { apiGet, type ApiRequestOptions } from '../../../core/api/apiClient';
import { withQuery } from '../../../core/api/query';
import { toBareCatalogRef } from '../../../core/catalogRefs';
import type {
  CommunityActivityPage,
  CommunityMentionPicker,
  CommunityRules,
  CommunitySearchPage,
} from '../records/findings';
import type {
  CommunityIdentity,
  CommunityOwnRequestsPage,
  CommunityRepliesToMePage,
} from '../records/members';
import type { CommunityFeedPage, CommunityThreadPage } from '../records/posts';
import {
  activityPageFrom,
  identityFrom,
  mentionPickerFrom,
  ownRequestsFrom,
  repliesToMeFrom,
  rulesFrom,
  searchPageFrom,
} from './otherAnswers';
import {
  COMMUNITY_ACTIVITY_PATH,
  COMMUNITY_ACTIVITY_REPLIES_PATH,
  COMMUNITY_FEED_PATH,
  COMMUNITY_ME_PATH,
  COMMUNITY_MENTIONS_PATH,
  COMMUNITY_POSTS_PATH,
  COMMUNITY_REQUESTS_PATH,
  COMMUNITY_RULES_PATH,
  COMMUNITY_SEARCH_PATH,
  communityEpisodeDiscussionPath,
  communityPostPath,
  communityTitleDiscussionPath,
} from './paths';
import { feedPageFrom, threadFrom } from './postAnswers';

type Maybe<T> = T | null | undefined;
type CursorQuery = { cursor?: Maybe<string>; size?: number };

export type CommunityFeedQuery = CursorQuery & {
  filter?: string;
  sort?: string;
  requestStatus?: string;
  olderThanDays?: Maybe<number>;
  linkedTitleOnly?: boolean;
};

export async function fetchCommunityFeed(
  query?: CommunityFeedQuery,
  options?: ApiRequestOptions,
): Promise<CommunityFeedPage> {
  return postsPage(feedPath(COMMUNITY_FEED_PATH, query), options);
}

export async function fetchTitleDiscussion(
  ref: string,
  query?: CommunityFeedQuery,
  options?: ApiRequestOptions,
): Promise<CommunityFeedPage> {
  return postsPage(feedPath(communityTitleDiscussionPath(ref), query), options);
}

export async function fetchEpisodeDiscussion(
  ref: string,
  query?: CommunityFeedQuery,
  options?: ApiRequestOptions,
): Promise<CommunityFeedPage> {
  return postsPage(feedPath(communityEpisodeDiscussionPath(ref), query), options);
}

export async function fetchOwnCommunityPosts(
  { sort, cursor, size }: CursorQuery & { sort?: string } = {},
  options?: ApiRequestOptions,
): Promise<CommunityFeedPage> {
  const query = { author: 'me', sort: sort || null, cursor: cursor || null, size };
  return postsPage(withQuery(COMMUNITY_POSTS_PATH, query), options);
}

/** A post with its first replies, or with those of a later page. */
export async function fetchCommunityThread(
  postId: string,
  options?: ApiRequestOptions,
  page?: { repliesCursor: string; repliesSize?: number },
): Promise<CommunityThreadPage> {
  const query = page ? { repliesCursor: page.repliesCursor, repliesSize: page.repliesSize } : {};
  return threadFrom(await apiGet(withQuery(communityPostPath(postId), query), options));
}

export async function fetchOwnCommunityRequests(
  { page, size }: { page?: number; size?: number } = {},
  options?: ApiRequestOptions,
): Promise<CommunityOwnRequestsPage> {
  return ownRequestsFrom(await apiGet(withQuery(COMMUNITY_REQUESTS_PATH, { page, size }), options));
}

export async function fetchCommunityActivity(
  { variant, cursor, size }: CursorQuery & { variant?: string } = {},
  options?: ApiRequestOptions,
): Promise<CommunityActivityPage> {
  const path = withQuery(COMMUNITY_ACTIVITY_PATH, {
    variant: variant || null,
    cursor: cursor || null,
    size,
  });
  return activityPageFrom(await apiGet(path, { ...options, expectBody: true }));
}

export async function fetchCommunityRepliesToMe(
  { cursor, size }: CursorQuery = {},
  options?: ApiRequestOptions,
): Promise<CommunityRepliesToMePage> {
  const path = withQuery(COMMUNITY_ACTIVITY_REPLIES_PATH, { cursor: cursor || null, size });
  return repliesToMeFrom(await apiGet(path, options));
}

export async function searchCommunity(
  query: { q: string; type?: Maybe<string>; contentItemId?: Maybe<string>; offset?: number; size?: number },
  options?: ApiRequestOptions,
): Promise<CommunitySearchPage> {
  const { q, type, contentItemId, offset, size } = query;
  const path = withQuery(COMMUNITY_SEARCH_PATH, {
    q,
    type: type || null,
    contentItemId: contentItemId || null,
    offset,
    size,
  });
  return searchPageFrom(await apiGet(path, options));
}

export async function fetchCommunityMentions(
  q: string,
  limit: number,
  options?: ApiRequestOptions,
): Promise<CommunityMentionPicker> {
  return mentionPickerFrom(await apiGet(withQuery(COMMUNITY_MENTIONS_PATH, { q, limit }), options));
}

export async function fetchCommunityRules(options?: ApiRequestOptions): Promise<CommunityRules> {
  return rulesFrom(await apiGet(COMMUNITY_RULES_PATH, options));
}

export async function fetchCommunityIdentity(options?: ApiRequestOptions): Promise<CommunityIdentity> {
  return identityFrom(await apiGet(COMMUNITY_ME_PATH, options));
}

/** The reference that a title's discussion goes by: without its slug, or as given where it has no known form. */
export function toBareCommunityDiscussionRef(ref: string): string {
  const trimmed = ref.trim();
  return toBareCatalogRef(trimmed) ?? trimmed;
}

async function postsPage(path: string, options?: ApiRequestOptions): Promise<CommunityFeedPage> {
  return feedPageFrom(await apiGet(path, { ...options, expectBody: true }));
}

function feedPath(path: string, query: CommunityFeedQuery = {}): string {
  return withQuery(path, {
    filter: query.filter || null,
    sort: query.sort || null,
    requestStatus: query.requestStatus || null,
    olderThanDays: query.olderThanDays,
    linkedTitleOnly: query.linkedTitleOnly === true ? 'true' : null,
    cursor: query.cursor || null,
    size: query.size,
  });
}
