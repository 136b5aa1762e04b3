import { oneOf } from '../../../core/narrow';
import { communityRequestStateLabelKey } from '../records/labels';
import type { CommunityAddedTitle } from '../records/posts';
import { COMMUNITY_REQUEST_STATES } from '../records/vocabulary';

/** What became of a request, as far as most readers want to know. */
export const COMMUNITY_REQUEST_BUCKETS = ['ADDED', 'AVAILABLE', 'OPEN', 'CLOSED'] as const;
export type CommunityRequestBucket = (typeof COMMUNITY_REQUEST_BUCKETS)[number] | 'UNKNOWN';

/** How a viewer stands to a request of their list. */
export const COMMUNITY_REQUEST_VIEWER_RELATIONS = ['AUTHORED', 'JOINED', 'UNKNOWN'] as const;

/** An answered request steps back among the others. */
export const COMMUNITY_SETTLED_REQUEST_OPACITY = 0.72;

type State = string | null | undefined;

export function knownOrUnknown<Value extends string>(
  value: string,
  allowed: readonly Value[],
): Value | 'UNKNOWN' {
  return oneOf<string>(allowed, value) ? (value as Value) : 'UNKNOWN';
}

export function communityRequestBucket(state: State): CommunityRequestBucket {
  switch (knownOrUnknown(state ?? '', COMMUNITY_REQUEST_STATES)) {
    case 'OPEN':
      return 'OPEN';
    case 'ADDED':
      return 'ADDED';
    case 'ALREADY_AVAILABLE':
      return 'AVAILABLE';
    case 'UNKNOWN':
      return 'UNKNOWN';
    default:
      return 'CLOSED';
  }
}

export function communityRequestBucketLabelKey(bucket: string): string {
  switch (bucket) {
    case 'OPEN':
    case 'ADDED':
      return communityRequestStateLabelKey(bucket);
    case 'AVAILABLE':
      return communityRequestStateLabelKey('ALREADY_AVAILABLE');
    case 'CLOSED':
      return 'community.you.requests.closed';
    default:
      return 'community.you.requests.unknown';
  }
}

export function isCommunityRequestSettled(state: State): boolean {
  return !['OPEN', 'UNKNOWN'].includes(communityRequestBucket(state));
}

export type CommunityRequestChipTone = 'warn' | 'success' | 'info' | 'neutral';
export type CommunityRequestChip = {
  tone: CommunityRequestChipTone;
  labelKey: string;
  /** Why a request was closed. */
  reasonKey: string | null;
  /** How many titles came, where it is more than one. */
  count: number | null;
};

export const COMMUNITY_REQUEST_CHIP_COUNT_KEY = 'community.request.chipCount';

const TONES = { OPEN: 'warn', ADDED: 'success', AVAILABLE: 'info', CLOSED: 'neutral' } as const;
const ICONS = { warn: 'clock', success: 'check', info: 'check', neutral: 'closed' } as const;

export function communityRequestChip(state: State, addedTitleCount = 0): CommunityRequestChip | null {
  const bucket = communityRequestBucket(state);
  if (bucket === 'UNKNOWN') return null;
  return {
    tone: TONES[bucket],
    labelKey: communityRequestBucketLabelKey(bucket),
    reasonKey: bucket === 'CLOSED' && state ? communityRequestStateLabelKey(state) : null,
    count: bucket === 'ADDED' && addedTitleCount > 1 ? addedTitleCount : null,
  };
}

export function communityRequestChipIcon(
  tone: CommunityRequestChipTone,
): (typeof ICONS)[CommunityRequestChipTone] {
  return ICONS[tone];
}

/** How many others want a title, too. */
export function communityRequestOtherBackers(
  relation: string | null | undefined,
  joinCount: number,
): { others: number; viewerBacked: boolean } {
  const joined = Number.isFinite(joinCount) ? Math.max(0, Math.floor(joinCount)) : 0;
  const viewerBacked = relation === 'JOINED';
  return { others: viewerBacked ? Math.max(0, joined - 1) : joined, viewerBacked };
}

/** A request that was opened again no longer shows what it once brought. */
export function linkedAddedTitles(
  state: State,
  addedTitles: CommunityAddedTitle[] | null | undefined,
): CommunityAddedTitle[] {
  return (communityRequestBucket(state) === 'ADDED' && addedTitles) || [];
}

export function availableCommunityTitles(
  titles: CommunityAddedTitle[] | null | undefined,
): CommunityAddedTitle[] {
  return titles ?? [];
}

export function isCommunityAddedTitleLinkable(entry: Pick<CommunityAddedTitle, 'visible'>): boolean {
  return entry.visible === true;
}

/** Whether the viewer may say that they want the title, too; a guest may, and is asked to sign in. */
export function isCommunityJoinOffered({
  flair,
  removed,
  isMine,
  viewerKnown,
  requestState,
  isGuest,
  canPost,
}: {
  flair: string;
  removed: boolean;
  isMine: boolean;
  viewerKnown: boolean;
  requestState: State;
  isGuest: boolean;
  canPost: boolean;
}): boolean {
  const isOpenRequest = flair === 'REQUEST' && !removed && requestState === 'OPEN';
  return isOpenRequest && !isMine && viewerKnown && (isGuest || canPost);
}
