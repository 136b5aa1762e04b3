/*
 * Shows a post with its replies and takes new ones. Both routes answer through thread, which drops
 * what the viewer may not see and pages the rest. A new reply passes its checks, is counted by
 * spend, may settle the post's request, and is then pushed onto the stored post, so the answer
 * built afterwards already reflects it.
 */
import { Hono, type Context } from 'hono';

import { isBareCatalogPublicId, type CatalogRef } from '../../src/core/catalogRefs';
import { text } from '../../src/core/narrow';
import { isCommunityStaffRoles } from '../../src/community/model/rules/staffMenu';
import { cursorPage } from '../catalogue/paging';
import { catalogue } from '../data/catalogue';
import { requireMember, type Member } from '../members';
import { Refusal } from '../refusal';
import { jsonBody } from '../requests';
import { writtenOnce } from './attempts';
import { postRecord, replyRecord } from './records';
import { composerState, mustBeAllowed, spend } from './standing';
import { isOpenTo, postById, type Post, type Reply } from './store';
import { viewerOf } from './viewer';
import { contributionBy } from './writing';

const REPLIES_PAGE = { cursor: 'repliesCursor', size: 'repliesSize', or: 100, max: 100 };

/** A post with its replies, and what members answer. */
export const threads = new Hono()
  .get('/community/posts/:id', (c) => c.json(thread(c, postById(c.req.param('id')))))
  .post('/community/posts/:id/replies', async (c) => {
    const member = requireMember(c);
    const post = postById(c.req.param('id'));
    const sent = await jsonBody(c);
    // The order in here matters: spend is the last step that can refuse, so a rejected text or
    // title costs nothing, and settle follows it because it changes the request.
    const reply = writtenOnce(c, member, () => {
      mustBeAllowed(member, post);
      const contribution = contributionBy(member, sent);
      const titles = attachedTitles(member, post, text(sent.attachContentItemId));
      spend(member, 'replies');
      const written: Reply = { ...contribution, titles, event: settle(post, titles) };
      post.replies.push(written);
      return written;
    });

    const answer = thread(c, post);
    // The new reply comes along, also when it belongs to a later page.
    const others = answer.replies.filter(({ id }) => id !== reply.id);
    // This can hold one more than a page: with 100 others and the new one, the count is 101.
    const replies = [...others, replyRecord(reply, viewerOf(c))];
    return c.json({ ...answer, replies, returnedReplyCount: replies.length });
  });

function thread(c: Context, post: Post) {
  const viewer = viewerOf(c);
  if (!isOpenTo(post, viewer.member)) throw new Refusal(404, 'There is no such post');
  // Filtered before paging, so hidden replies leave no gaps in a page. Muted writers stay in, as
  // isOpenTo looks at blocks and not at mutes.
  const open = post.replies.filter((reply) => isOpenTo(reply, viewer.member));
  const page = cursorPage(c, open, (reply) => replyRecord(reply, viewer), REPLIES_PAGE);
  return {
    post: postRecord(post, viewer),
    replies: page.items,
    nextRepliesCursor: page.nextCursor,
    returnedReplyCount: page.items.length,
    repliesTruncated: false,
    composer: composerState(viewer.member, post),
  };
}

/** Staff answer a request with the title that it asks for. */
function attachedTitles(member: Member, { request }: Post, ref: string | undefined): CatalogRef[] {
  if (ref === undefined) return [];
  if (!isCommunityStaffRoles(member.roles)) throw new Refusal(403, 'Only the team attaches titles');
  if (!request || !isBareCatalogPublicId(ref)) throw new Refusal(400, 'This title can’t be attached here');
  return [ref];
}

function settle({ request }: Post, [ref]: CatalogRef[]): Reply['event'] {
  if (!request || !ref) return null;
  // An open request whose title has a file already is ALREADY_AVAILABLE. One that was answered
  // before becomes ADDED, even if the file is there, and so does one whose title the catalogue
  // doesn't know.
  const wasThere = request.state === 'OPEN' && catalogue().titleByRef.get(ref)?.hasFile === true;
  request.state = wasThere ? 'ALREADY_AVAILABLE' : 'ADDED';
  return { kind: 'STATE_CHANGED', outcome: request.state };
}
