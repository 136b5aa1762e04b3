/*
 * Recognizes the backend's refusal of a text and tells which field it concerns, why, and whether
 * editing would help. `contentGateRefusalOf` unpacks an `ApiError` and hands plain values to
 * `communityContentGateRefusal`, which can thus be called without an error object. Any other
 * failure gives null, so callers can go on to their general handling.
 */
import { ApiError } from '../../../core/errors';
import { oneOf } from '../../../core/narrow';
import { COMMUNITY_CONTENT_REJECTED_CODE } from '../records/codes';

export const COMMUNITY_CONTENT_GATE_REASONS = [
  'DUPLICATE_OF_RECENT_POST',
  'NEAR_DUPLICATE',
  'SHAPE_SPAM',
  'TOO_MANY_LINKS',
  'LINKS_NOT_ALLOWED_YET',
  'MENTIONS_NOT_ALLOWED_YET',
  'EXCESSIVE_CAPS',
  'EXCESSIVE_COMBINING_MARKS',
  'INVISIBLE_CHARACTERS',
  'BIDI_OVERRIDE',
  'MIXED_SCRIPT',
  'LOW_ENTROPY',
  'TOO_LONG',
  'EMPTY',
  'PROFANITY',
] as const;
export type CommunityContentGateReason = (typeof COMMUNITY_CONTENT_GATE_REASONS)[number];

/** The backend takes a text only after a change. */
export type CommunityContentGateRefusal = {
  field: 'headline' | 'bio' | 'body';
  /**
   * Null when the backend names a reason that the list does not contain; the refusal itself still
   * stands.
   */
  reason: CommunityContentGateReason | null;
  /** False: the author did nothing wrong, they are just too new for it. */
  fix: boolean;
  message: string;
};

/**
 * Typed as `unknown` so that `includes` accepts a reason that has not been narrowed.
 */
const NOT_YET: readonly unknown[] = ['LINKS_NOT_ALLOWED_YET', 'MENTIONS_NOT_ALLOWED_YET'];

export function contentGateRefusalOf(error: unknown): CommunityContentGateRefusal | null {
  if (!(error instanceof ApiError)) return null;
  const { status, metadata, errors, message } = error;
  // Only the first field error is looked at; without one, the refusal is put down to the body.
  return communityContentGateRefusal({ status, metadata, fieldName: errors[0]?.field, message });
}

export function communityContentGateRefusal({
  status,
  metadata,
  fieldName,
  message,
}: {
  status: number;
  metadata?: Record<string, unknown> | null;
  fieldName?: string | null;
  message: string;
}): CommunityContentGateRefusal | null {
  // Both must match: a 400 with another code is an ordinary invalid request, and not a judgement
  // on the text.
  if (status !== 400 || metadata?.errorCode !== COMMUNITY_CONTENT_REJECTED_CODE) return null;
  // LINKS_NOT_ALLOWED_YET gives `fix: false`, TOO_LONG gives `fix: true`. An unknown reason is not
  // in `NOT_YET` either, so it also gives true and the author is asked to change the text.
  const reason = oneOf<unknown>(COMMUNITY_CONTENT_GATE_REASONS, metadata.reason);
  return {
    field: fieldName === 'headline' || fieldName === 'bio' ? fieldName : 'body',
    reason: (reason as CommunityContentGateReason | undefined) ?? null,
    fix: !NOT_YET.includes(reason),
    message,
  };
}
