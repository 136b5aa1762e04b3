import { fields, number, parsedJson } from '../../../core/narrow';
import { unsentRest } from '../../../core/unsentRest';
import { COMMUNITY_DRAFT_TTL_MS } from '../records/limits';
import type { CommunityMentionChip } from './mentions';

/** What somebody typed and hasn't sent. */
export type CommunityDraft = {
  body: string;
  headline?: string;
  spoiler?: boolean;
  chips?: CommunityMentionChip[];
  /** Of an edit: the text that it began with. */
  baseText?: string;
  savedAt: number;
};

export const COMMUNITY_DRAFT_KEY_PREFIX = 'tavorin_community_draft';

export function communityDraftKey(
  viewerId: string | null | undefined,
  surface: string | null | undefined,
): string | null {
  const viewer = viewerId?.trim();
  const place = surface?.trim();
  return viewer && place ? `${COMMUNITY_DRAFT_KEY_PREFIX}:${viewer}:${place}` : null;
}

export function communityDraftHasContent({
  body,
  headline,
}: Pick<CommunityDraft, 'body' | 'headline'>): boolean {
  return body.trim() !== '' || Boolean(headline?.trim());
}

/** A stored draft, unless it is broken, old or empty, or doesn't go with what the composer holds now. */
export function communityDraftToRestore(
  stored: string | null | undefined,
  {
    seeded = false,
    nowMs,
    currentText,
  }: {
    /** The composer is being filled with something else. */
    seeded?: boolean;
    nowMs: number;
    /** Of an edit: the text as it stands now. */
    currentText?: string;
  },
): CommunityDraft | null {
  const draft = seeded ? undefined : fields(parsedJson(stored));
  if (!draft || !isDraft(draft)) return null;
  const age = nowMs - draft.savedAt;
  if (age < 0 || age >= COMMUNITY_DRAFT_TTL_MS || !communityDraftHasContent(draft)) return null;
  const isOfAnotherText =
    currentText !== undefined && draft.baseText !== undefined && draft.baseText !== currentText;
  return isOfAnotherText ? null : draft;
}

function isDraft(value: object): value is CommunityDraft {
  const { body, savedAt, headline, chips } = value as Record<string, unknown>;
  return (
    typeof body === 'string' &&
    number(savedAt) !== undefined &&
    (headline === undefined || typeof headline === 'string') &&
    (chips === undefined || Array.isArray(chips))
  );
}

export const communityDraftAfterSend = unsentRest;
