import { communityParsedTime } from '../../../i18n/timeLabels';
import { oneOf } from '../../../core/narrow';

/** Who may not write for these reasons may not edit either; a new or a busy member may. */
export const COMMUNITY_EDIT_BLOCKING_REASONS = ['THREAD_LOCKED', 'BANNED', 'BANNED_FROM_SCOPE'] as const;

export function isCommunityEditable(editableUntil: string | null | undefined, now: number): boolean {
  const end = communityParsedTime(editableUntil);
  return end !== null && end > now;
}

export function isCommunityEditAffordanceVisible(
  editableUntil: string | null | undefined,
  removed: boolean,
  now: number,
): boolean {
  return !removed && isCommunityEditable(editableUntil, now);
}

export function isCommunityEditAllowedByComposerReason(reason: string | null | undefined): boolean {
  return oneOf<string>(COMMUNITY_EDIT_BLOCKING_REASONS, reason) === undefined;
}

export function communityHeadlineForEdit(headline: string): string {
  return headline.trim();
}
