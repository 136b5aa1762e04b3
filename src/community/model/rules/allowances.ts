/*
 * Turns the numbers of posts, requests and replies that are left into the lines below a composer.
 * The exported functions only pick the wording and the allowances that count; both families get
 * their number from `fewLeft`, so a warning and its counted twin appear at the same moment. No
 * line at all means that the allowance is either unknown or still comfortable.
 */
import { COMMUNITY_POSTS_LEFT_WARN_AT } from '../records/limits';

/** A warning below a composer that few or no posts are left today. */
export type CommunityLimitLine = { key: string; blocksSend: boolean; tone: 'danger' | 'warning' };
/** The same with the number that is left. */
export type CommunityLeftLine = { key: string; params: { count?: number }; blocksSend: boolean };

/**
 * Null and undefined mean that the number is unknown, which shows no line; 0 means that nothing is
 * left, which blocks sending.
 */
type Allowance = number | null | undefined;
type Kind = 'Posts' | 'Requests' | 'Replies';

export function communityPostsLimitLine(postsLeft: Allowance): CommunityLimitLine | null {
  return limitLine('Posts', postsLeft);
}

/** A request is a post, too. */
export function communityRequestsLimitLine(
  postsLeft: Allowance,
  requestsLeft: Allowance,
): CommunityLimitLine | null {
  // The tighter of the two allowances decides: with 0 posts and 4 requests left, the request is
  // blocked.
  return limitLine('Requests', postsLeft, requestsLeft);
}

export function communityRepliesLimitLine(repliesLeft: Allowance): CommunityLimitLine | null {
  return limitLine('Replies', repliesLeft);
}

export function communityPostsLeftLine(postsLeft: Allowance): CommunityLeftLine | null {
  return leftLine('Posts', postsLeft);
}

export function communityRequestsLeftLine(
  postsLeft: Allowance,
  requestsLeft: Allowance,
): CommunityLeftLine | null {
  return leftLine('Requests', postsLeft, requestsLeft);
}

export function communityRepliesLeftLine(repliesLeft: Allowance): CommunityLeftLine | null {
  return leftLine('Replies', repliesLeft);
}

/**
 * The kind goes into the key as it is for 'noPostsLeft' but in lower case for 'postsNearLimit', so
 * the capital letters in `Kind` matter to the translations.
 */
function limitLine(kind: Kind, ...allowances: Allowance[]): CommunityLimitLine | null {
  const left = fewLeft(allowances);
  if (left === null) return null;
  return left === 0
    ? { key: `community.composer.no${kind}Left`, blocksSend: true, tone: 'danger' }
    : { key: `community.composer.${kind.toLowerCase()}NearLimit`, blocksSend: false, tone: 'warning' };
}

function leftLine(kind: Kind, ...allowances: Allowance[]): CommunityLeftLine | null {
  const left = fewLeft(allowances);
  if (left === null) return null;
  // At zero the wording has no number in it, so `params` stays empty.
  return left === 0
    ? { key: `community.composer.no${kind}Left`, params: {}, blocksSend: true }
    : { key: `community.composer.${kind.toLowerCase()}Left`, params: { count: left }, blocksSend: false };
}

/** The smallest allowance, once it is worth a word. */
function fewLeft(allowances: Allowance[]): number | null {
  // Unknown allowances are dropped and not read as zero; otherwise a missing number would block
  // sending.
  const known = allowances.filter((left) => typeof left === 'number' && Number.isFinite(left)) as number[];
  // Rounds down and never goes below zero: 2.7 becomes 2 and -1 becomes 0. When nothing is known,
  // `Math.min()` of no arguments is Infinity, which passes through both steps and then exceeds a
  // finite threshold, so the answer is null.
  const left = Math.max(0, Math.floor(Math.min(...known)));
  return left <= COMMUNITY_POSTS_LEFT_WARN_AT ? left : null;
}
