/*
 * Lets authors change or withdraw their posts and replies, working directly on the stored objects.
 * Both kinds of edit run through `edit`, which checks the author, their standing and whether the
 * content is still editable before it reads the request's body. Withdrawals share `withdraw`.
 */
import { Hono, type Context } from 'hono';

import { COMMUNITY_EDIT_WINDOW_CLOSED_CODE } from '../../src/community/model/records/codes';
import { flag } from '../../src/core/narrow';
import { requireMember } from '../members';
import { Refusal } from '../refusal';
import { jsonBody } from '../requests';
import { isEditable } from './records';
import { mustBeAllowed } from './standing';
import { isBy, postById, replyById, type Contribution, type Post } from './store';
import { contributionBy } from './writing';

/** What authors change in what they wrote, or take back. */
export const communityEdits = new Hono()
  .patch('/community/posts/:id', async (c) => {
    const post = postById(c.req.param('id'));
    // A post is both the content and the thread it belongs to; a reply hands over its post for the
    // check of standing.
    const sent = await edit(c, post, post);
    const headline = sent.headline;
    // A headline that wasn't sent stays, and an empty one is removed.
    if (typeof headline === 'string') post.headline = headline ? { [post.language]: headline } : null;
    // Left out, it keeps the mark as it is, so a post that staff have marked can still get a new
    // text.
    const spoiler = flag(sent.spoiler);
    if (spoiler !== undefined && post.marks.has('spoilerSetByStaff'))
      throw new Refusal(403, 'The team has marked this post');
    if (spoiler === true) post.marks.add('spoiler');
    if (spoiler === false) post.marks.delete('spoiler');
    return c.body(null, 204);
  })
  .patch('/community/replies/:id', async (c) => {
    const { post, reply } = replyById(c.req.param('id'));
    await edit(c, reply, post);
    return c.body(null, 204);
  })
  .delete('/community/posts/:id', (c) => withdraw(c, postById(c.req.param('id'))))
  .delete('/community/replies/:id', (c) => withdraw(c, replyById(c.req.param('id')).reply));

async function edit(c: Context, content: Contribution, post: Post) {
  const member = requireMember(c);
  mustBeOwn(isBy(content, member));
  mustBeAllowed(member, post);
  if (!isEditable(content))
    throw new Refusal(409, 'It is too late to edit this', { errorCode: COMMUNITY_EDIT_WINDOW_CLOSED_CODE });
  const sent = await jsonBody(c);
  const { body, references } = contributionBy(member, sent);
  // The new text arrives under `en` and is filed under the language of the original. A fresh
  // object drops entries in other languages, which would no longer match.
  content.body = { [content.language]: body.en };
  content.references = references?.length ? references : undefined;
  content.marks.add('edited');
  return sent;
}

function withdraw(c: Context, content: Contribution) {
  mustBeOwn(isBy(content, requireMember(c)));
  // An earlier removal keeps its reason, and withdrawing twice changes nothing.
  content.removed ??= 'author';
  return c.body(null, 204);
}

function mustBeOwn(isOwn: boolean): void {
  if (!isOwn) throw new Refusal(403, 'Only its author can do this');
}
