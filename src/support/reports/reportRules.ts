/*
 * Holds the rules a report must meet and turns a draft into the body that is sent. Validation and
 * building are separate steps: validateReportDraft lists the problems but changes nothing, and
 * buildReportBody trims and drops fields without checking them, so a caller validates first. Word
 * counting and the signature check both ignore markup, so tags can't stand in for content. Apart
 * from the idempotency key, which uses the clock and chance, results depend on the arguments
 * alone.
 */
import type { CatalogRef } from '../../core/catalogRefs';

export const REPORT_NOTE_MAX_LENGTH = 4000;
/**
 * Counted in code points after markup and outer spaces are removed, whereas the maximum is
 * compared with the string's own length.
 */
export const REPORT_NOTE_MIN_LENGTH = 15;
export const REPORT_DESCRIPTION_MIN_WORDS = 5;
export const REPORT_CONTENT_REF_MAX_LENGTH = 128;
export const REPORT_REASON_MAX_LENGTH = 32;
export const REPORT_GUEST_NAME_MAX_LENGTH = 120;
export const REPORT_GUEST_EMAIL_MAX_LENGTH = 254;
export const REPORT_IDEMPOTENCY_KEY_MAX_LENGTH = 128;
export const REPORT_SIGNATURE_MAX_LENGTH = 200;
export const COPYRIGHT_REASON = 'copyright';

/** Why a title can be reported, in the reader's language. */
export type ReportReason = {
  reason: string;
  label: string;
  description: string;
  guestAllowed: boolean;
  /** A guest has to say who they are. */
  requiresContactDetails: boolean;
};

/** What a form holds, as typed. */
export type ReportDraft = {
  contentRef: CatalogRef;
  reason: string;
  note?: string;
  guestName?: string;
  guestEmail?: string;
  goodFaithStatement?: boolean;
  accuracyStatement?: boolean;
  signature?: string;
};

/**
 * The statements can be true or absent, never false: one that wasn't made isn't sent.
 */
export type ReportBody = {
  contentRef: CatalogRef;
  reason: string;
  note?: string;
  guestName?: string;
  guestEmail?: string;
  idempotencyKey?: string;
  goodFaithStatement?: true;
  accuracyStatement?: true;
  signature?: string;
};

export type ReportFieldError = {
  field: 'contentRef' | 'reason' | 'note' | 'guestName' | 'guestEmail';
  code: 'required' | 'too-long' | 'invalid';
};

/** Scripts that put no spaces between words: about three of their letters make one. */
const DENSE =
  /[\u3040-\u30FF\u3400-\u4DBF\u4E00-\u9FFF\uF900-\uFAFF\uFF66-\uFF9F\u0E00-\u0EFF\u1000-\u109F\u1780-\u17FF]/gu;

/** A tag that never ends is text. */
export function withoutMarkup(text: string): string {
  return text.replace(/<[^>]*>/g, '');
}

/**
 * Marks belong to a run, so an accent written as its own character doesn't split a word. Runs made
 * of marks alone are dropped afterwards.
 */
export function countReportWords(text: string): number {
  const runs = withoutMarkup(text).match(/[\p{L}\p{N}\p{M}]+/gu) ?? [];
  return runs.filter((run) => /[\p{L}\p{N}]/u.test(run)).reduce((sum, run) => sum + wordsIn(run), 0);
}

/**
 * Dense letters count a third of a word each, rounded down but at least one in all; everything
 * else in the run adds one. "映画2024" gives 1 + 1 = 2.
 */
function wordsIn(run: string): number {
  // DENSE has the global flag, which suits match and replace. With test it would remember its
  // position from one call to the next.
  const dense = run.match(DENSE)?.length ?? 0;
  const hasOther = /[\p{L}\p{N}]/u.test(run.replace(DENSE, ''));
  return (dense > 0 ? Math.max(1, Math.floor(dense / 3)) : 0) + (hasOther ? 1 : 0);
}

/**
 * Spreading the text counts code points, so an emoji outside the basic plane is one character, not
 * two.
 */
