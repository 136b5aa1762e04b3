/*
 * Works out which mentioned title, if there is one, goes along with a staff reply to a request.
 * The mentions in the body become candidates, and candidates and choice together give one target
 * id or null. Nothing is stored here: the caller keeps the choice and, after an edit, passes in
 * the old and the new candidates to learn whether it still holds.
 */
import { communityMentionRanges, type CommunityMentionChip } from './mentions';

/** A staff's reply to a request can bring a title that it mentions. */
export type CommunityReplyAttachCandidate = { targetId: string; label: string };
export type CommunityReplyAttachChoice =
  | { kind: 'DEFAULT'; targetId?: undefined }
  | { kind: 'NONE'; targetId?: undefined }
  | { kind: 'PICKED'; targetId: string };

/** The only title that is mentioned. */
export const COMMUNITY_REPLY_ATTACH_DEFAULT: CommunityReplyAttachChoice = Object.freeze({ kind: 'DEFAULT' });

export function isCommunityReplyAttachOffered({
  isStaff,
  requestsEnabled,
  flair,
  removed,
  requestState,
}: {
  isStaff: boolean;
  requestsEnabled: boolean;
  flair: string | null | undefined;
  removed: boolean;
  requestState: string | null | undefined;
}): boolean {
  const isAnswerable = requestState === 'OPEN' || requestState === 'ADDED';
  return isStaff && requestsEnabled && flair === 'REQUEST' && !removed && isAnswerable;
}

export function communityReplyAttachCandidates(
  body: string,
  chips: readonly CommunityMentionChip[],
): CommunityReplyAttachCandidate[] {
  const titles = communityMentionRanges(body, chips)
    .map(({ chip }) => chip)
    .filter(({ scope }) => scope === 'TITLES' || scope === 'EPISODES');
  // The ranges come sorted by position, so a title mentioned twice stays once, with the label of
  // its earlier mention. Two mentions of one title thus still count as a single candidate for the
  // default.
  return titles
    .filter(({ targetId }, index) => titles.findIndex((title) => title.targetId === targetId) === index)
    .map(({ targetId, rawText }) => ({ targetId, label: rawText.replace(/^@/, '') }));
}

/** The title that goes with the reply; with several and no choice, none does. */
export function communityReplyAttachTarget(
  candidates: readonly CommunityReplyAttachCandidate[],
  choice: CommunityReplyAttachChoice,
): string | null {
  switch (choice.kind) {
    case 'NONE':
      return null;
    case 'PICKED':
      // A pick that is no longer among the candidates gives null; it doesn't fall back to the
      // default.
      return candidates.some(({ targetId }) => targetId === choice.targetId) ? choice.targetId : null;
    default:
      return candidates.length === 1 ? (candidates[0]?.targetId ?? null) : null;
  }
}

/** The choice holds until the mentioned titles change. */
export function communityReplyAttachChoiceAfterEdit(
  previous: readonly CommunityReplyAttachCandidate[],
  next: readonly CommunityReplyAttachCandidate[],
  choice: CommunityReplyAttachChoice,
): CommunityReplyAttachChoice {
  const isNamed = (id: string | undefined) => next.some(({ targetId }) => targetId === id);
  // No id stands twice among candidates, so equal length and one-way inclusion prove the same set,
  // in whatever order. Going from [a] to [b] turns NONE back into DEFAULT, while a picked `a`
  // survives going from [a, b] to [a, c].
  const areTheSame = previous.length === next.length && previous.every(({ targetId }) => isNamed(targetId));
  const isStillThere = choice.kind === 'PICKED' && isNamed(choice.targetId);
  return areTheSame || isStillThere ? choice : COMMUNITY_REPLY_ATTACH_DEFAULT;
}

export function communityReplyAttachToastKey(requestState: string | null | undefined): string {
  return requestState === 'ALREADY_AVAILABLE'
    ? 'community.staff.attachedAvailableToast'
    : 'community.staff.attachedToast';
}
