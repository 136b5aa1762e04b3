import type { CommunityReply, CommunityThreadPage } from '../model/records/posts';

export const COMMUNITY_REPLIES_PAGE_SIZE = 100;

export function hasMoreReplies(page: Pick<CommunityThreadPage, 'nextRepliesCursor'> | null): boolean {
  return Boolean(page?.nextRepliesCursor);
}

/** The thread after one more page of its replies. */
export function mergeRepliesPage(
  current: CommunityThreadPage,
  next: CommunityThreadPage,
): CommunityThreadPage {
  const replies = mergedReplies(current.replies, next.replies);
  const added = replies.length - current.replies.length;
  return {
    ...next,
    post: next.post ?? current.post,
    replies,
    returnedReplyCount: (current.returnedReplyCount ?? 0) + added,
  };
}

/** The thread after a reply was written; whatever was read further down stays. */
export function mergeReplyAnswer(
  current: CommunityThreadPage | null,
  answer: CommunityThreadPage,
): CommunityThreadPage {
  if (!current || current.replies.length <= answer.replies.length) return answer;
  const replies = mergedReplies(current.replies, answer.replies);
  return {
    ...answer,
    replies,
    returnedReplyCount: replies.length,
    nextRepliesCursor: current.nextRepliesCursor || answer.nextRepliesCursor,
  };
}

/** In the order in which they stand, each as it was last read, then those that are new. */
function mergedReplies(
  current: readonly CommunityReply[],
  read: readonly CommunityReply[],
): CommunityReply[] {
  const fresh = new Map(read.map((reply) => [reply.id, reply]));
  const kept = current.map((reply) => {
    const latest = fresh.get(reply.id) ?? reply;
    fresh.delete(reply.id);
    return latest;
  });
  return [...kept, ...fresh.values()];
}
