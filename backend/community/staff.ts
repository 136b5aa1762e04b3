/*
 * Lets staff look at requests, hide content, set marks, change a post's flair, and settle or
 * reopen a request. Every route passes requireStaff before it looks up a post or reply, then
 * changes the store's shared objects in place. Changes of flair and of a request's state also go
 * through tell, which adds a reply carrying an event, so the thread itself shows what happened;
 * hiding and marking leave no such reply. Where a request changes, everything that can refuse runs
 * before the first write.
 */
import { Hono, type Context } from 'hono';

import { isBareCatalogPublicId } from '../../src/core/catalogRefs';
import { flag, list, oneOf, text } from '../../src/core/narrow';
import {
  COMMUNITY_REMOVAL_REASON_CLASSES,
  COMMUNITY_STAFF_RESOLUTION_STATES,
} from '../../src/community/model/records/vocabulary';
import { isCommunityStaffRoles } from '../../src/community/model/rules/staffMenu';
import {
  communityResolutionNamesTitle,
  isCommunityStaffResolutionSubmittable,
} from '../../src/community/model/rules/staffRequests';
import { requireMember, type Member } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, requiredTexts } from '../requests';
import { staffFacts } from './records';
import { postById, replyById, type Post, type Reply, type Request } from './store';

/**
 * Maps the last part of the path to the marks it sets. A spoiler from staff puts two marks on the
 * post, where contributionBy sets just 'spoiler', so the two origins can be told apart; lifting it
 * deletes both. 'locked' is the mark that refusalReason looks for.
 */
const FLAGS = { lock: ['locked'], spoiler: ['spoiler', 'spoilerSetByStaff'], nsfw: ['nsfw'] } as const;

/** How staff keep order. */
export const communityStaff = new Hono()
  .get('/community/staff/requests/:id', (c) => {
    requireStaff(c);
    const { post, request } = requestAt(c);
    return c.json({ joinCount: request.wanted + request.joinedBy.size, ...staffFacts(post) });
  })
  .post('/community/staff/content/:kind{POST|REPLY}/:id/hide', async (c) => {
    requireStaff(c);
    const { reasonClass } = requiredTexts(await jsonBody(c), ['reasonClass', 'internalReason']);
    if (!oneOf<string>(COMMUNITY_REMOVAL_REASON_CLASSES, reasonClass))
      throw new Refusal(400, 'There is no such reason');
    const id = c.req.param('id');
    const content = c.req.param('kind') === 'REPLY' ? replyById(id).reply : postById(id);
    content.removed = reasonClass;
    return c.body(null, 204);
  })
  .post('/community/staff/posts/:id/pin', (c) => mark(c, ['pinned']))
  .post('/community/staff/posts/:id/:flag{lock|spoiler|nsfw}', (c) =>
    mark(c, FLAGS[c.req.param('flag') as keyof typeof FLAGS]),
  )
  .patch('/community/staff/posts/:id/flair', async (c) => {
    const member = requireStaff(c);
    const post = postById(c.req.param('id'));
    const flair = oneOf(['DISCUSSION', 'REQUEST'] as const, (await jsonBody(c)).flair);
    // An announcement can neither be made nor changed here: the flair sent must be one of the two
    // above, and a post that is an announcement already is refused.
    if (!flair || post.flair === 'ANNOUNCEMENT') throw new Refusal(400, 'This can’t be changed');
    post.flair = flair;
    // The request goes with the flair. REQUEST starts an open one with nobody waiting, and
    // DISCUSSION drops it, after which requestAt answers 404 for this post.
    post.request = flair === 'REQUEST' ? { state: 'OPEN', wanted: 0, joinedBy: new Set() } : null;
    tell(post, member, { kind: 'FLAIR_CHANGED', flair });
    return c.body(null, 204);
  })
  .post('/community/staff/requests/:id/resolve', async (c) => {
    const member = requireStaff(c);
    const { post, request } = requestAt(c);
    const sent = await jsonBody(c);
    const resolution = {
      state: oneOf(COMMUNITY_STAFF_RESOLUTION_STATES, sent.state),
      note: text(sent.note),
      duplicateOfPostId: text(sent.duplicateOfPostId),
      contentItemIds: list(sent.contentItemIds, text),
      imdbId: text(sent.imdbId),
    };
    const { state, note, duplicateOfPostId } = resolution;
    if (!state || !isCommunityStaffResolutionSubmittable(resolution))
      throw new Refusal(400, 'Something is missing in this outcome');
    // Nothing is awaited from here to the write of the state, so no other call can change the
    // request in between.
    if (request.state !== 'OPEN')
      throw new Refusal(409, 'Somebody has answered this request already', {
        errorCode: 'COMMUNITY_REQUEST_NOT_OPEN',
      });

    // The merge comes before the state is written, since mergeInto can still refuse; the request
    // then stays open and its thread unchanged.
    const merge = duplicateOfPostId ? mergeInto(postById(duplicateOfPostId), post, request, member) : null;
    const titles = resolution.contentItemIds.filter(isBareCatalogPublicId);
    request.state = state;
    tell(
      post,
      member,
      merge
        ? { kind: 'MERGED_INTO', linkedPostId: duplicateOfPostId }
        : { kind: 'STATE_CHANGED', outcome: state },
      { note, titles: communityResolutionNamesTitle(state) ? titles : [] },
    );
    return c.json({ merge });
  })
  .post('/community/staff/requests/:id/reopen', async (c) => {
    const member = requireStaff(c);
    requiredTexts(await jsonBody(c), ['internalReason']);
    const { post, request } = requestAt(c);
    if (request.state === 'OPEN') throw new Refusal(409, 'This request is open');
    request.state = 'OPEN';
    // The titles named by earlier answers go, while the replies and their events stay.
    for (const reply of post.replies) reply.titles = [];
    tell(post, member, { kind: 'REOPENED' });
    return c.body(null, 204);
  });

