/*
 * Serves the feed and takes new posts. A read settles the filters, sorts the posts that fit, cuts
 * a page, and only then drops what this viewer may not see, so muting someone doesn't shift where
 * pages begin and end. A write adds its post to the store at most once for each idempotency key.
 * Both answer with records made for the viewer.
 */
import { Hono, type Context } from 'hono';

import {
  COMMUNITY_FEED_SORT_CHOICES,
  COMMUNITY_FILTERS,
  COMMUNITY_REQUEST_STATUS_FILTERS,
} from '../../src/community/model/records/vocabulary';
import { communityPostMatchesFeedFilter } from '../../src/community/model/rules/feedPosts';
import { isCommunityStaffRoles } from '../../src/community/model/rules/staffMenu';
import { isBareCatalogPublicId } from '../../src/core/catalogRefs';
import { oneOf, text } from '../../src/core/narrow';
import { cursorPage } from '../catalogue/paging';
import { wholeNumber } from '../catalogue/reader';
import { requireMember, type Member } from '../members';
import { Refusal } from '../refusal';
import { jsonBody } from '../requests';
import { writtenOnce } from './attempts';
import { likesOf, postRecord } from './records';
import { composerState, mustBeAllowed, spend } from './standing';
import { allPosts, isBy, isListedFor, type Post } from './store';
import { viewerOf } from './viewer';
import { contributionBy } from './writing';

const PAGE = 10;
const DAY_MS = 24 * 3_600_000;

/** Everything that members write, newest first unless they ask for something else. */
export const feed = new Hono()
  .get('/community/feed', (c) => {
    const viewer = viewerOf(c);
    const filters = filtersOf(c, viewer.member);
    // `filter` makes a new array, so sorting it leaves the store's own order alone.
    const posts = allPosts()
      .filter((post) => !post.removed && fits(post, filters))
      .sort(ORDERS[filters.sort]);
    const page = cursorPage(c, posts, (post) => post, { or: PAGE });

    // With ten to a page, the second has start 10 and end 20. The slice below then runs from 9 and
    // repeats the last post of the first page.
    const start = page.items[0] ? posts.indexOf(page.items[0]) : 0;
    const end = start + page.items.length;
    // Posts that came since the last page push others over to the next one, so that the list meets them again. What this
    // viewer may not see is missing from its page, sometimes all of it.
    const open = posts.slice(Math.max(0, start - 1), end).filter((post) => isListedFor(post, viewer.member));
    // The viewer's own posts among the ten that follow; they are counted here, not shown.
    const deferred = posts.slice(end, end + PAGE).filter((post) => isBy(post, viewer.member));
    return c.json({
      items: open.map((post) => postRecord(post, viewer)),
      nextCursor: page.nextCursor,
      filters,
      composer: composerState(viewer.member),
      deferredOwnPosts: deferred.length,
      emptyState: null,
    });
  })
  .post('/community/posts', async (c) => {
    const member = requireMember(c);
    // Read beforehand, because the callback below has to return the finished post without waiting.
    const sent = await jsonBody(c);
    // A repeat with the same key gets the first post back, without spending again. If the callback
    // throws, nothing is kept under the key, and it can be used for another try.
    const post = writtenOnce(c, member, () => {
      mustBeAllowed(member);
      const contribution = contributionBy(member, sent);
      // Comes after the contribution is made, so one that is refused there costs the member
      // nothing.
      spend(member, 'posts');
      const headline = text(sent.headline);
      const written: Post = {
        ...contribution,
        flair: 'DISCUSSION',
        headline: headline ? { en: headline } : null,
        about: (contribution.references ?? []).flatMap(({ targetId }) =>
          targetId && isBareCatalogPublicId(targetId) ? [targetId] : [],
        ),
        request: null,
        replies: [],
      };
      // Sorting is stable, so of two posts with the same `createdAt` the one in front here stays
      // in front.
      allPosts().unshift(written);
      return written;
    });
    return c.json(postRecord(post, viewerOf(c)), 201);
  });

type Filters = ReturnType<typeof filtersOf>;

/** The filters that apply, as the answer tells them. */
function filtersOf(c: Context, viewer: Member | undefined) {
  // A missing parameter takes the usual value, while an unknown one is refused, not ignored.
  const choice = <T extends string>(name: string, known: readonly T[], usual: T): T => {
    const given = c.req.query(name);
    const value = given === undefined ? usual : oneOf(known, given);
    if (!value) throw new Refusal(400, `${name} must be one of ${known.join(', ')}`);
    return value;
  };
  // For anyone else the last two filters are null and false, whatever they asked for. Zero days
  // also becomes null, which means no age limit.
  const isStaff = isCommunityStaffRoles(viewer?.roles);
  return {
    filter: choice('filter', COMMUNITY_FILTERS, 'ALL'),
    sort: choice('sort', COMMUNITY_FEED_SORT_CHOICES, 'RECENT'),
    requestStatus: choice('requestStatus', COMMUNITY_REQUEST_STATUS_FILTERS, 'ANY'),
    olderThanDays: isStaff ? wholeNumber(c, 'olderThanDays', { or: 0 }) || null : null,
    linkedTitleOnly: isStaff && c.req.query('linkedTitleOnly') === 'true',
  };
}

function fits(post: Post, { filter, requestStatus, olderThanDays, linkedTitleOnly }: Filters): boolean {
  const record = { flair: post.flair, official: post.marks.has('official') };
  if (!communityPostMatchesFeedFilter(record, filter)) return false;
  if (requestStatus !== 'ANY' && statusOf(post) !== requestStatus) return false;
  // With 7 days, a post stays only once it is at least 168 hours old.
  if (olderThanDays !== null && Date.now() - post.createdAt < olderThanDays * DAY_MS) return false;
  return !linkedTitleOnly || post.about.length > 0;
}

/**
 * Null for a post without a request, which then passes under `ANY` alone. States not named here
 * count as `CLOSED`.
 */
function statusOf({ request }: Post) {
  const state = request?.state ?? null;
  return state === null || state === 'OPEN' || state === 'ADDED' || state === 'ALREADY_AVAILABLE'
    ? state
    : 'CLOSED';
}

const newest = (one: Post, other: Post) => other.createdAt - one.createdAt;
const isPinned = ({ marks }: Post) => Number(marks.has('pinned'));
/**
 * The request's own number plus the members who joined it. Posts without a request count 0.
 */
const wanted = ({ request }: Post) => (request ? request.wanted + request.joinedBy.size : 0);

const ORDERS = {
  // Pinned posts lead in this order only. A difference of 0 is falsy, so the date decides, here
  // and in the other orders.
  RECENT: (one: Post, other: Post) => isPinned(other) - isPinned(one) || newest(one, other),
  MOST_LIKED: (one: Post, other: Post) => likesOf(other) - likesOf(one) || newest(one, other),
  WANTED: (one: Post, other: Post) => wanted(other) - wanted(one) || newest(one, other),
};
