import type { CommunityIdentity } from '../../src/community/model/records/members';
import type { CommunityComposerState } from '../../src/community/model/records/posts';
import type { Member } from '../members';
import { Refusal } from '../refusal';
import { resettable } from '../state';
import type { Post } from './store';

const WEEK_MS = 7 * 24 * 3_600_000;
const BELOW_FLOOR = 'new-here@lumora.example';
const BANNED = 'banned@lumora.example';

/** A day's allowance; new accounts have less. */
const ALLOWANCE = { posts: 20, requests: 5, replies: 100 };
const SMALL_ALLOWANCE = { posts: 2, requests: 1, replies: 3 };
export type Allowance = keyof typeof ALLOWANCE;

const spent = resettable(() => new Map<Member, Record<Allowance, number>>());
const bannedUntil = resettable(() => new Date(Date.now() + WEEK_MS).toISOString());

/** Whether somebody may write, here or below a post. */
export function composerState(member: Member | undefined, post?: Post): CommunityComposerState {
  const reason = refusalReason(member, post);
  const isNew = member?.email === BELOW_FLOOR;
  const total = isNew ? SMALL_ALLOWANCE : ALLOWANCE;
  const used = member && spent.current.get(member);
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

export function spend(member: Member, kind: Allowance): void {
  const used = spent.current.get(member) ?? { posts: 0, requests: 0, replies: 0 };
  spent.current.set(member, { ...used, [kind]: used[kind] + 1 });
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
  if (post?.marks.has('locked')) return 'THREAD_LOCKED';
  if (!member) return 'NOT_SIGNED_IN';
  if (member.email === BANNED) return 'BANNED';
  return member.username ? null : 'HANDLE_REQUIRED';
}