export function isReportDescriptionSufficient(text: string): boolean {
  return (
    [...withoutMarkup(text).trim()].length >= REPORT_NOTE_MIN_LENGTH &&
    countReportWords(text) >= REPORT_DESCRIPTION_MIN_WORDS
  );
}

/**
 * Both statements must be exactly true, and the signature needs a letter or digit outside any
 * tags.
 */
export function hasCopyrightStatements(draft: ReportDraft): boolean {
  return (
    draft.goodFaithStatement === true &&
    draft.accuracyStatement === true &&
    /[\p{L}\p{N}]/u.test(withoutMarkup(draft.signature ?? ''))
  );
}

export function requiresSignIn({ guestAllowed }: ReportReason, signedIn: boolean): boolean {
  return !signedIn && !guestAllowed;
}

export function needsContactDetails({ requiresContactDetails }: ReportReason, signedIn: boolean): boolean {
  return !signedIn && requiresContactDetails;
}

/** What has to change before the draft can go, in the order of the form. */
export function validateReportDraft(
  draft: ReportDraft,
  reason: ReportReason | null | undefined,
  signedIn: boolean,
): ReportFieldError[] {
  const problems: ReportFieldError[] = [];
  // Reports at most one problem per field, testing for empty, then length, then form. The default
  // form matches anything, so an optional empty field passes.
  const check = (field: ReportFieldError['field'], max: number, { optional = false, form = /^/ } = {}) => {
    const value = draft[field]?.trim() ?? '';
    if (value === '' && !optional) problems.push({ field, code: 'required' });
    else if (value.length > max) problems.push({ field, code: 'too-long' });
    else if (!form.test(value)) problems.push({ field, code: 'invalid' });
  };
  check('contentRef', REPORT_CONTENT_REF_MAX_LENGTH);
  check('reason', REPORT_REASON_MAX_LENGTH);
  check('note', REPORT_NOTE_MAX_LENGTH, { optional: true });
  // Until a reason is chosen nobody knows whether contact details are needed, so they aren't
  // checked.
  if (reason && needsContactDetails(reason, signedIn)) {
    check('guestName', REPORT_GUEST_NAME_MAX_LENGTH);
    check('guestEmail', REPORT_GUEST_EMAIL_MAX_LENGTH, { form: /^[^\s@]+@[^\s@.]+\.[^\s@]+$/ });
  }
  return problems;
}

/** What is empty or doesn't concern this report isn't sent at all. */
export function buildReportBody(
  draft: ReportDraft,
  signedIn: boolean,
  idempotencyKey?: string | null,
): ReportBody {
  const reason = draft.reason.trim();
  const isCopyright = reason === COPYRIGHT_REASON;
  // Text made of spaces alone becomes undefined and so drops out below.
  const given = (text: string | undefined) => text?.trim() || undefined;
  const body: ReportBody = {
    contentRef: draft.contentRef.trim(),
    reason,
    note: given(draft.note),
    guestName: signedIn ? undefined : given(draft.guestName),
    guestEmail: signedIn ? undefined : given(draft.guestEmail),
    idempotencyKey: idempotencyKey?.slice(0, REPORT_IDEMPOTENCY_KEY_MAX_LENGTH) || undefined,
    goodFaithStatement: (isCopyright && draft.goodFaithStatement) || undefined,
    accuracyStatement: (isCopyright && draft.accuracyStatement) || undefined,
    signature: isCopyright ? given(draft.signature) : undefined,
  };
  // Removes the keys themselves, not just their values, so the result has no undefined fields.
  const sent = Object.entries(body).filter(([, value]) => value !== undefined);
  return Object.fromEntries(sent) as ReportBody;
}

/** Sent again with the same key, a report is still one. */
export function reportIdempotencyKey(contentRef: CatalogRef): string {
  // Time and a random number make each call's key different, so a retry has to reuse the first key
  // instead of asking for another.
  return [contentRef, Date.now(), Math.round(Math.random() * 1e9)].join('-');
}
