/*
 * Decides whether somebody may write and how much of the day's allowance is left. refusalReason
 * gives the one reason against writing; composerState reports it beside the numbers left, and
 * mustBeAllowed turns it into a refusal. Neither counts a used-up allowance as a reason, so
 * canPost can be true with nothing left. That check belongs to spend, which callers run after
 * mustBeAllowed, once nothing else can refuse.
 */
import type { CommunityIdentity } from '../../src/community/model/records/members';
import type { CommunityComposerState } from '../../src/community/model/records/posts';
import type { Member } from '../members';
import { Refusal } from '../refusal';
import { resettable } from '../state';
import type { Post } from './store';

const WEEK_MS = 7 * 24 * 3_600_000;
const BELOW_FLOOR = 'new-here@lumora.example';
export const BANNED = 'banned@lumora.example';

/** A day's allowance; new accounts have less. */
const ALLOWANCE = { posts: 20, requests: 5, replies: 100 };
const SMALL_ALLOWANCE = { posts: 2, requests: 1, replies: 3 };
export type Allowance = keyof typeof ALLOWANCE;
const DAILY_LIMIT_CODES = {
  posts: 'COMMUNITY_POST_DAILY_LIMIT',
  requests: 'COMMUNITY_REQUEST_DAILY_LIMIT',
  replies: 'COMMUNITY_REPLY_DAILY_LIMIT',
};

const spent = resettable(() => new Map<Member, Record<Allowance, number>>());
/**
 * Held as one value, so that answers repeat the same end of the ban instead of moving it on with
 * each request.
 */
const bannedUntil = resettable(() => new Date(Date.now() + WEEK_MS).toISOString());

/** Whether somebody may write, here or below a post. */
export function composerState(member: Member | undefined, post?: Post): CommunityComposerState {
  const reason = refusalReason(member, post);
  const isNew = member?.email === BELOW_FLOOR;
  const total = isNew ? SMALL_ALLOWANCE : ALLOWANCE;
  const used = member && spent.current.get(member);
  // A new account that has written 2 replies has max(0, 3 - 2) = 1 left. A visitor gets null,
  // which isn't the same as 0.
  const left = (kind: Allowance) => (member ? Math.max(0, total[kind] - (used?.[kind] ?? 0)) : null);
  return {
    canPost: reason === null,
    reason,
    belowFloor: isNew,
    postsLeftToday: left('posts'),
    requestsLeftToday: left('requests'),
    repliesLeftToday: left('replies'),
  };
}

/** Refuses what the composer would not have offered. */
export function mustBeAllowed(member: Member, post?: Post): void {
  const reason = refusalReason(member, post);
  if (reason === 'HANDLE_REQUIRED')
    throw new Refusal(409, 'Choose a username first', { errorCode: 'COMMUNITY_HANDLE_REQUIRED' });
  if (reason) throw new Refusal(409, 'You can’t write here', { metadata: { reason } });
}

/** Takes one from each of the day's allowances, or nothing where one of them is used up. */
export function spend(member: Member, ...kinds: Allowance[]): void {
  const left = composerState(member);
  // All kinds are checked before one is counted: if posts has some left and requests none, nothing
  // is taken from posts.
  for (const kind of kinds) {
    if (left[`${kind}LeftToday`] === 0)
      throw new Refusal(400, 'That was your last one for today', { errorCode: DAILY_LIMIT_CODES[kind] });
  }
  const used = { posts: 0, requests: 0, replies: 0, ...spent.current.get(member) };
  for (const kind of kinds) used[kind] += 1;
  spent.current.set(member, used);
}

export function identityOf(member: Member): CommunityIdentity {
  const isBanned = member.email === BANNED;
  return {
    bio: member.bio ?? null,
    restrictions: {
      postingRestricted: isBanned,
      postingRestrictedPermanently: false,
      postingRestrictedUntil: isBanned ? bannedUntil.current : null,
      scopeBans: [],
    },
  };
}

function refusalReason(member: Member | undefined, post: Post | undefined): string | null {
  // The order decides which reason is told: a locked thread comes before signing in, and a ban
  // before a missing username.
  if (post?.marks.has('locked')) return 'THREAD_LOCKED';
  if (!member) return 'NOT_SIGNED_IN';
  if (member.email === BANNED) return 'BANNED';
  return member.username ? null : 'HANDLE_REQUIRED';
}