function requireStaff(c: Context): Member {
  const member = requireMember(c);
  if (!isCommunityStaffRoles(member.roles)) throw new Refusal(403, 'Only the team can do this');
  return member;
}

function requestAt(c: Context): { post: Post; request: Request } {
  const post = postById(c.req.param('id') ?? '');
  if (!post.request) throw new Refusal(404, 'There is no such request');
  return { post, request: post.request };
}

/**
 * The body's enabled names the wished end and isn't a toggle, so sending the same thing twice
 * leaves the same marks.
 */
async function mark(c: Context, marks: readonly string[]) {
  requireStaff(c);
  const post = postById(c.req.param('id') ?? '');
  const enabled = flag((await jsonBody(c)).enabled);
  if (enabled === undefined) throw new Refusal(400, 'enabled must be true or false');
  for (const each of marks) {
    if (enabled) post.marks.add(each);
    else post.marks.delete(each);
  }
  return c.body(null, 204);
}

/** Those who want the title wait for the older request from now on. */
function mergeInto(older: Post, post: Post, { joinedBy, wanted }: Request, staff: Member) {
  // A post merged into itself would count its own wanted a second time.
  if (!older.request || older === post) throw new Refusal(400, 'There is no such older request');
  const target = older.request.joinedBy;
  // Members who wait on both posts count once. With A and B waiting here, B also there, and wanted
  // at 3, A moves, the older wanted grows by 3, movedJoiners is 4 and skippedJoiners is 1.
  const moved = [...joinedBy].filter((member) => !target.has(member));
  for (const member of moved) target.add(member);
  older.request.wanted += wanted;
  const movedJoiners = moved.length + wanted;
  tell(older, staff, { kind: 'MERGED_HERE', meTooCount: movedJoiners, linkedPostId: post.id });
  return { movedJoiners, skippedJoiners: joinedBy.size - moved.length };
}

/** What happened to a request stands among its replies. */
function tell(
  post: Post,
  by: Member,
  event: NonNullable<Reply['event']>,
  { note, titles = [] }: { note?: string; titles?: Reply['titles'] } = {},
): void {
  // Pushed to the end with the present time, as new replies in threads are. Without a note the
  // body holds no language at all, and the event alone says what happened.
  post.replies.push({
    id: crypto.randomUUID(),
    by,
    language: 'en',
    body: note ? { en: note } : {},
    createdAt: Date.now(),
    likesElsewhere: 0,
    likedBy: new Set(),
    marks: new Set(),
    removed: null,
    event,
    titles,
  });
}
