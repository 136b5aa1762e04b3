import { Hono } from 'hono';

import { cursorPage } from '../catalogue/paging';
import { requireMember, type Member } from '../members';
import { Refusal } from '../refusal';
import { postRecord, replyRecord, type Viewer } from './records';
import { composerState } from './standing';
import { allPosts, isBy, isOpenTo, type Post } from './store';
import { viewerOf } from './viewer';

const REPLIES_PAGE = 20;

/** What a member asked for or backed, and who answered them. */
export const ownCommunity = new Hono()
  .get('/community/posts', (c) => {
    const member = requireMember(c);
    if (c.req.query('author') !== 'me') throw new Refusal(400, 'author must be me');
    const viewer = viewerOf(c);
    const mine = allPosts().filter((post) => isBy(post, member));
    return c.json({
      ...cursorPage(c, mine, (post) => postRecord(post, viewer)),
      composer: composerState(member),
    });
  })
  .get('/community/requests', (c) => {
    const member = requireMember(c);
    const page = Number(c.req.query('page') ?? 0);
    const size = Number(c.req.query('size') ?? 20);
    const mine = allPosts().filter((post) => relationTo(post, member) !== null);
    return c.json({
      items: mine.slice(page * size, (page + 1) * size).map((post) => ownRequest(post, member, viewerOf(c))),
      page,
      totalPages: Math.ceil(mine.length / size),
      totalElements: mine.length,
    });
  })
  .get('/community/activity/replies', (c) => {
    const member = requireMember(c);
    const viewer = viewerOf(c);
    const from = Number(c.req.query('cursor') ?? 0);
    const answered = allPosts()
      .filter((post) => isBy(post, member))
      .map((post) => ({
        post,
        replies: post.replies.filter((reply) => !isBy(reply, member) && isOpenTo(reply, member)),
      }))
      .filter(({ replies }) => replies.length > 0);
    const items = answered.slice(from, from + REPLIES_PAGE).map(({ post, replies }) => {
      const { id, headline, body, nsfw, spoiler } = postRecord(post, viewer);
      const last = replies.at(-1);
      return {
        postId: id,
        postHeadline: headline,
        postBody: body,
        postNsfw: nsfw,
        postSpoiler: spoiler,
        repliesFromOthers: replies.length,
        lastReply: last && replyRecord(last, viewer),
      };
    });
    const next = from + REPLIES_PAGE;
    return c.json({
      items,
      nextCursor: next < answered.length ? String(next) : null,
      totalRepliesFromOthers: answered.reduce((sum, { replies }) => sum + replies.length, 0),
    });
  });

function relationTo(post: Post, member: Member): 'AUTHORED' | 'JOINED' | null {
  if (!post.request) return null;
  if (isBy(post, member)) return 'AUTHORED';
  return post.request.joinedBy.has(member) ? 'JOINED' : null;
}

function ownRequest(post: Post, member: Member, viewer: Viewer) {
  const { id, requestState, ...record } = postRecord(post, viewer);
  return {
    ...record,
    postId: id,
    state: requestState,
    viewerRelation: relationTo(post, member),
    staffResponded: post.replies.some(({ event }) => event !== null),
  };
}
