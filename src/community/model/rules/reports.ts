import { COMMUNITY_REPORT_NOTE_MIN_SIGNIFICANT } from '../records/limits';

const LETTERS_AND_DIGITS = /[\p{L}\p{Nd}]/gu;

/** A report without a reason of its own has to say in words what is wrong. */
export function isCommunityReportNoteRequired(reason: string | null | undefined): boolean {
  return reason === 'OTHER';
}

/** How much a note says: dots and emoji don't count. */
export function communityReportNoteSignificantLength(note: string | null | undefined): number {
  return (note ?? '').normalize('NFKC').match(LETTERS_AND_DIGITS)?.length ?? 0;
}

export function isCommunityReportSubmittable(
  reason: string | null | undefined,
  note: string | null | undefined,
): boolean {
  if (!reason) return false;
  return (
    !isCommunityReportNoteRequired(reason) ||
    communityReportNoteSignificantLength(note) >= COMMUNITY_REPORT_NOTE_MIN_SIGNIFICANT
  );
}
