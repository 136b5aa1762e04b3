import { isAbortError } from '../core/errors';
import { logger } from '../core/logger';
import { createEvent, useOnEvent } from '../core/state/event';
import { fetchCommunityThread } from './model/client/reads';
import type { CommunityPost, CommunityReply } from './model/records/posts';
import { mergeCommunityReactionState } from './model/rules/display';
import { useBlocks } from './useBlocks';

/** What became of posts that others may show, too. A list without them stays the same one. */
export type PostChange = (shown: CommunityPost[]) => CommunityPost[];

const postChanged = createEvent<[PostChange]>();

/** Told of a reply that its author has changed, with what is new; null once it is deleted. */
export const replyChanged = createEvent<[replyId: string, news: Partial<CommunityReply> | null]>();

/**
 * Hears what became of posts elsewhere, so that a like given in a thread also stands in the lists around it. `readAgain`
 * leaves everybody at their place.
 */
export function usePostChanges(listener: (change: PostChange) => void, readAgain: () => void): void {
  useOnEvent(postChanged, listener);
  useBlocks(
    (isTheirs) =>
      listener((posts) => {
        const left = posts.filter(({ author }) => !isTheirs(author));
        const shown = left.length < posts.length ? left : posts;
        return withPeeks(shown, ({ author }) => isTheirs(author), null);
      }),
    readAgain,
  );
  useOnEvent(replyChanged, (replyId, news) =>
    listener((posts) => withPeeks(posts, ({ id }) => id === replyId, news)),
  );
}

/** With these replies as they are now, where the list peeks at them. */
function withPeeks(
  posts: CommunityPost[],
  isMeant: (reply: CommunityReply) => boolean,
  news: Partial<CommunityReply> | null,
): CommunityPost[] {
  if (!posts.some(({ topReply }) => topReply && isMeant(topReply))) return posts;
  return posts.map((post) => {
    const { topReply } = post;
    if (!topReply || !isMeant(topReply)) return post;
    return { ...post, topReply: news && { ...topReply, ...news } };
  });
}

/** The thread itself has its post already. The reply that lists peek at may not be part of it. */
export function tellThreadRead(post: CommunityPost): void {
  tell(post.id, (shown) =>
    shown === post ? post : { ...shown, ...post, topReply: post.topReply ?? shown.topReply },
  );
}

/** Reads anew how many like a post or want its title. */
export async function reconcilePost(postId: string, logScope: string): Promise<void> {
  const post = await readAnew(postId, logScope, 'could not reconcile a post after a reaction');
  if (post) tell(postId, (shown) => mergeCommunityReactionState(shown, post));
}

/** For its author, who has just edited or deleted it: what that makes of a post is the backend's to say. */
export async function checkPost(postId: string, logScope: string): Promise<void> {
  const post = await readAnew(postId, logScope, 'could not read a changed post anew');
  if (post) tellThreadRead(post);
}

async function readAnew(postId: string, logScope: string, warning: string): Promise<CommunityPost | null> {
  try {
    return (await fetchCommunityThread(postId)).post ?? null;
  } catch (error) {
    if (!isAbortError(error)) logger.warn(logScope, warning, error);
    return null;
  }
}

function tell(postId: string, apply: (shown: CommunityPost) => CommunityPost): void {
  postChanged.tell((posts) =>
    posts.some(({ id }) => id === postId)
      ? posts.map((post) => (post.id === postId ? apply(post) : post))
      : posts,
  );
}
