/*
 * Holds a whole title report: its words, current step, errors and receipt. The words live in a
 * letter, and the reference, the chosen reason, the list of steps and the open problems are worked
 * out from them on each render, so they follow the draft. Submitting checks the draft before
 * anything is sent. Problems found here and field errors from the backend both go through one
 * function, which leads back to the step where they can be put right.
 */
import { useState } from 'react';

import type { CatalogRef } from '../../../core/catalogRefs';
import { ApiError, errorMessage, rateLimitWait, type ApiFieldError } from '../../../core/errors';
import { useAuth } from '../../../core/session/authContext';
import { usePageMember } from '../../../core/session/usePageMember';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { useLetter } from '../../../forms/useLetter';
import { useRateLimit } from '../../../forms/useRateLimit';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import {
  buildReportBody,
  COPYRIGHT_REASON,
  hasCopyrightStatements,
  isReportDescriptionSufficient,
  needsContactDetails,
  REPORT_NOTE_MIN_LENGTH,
  reportIdempotencyKey,
  requiresSignIn,
  validateReportDraft,
  type ReportDraft,
  type ReportReason,
} from '../reportRules';
import { sendReport, type ReportReceipt } from '../reportsApi';
import { useReportSubject } from '../reportSubject';
import { reportSteps, stepOfField, typedReportRef, type ReportStep } from './stepRules';
import { useReportReasons } from './useReportReasons';

const REPORT_FAILED = { namespace: 'ReportTitleSheet', message: 'report failed' };

const NO_STATEMENTS = { goodFaithStatement: undefined, accuracyStatement: undefined, signature: undefined };

export type TitleReport = ReturnType<typeof useTitleReport>;

