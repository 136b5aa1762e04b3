import { Hono, type Context } from 'hono';

import { requireMember, type Member } from '../members';
import { Refusal } from '../refusal';
import { noBody } from '../requests';
import { identityOf, mustBeAllowed } from './standing';
import { isBy, postById, replyById, type Contribution, type Post } from './store';

/** What a press on a post does. */
export const posts = new Hono()
  .get('/community/me', (c) => c.json(identityOf(requireMember(c))))
  .put('/community/posts/:id/reaction', (c) => like(c, postById(c.req.param('id')), true))
  .delete('/community/posts/:id/reaction', (c) => like(c, postById(c.req.param('id')), false))
  .put('/community/replies/:id/reaction', (c) => like(c, replyById(c.req.param('id')).reply, true))
  .delete('/community/replies/:id/reaction', (c) => like(c, replyById(c.req.param('id')).reply, false))
  .put('/community/requests/:id/join', (c) => join(c, postById(c.req.param('id')), true))
  .delete('/community/requests/:id/join', (c) => join(c, postById(c.req.param('id')), false));

async function like(c: Context, contribution: Contribution, liked: boolean) {
  const member = requireMember(c);
  await noBody(c);
  if (contribution.removed || contribution.marks.has('locked'))
    throw new Refusal(409, 'Nobody can like this any more');
  if (liked && isBy(contribution, member)) throw new Refusal(409, 'You can’t like your own post');
  change(contribution.likedBy, member, liked);
  return c.json({ reacted: liked });
}

async function join(c: Context, post: Post, joined: boolean) {
  const member = requireMember(c);
  await noBody(c);
  const { request } = post;
  if (!request) throw new Refusal(404, 'There is no such request');
  if (joined) {
    mustBeAllowed(member);
    if (isBy(post, member))
      throw new Refusal(409, 'This is your own request', { errorCode: 'COMMUNITY_REQUEST_OWN' });
    if (request.state !== 'OPEN')
      throw new Refusal(409, 'This request is closed', { errorCode: 'COMMUNITY_REQUEST_NOT_OPEN' });
  }
  return c.json({ joined, changed: change(request.joinedBy, member, joined) });
}

/** Whether the press made a difference. */
function change(members: Set<Member>, member: Member, isIn: boolean): boolean {
  if (members.has(member) === isIn) return false;
  if (isIn) members.add(member);
  else members.delete(member);
  return true;
}
