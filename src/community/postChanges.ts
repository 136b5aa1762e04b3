import { isAbortError } from '../core/errors';
import { logger } from '../core/logger';
import { createEvent } from '../core/state/event';
import { fetchCommunityThread } from './model/client/reads';
import type { CommunityPost } from './model/records/posts';
import { mergeCommunityReactionState } from './model/rules/display';

/** What became of a post that others may show, too. */
export type PostChange = { postId: string; apply: (shown: CommunityPost) => CommunityPost };

/** Told of every post that was read again, so that a like given in its thread also stands in the lists around it. */
export const postChanged = createEvent<[PostChange]>();

/** The thread itself has its post already. The reply that lists peek at may not be part of it. */
export function tellThreadRead(post: CommunityPost): void {
  postChanged.tell({
    postId: post.id,
    apply: (shown) =>
      shown === post ? post : { ...shown, ...post, topReply: post.topReply ?? shown.topReply },
  });
}

/** Reads anew how many like a post or want its title. */
export async function reconcilePost(postId: string, logScope: string): Promise<void> {
  try {
    const { post } = await fetchCommunityThread(postId);
    if (post) postChanged.tell({ postId, apply: (shown) => mergeCommunityReactionState(shown, post) });
  } catch (error) {
    if (!isAbortError(error)) logger.warn(logScope, 'could not reconcile a post after a reaction', error);
  }
}

export function withPostChange(posts: CommunityPost[], { postId, apply }: PostChange): CommunityPost[] {
  return posts.some(({ id }) => id === postId)
    ? posts.map((post) => (post.id === postId ? apply(post) : post))
    : posts;
}
