import { fetchCommunityThread } from '../model/client/reads';
import type { CommunityReply, CommunityThreadPage } from '../model/records/posts';
import { COMMUNITY_REPLIES_PAGE_SIZE, mergeRepliesPage } from './replyPages';

/** Reads a thread until the reply is there. Answers that reply, and all that was read. */
export async function findReply(
  postId: string,
  isMeant: (reply: CommunityReply) => boolean,
): Promise<{ reply: CommunityReply; thread: CommunityThreadPage } | undefined> {
  let thread = await fetchCommunityThread(postId);
  for (;;) {
    const reply = thread.replies.findLast(isMeant);
    if (reply) return { reply, thread };
    const { nextRepliesCursor: repliesCursor, replies } = thread;
    if (!repliesCursor) return undefined;
    const page = { repliesCursor, repliesSize: COMMUNITY_REPLIES_PAGE_SIZE };
    thread = mergeRepliesPage(thread, await fetchCommunityThread(postId, undefined, page));
    // A page that brings nothing new would be followed by itself.
    if (thread.replies.length === replies.length) return undefined;
  }
}