/** A report that is written step by step. Going back and forth keeps every answer. */
export function useTitleReport(locale: LocaleCode, given: CatalogRef | undefined) {
  const { app } = useTheme();
  const { status } = useAuth();
  const isSettled = status === 'authenticated' || status === 'unauthenticated';
  const { isMember } = usePageMember();
  // True as well while the session is still undecided. That is why the contact step and sending
  // also wait for isSettled.
  const signedIn = isMember || status !== 'unauthenticated';
  const rateLimit = useRateLimit();

  // With a given title "which" is not among the steps, so the flow has to start at the reason.
  const [step, setStep] = useState<ReportStep>(given ? 'reason' : 'which');
  const [fieldErrors, setFieldErrors] = useState<Readonly<Record<string, string>>>({});
  const [formError, setFormError] = useState<unknown>(null);
  const [receipt, setReceipt] = useState<ReportReceipt | null>(null);
  const letter = useLetter({
    place: `report by steps:${given}`,
    start: { typedRef: '', draft: { contentRef: given ?? '', reason: '', note: '' } as ReportDraft },
    // Uses contentRef, which is declared further down. That works because sending starts after the
    // render has passed that line; the same goes for complain in onFailed.
    send({ draft: written }, { key }) {
      setFieldErrors({});
      setFormError(null);
      const complete = { ...written, contentRef: contentRef ?? '' };
      const body = buildReportBody(
        complete,
        signedIn,
        key(() => reportIdempotencyKey(complete.contentRef)),
      );
      return sendReport(body, locale);
    },
    onSent: setReceipt,
    onFailed(error) {
      // The order matters: a refusal for too many tries just starts the wait, an error that is not
      // the backend's gets a general text, field errors go to their steps, and the rest stands
      // beside the button.
      const wait = rateLimitWait(error);
      if (wait !== null) rateLimit.setRateLimited(wait);
      else if (!(error instanceof ApiError)) setFormError(problemText('unexpected'));
      else if (error.hasFieldErrors) complain(error.errors);
      else setFormError(error);
    },
    sentText: t(locale, 'catalog.report.successTitle'),
    failureText: (error) => errorMessage(error, locale),
    warning: REPORT_FAILED,
  });
  const { typedRef, draft } = letter.words;

  const contentRef = given ?? typedReportRef(typedRef);
  const subject = useReportSubject(contentRef, locale, 'ReportTitle');
  const titleNotFound = !given && contentRef !== null && !subject.loading && subject.label === null;

  const reasons = useReportReasons(locale, rateLimit);
  // The draft keeps just the code. Until the reasons are read, or when the code is not among them,
  // this is null and the flow has no contact step.
  const chosen = reasons.value?.find(({ reason }) => reason === draft.reason) ?? null;
  const steps = reportSteps(given !== undefined, chosen, signedIn);
  // A step can drop out of the list while it is open: "contact" is not in which, reason, details,
  // so indexOf gives -1 and the count falls back to 0.
  const index = Math.max(0, steps.indexOf(step));
  const isCopyright = draft.reason === COPYRIGHT_REASON;
  const needsSignIn = chosen !== null && requiresSignIn(chosen, signedIn);
  const asksContact = chosen !== null && needsContactDetails(chosen, signedIn);
  const problems = validateReportDraft(draft, chosen, signedIn);
  const contactProblems = problems.filter(({ field }) => stepOfField(field) === 'contact');
  const lacksStatements = isCopyright && !hasCopyrightStatements(draft);

  const note = draft.note ?? '';
  const noteLength = note.trim().length;
  const isLongEnough = noteLength >= REPORT_NOTE_MIN_LENGTH;
  const wantsWords =
    app === 'lumora' && draft.reason === 'other' && isLongEnough && !isReportDescriptionSufficient(note);

  const answer = (change: Partial<ReportDraft>) => {
    // Builds on the draft of this render. Two calls in a row would both start from it and the
    // second would undo the first, so changes that belong together go into one call.
    letter.change({ draft: { ...draft, ...change } });
  };
  const setFieldError = (field: string, message?: string) => {
    // Takes the field's old message out and puts one back only if a new one is given.
    setFieldErrors(({ [field]: _, ...others }) => (message ? { ...others, [field]: message } : others));
  };
  const problemText = (code: string) => t(locale, `catalog.report.error.${code}`);

  /** Whether the flow, as it is now, has a place for what is wrong with this field. */
  const hasPlaceFor = (field: string): boolean => {
    if (field === 'contentRef') return !given;
    if (field === 'guestName' || field === 'guestEmail') return asksContact;
    return field === 'reason' || field === 'note' || (isCopyright && field in NO_STATEMENTS);
  };
  /** Leads to the first field that has to change; what has no place stands beside the button. */
  const complain = (errors: readonly ApiFieldError[]) => {
    // With a given title, errors on note and contentRef part ways: the first goes under its box
    // and opens the details, the second has no step and joins the form error.
    const placed = errors.filter(({ field }) => hasPlaceFor(field));
    const others = errors.filter(({ field }) => !hasPlaceFor(field));
    setFieldErrors(Object.fromEntries(placed.map(({ field, message }) => [field, message])));
    setFormError(others.map(({ message }) => message).join('\n') || null);
    if (placed[0]) setStep(stepOfField(placed[0].field));
  };

  return {
    app,
    step,
    index,
    total: steps.length,
    // Before the first step there is no entry, so the step stays as it is; next does the same at
    // the end.
    back: () => setStep(steps[index - 1] ?? step),
    next: () => setStep(steps[index + 1] ?? step),

    typedRef,
    setTypedRef: (typed: string) => letter.change({ typedRef: typed }),
    contentRef,
    subject,
    titleNotFound,

    isSettled,
    reasons: reasons.phase === 'ready' ? reasons.value : null,
    reasonsFailed: reasons.phase === 'error',
    retryReasons: reasons.retry,
    chosen,
    needsSignIn,
    pickReason(reason: ReportReason) {
      const leavesCopyright = isCopyright && reason.reason !== COPYRIGHT_REASON;
      answer({ ...(leavesCopyright && NO_STATEMENTS), reason: reason.reason });
      setFieldError('reason');
      if (requiresSignIn(reason, signedIn)) return setStep('reason');
      // Worked out anew, because the steps above still belong to the old reason. If the new one
      // asks for contact details, the entry after "reason" is "contact", otherwise "details".
      const after = reportSteps(given !== undefined, reason, signedIn);
      setStep(after[after.indexOf('reason') + 1] ?? 'details');
    },

    draft,
    answer,
    fieldErrors,
    setFieldError,
    asksContact,
    isCopyright,
    contactProblems,
    isContactComplete: isSettled && contactProblems.length === 0 && !lacksStatements,
    showProblem(field: string) {
      const problem = contactProblems.find((candidate) => candidate.field === field);
      if (problem) setFieldError(field, problemText(problem.code));
    },

    note,
    noteLength,
    isLongEnough,
    wantsWords,
    formError,
    secondsToWait: rateLimit.retryAfter,
    busy: letter.busy,
    canSend:
      isSettled &&
      !needsSignIn &&
      !rateLimit.isRateLimited &&
      chosen !== null &&
      isLongEnough &&
      !wantsWords &&
      !lacksStatements,
    submit() {
      // The draft's own reference is empty when the title was typed, so the parsed one is put in
      // before the check.
      const complete = { ...draft, contentRef: contentRef ?? '' };
      const wrong = validateReportDraft(complete, chosen, signedIn);
      if (wrong.length === 0) letter.send();
      else complain(wrong.map(({ field, code }) => ({ field, message: problemText(code) })));
    },
    receipt,
    isKept: letter.isKept,
    isBelow: letter.isBelow,
    discard: letter.discard,
  };
}
