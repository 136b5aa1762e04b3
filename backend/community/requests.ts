import { Hono } from 'hono';

import { isBareCatalogPublicId } from '../../src/core/catalogRefs';
import { text } from '../../src/core/narrow';
import { requireMember } from '../members';
import { jsonBody } from '../requests';
import { mustBeAllowed, spend } from './standing';
import { allPosts, isBy } from './store';
import { contributionBy } from './writing';

/** Members ask for titles. */
export const requests = new Hono().post('/community/requests', async (c) => {
  const member = requireMember(c);
  const sent = await jsonBody(c);
  mustBeAllowed(member);
  const target = text(sent.targetContentItemId);
  const contribution = contributionBy(member, sent, { mayBeEmpty: target !== undefined });
  const about = target && isBareCatalogPublicId(target) ? [target] : [];
  const [duplicate] = allPosts()
    .filter((post) => post.request?.state === 'OPEN' && !post.removed && !isBy(post, member))
    .filter((post) => about.some((ref) => post.about.includes(ref)))
    .sort((one, other) => (other.request?.wanted ?? 0) - (one.request?.wanted ?? 0));

  spend(member, 'posts', 'requests');
  allPosts().unshift({
    ...contribution,
    flair: 'REQUEST',
    headline: null,
    about,
    request: { state: 'OPEN', wanted: 0, twin: duplicate?.id, joinedBy: new Set() },
    replies: [],
  });
  return c.json({ postId: contribution.id, joinableDuplicatePostId: duplicate?.id ?? null });
});
