export const COMMUNITY_FEED_PATH = '/community/feed';
export const COMMUNITY_ACTIVITY_PATH = '/community/activity';
export const COMMUNITY_ACTIVITY_REPLIES_PATH = '/community/activity/replies';
export const COMMUNITY_SEARCH_PATH = '/community/search';
export const COMMUNITY_RULES_PATH = '/community/rules';
export const COMMUNITY_ME_PATH = '/community/me';
export const COMMUNITY_ME_BIO_PATH = '/community/me/bio';
export const COMMUNITY_POSTS_PATH = '/community/posts';
export const COMMUNITY_REQUESTS_PATH = '/community/requests';
export const COMMUNITY_REPORTS_PATH = '/community/reports';
export const COMMUNITY_MENTIONS_PATH = '/community/mentions';

export function communityPostPath(postId: string): string {
  return `${COMMUNITY_POSTS_PATH}/${encodeURIComponent(postId)}`;
}

export function communityPostRepliesPath(postId: string): string {
  return `${communityPostPath(postId)}/replies`;
}

export function communityPostReactionPath(postId: string): string {
  return `${communityPostPath(postId)}/reaction`;
}

export function communityReplyPath(replyId: string): string {
  return `/community/replies/${encodeURIComponent(replyId)}`;
}

export function communityReplyReactionPath(replyId: string): string {
  return `${communityReplyPath(replyId)}/reaction`;
}

export function communityRequestJoinPath(postId: string): string {
  return `${COMMUNITY_REQUESTS_PATH}/${encodeURIComponent(postId)}/join`;
}

export function communityTitleDiscussionPath(ref: string): string {
  return `/community/titles/${encodeURIComponent(ref)}/discussion`;
}

export function communityEpisodeDiscussionPath(ref: string): string {
  return `/community/episodes/${encodeURIComponent(ref)}/discussion`;
}
