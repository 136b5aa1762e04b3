/*
 * Reads the reasons a person can choose from and sends the finished report. Both answers arrive as
 * unknown data and are narrowed field by field before a screen sees them. Sending has two layers:
 * the inner one passes an empty answer on, the outer one turns it into an error.
 */
import { apiGet, apiPost } from '../../core/api/apiClient';
import { fields, list, or, shaped, text } from '../../core/narrow';
import type { LocaleCode } from '../../i18n/locales';
import type { ReadOptions } from '../../titles/answers';
import type { ReportBody, ReportReason } from './reportRules';

export const REPORTS_PATH = '/reports';
export const REPORT_REASONS_PATH = '/reports/reasons';

export type ReportReceipt = {
  ticketReference: string;
  message: string;
  /** When to expect an answer. */
  responseCommitment?: string | null;
};

export async function fetchReportReasons(
  locale: LocaleCode,
  options?: ReadOptions,
): Promise<{ reasons: ReportReason[] }> {
  // The locale is spread last, so it wins over one in the options.
  const answer = fields(await apiGet(REPORT_REASONS_PATH, { ...options, locale }));
  return { reasons: list(answer?.reasons, reasonFrom) };
}

function reasonFrom(value: unknown): ReportReason | undefined {
  const entry = fields(value);
  const reason = text(entry?.reason);
  // Without a code there is no reason, while a missing label falls back to the code itself. Both
  // flags hold just for a real true: the text "true" or the number 1 counts as false.
  return reason === undefined
    ? undefined
    : {
        reason,
        label: text(entry?.label) ?? reason,
        description: text(entry?.description) ?? '',
        guestAllowed: entry?.guestAllowed === true,
        requiresContactDetails: entry?.requiresContactDetails === true,
      };
}

const receiptFrom = shaped<ReportReceipt>(
  { ticketReference: or(text, ''), message: or(text, '') },
  { responseCommitment: text },
);

/** Undefined where the backend answered with nothing: then nobody knows whether it has the report. */
export async function createReport(
  body: ReportBody,
  locale: LocaleCode,
  options?: ReadOptions,
): Promise<ReportReceipt | undefined> {
  return receiptFrom(await apiPost(REPORTS_PATH, body, { ...options, locale }));
}

/** The same for a form, which can show only a receipt or a failure. */
export async function sendReport(body: ReportBody, locale: LocaleCode): Promise<ReportReceipt> {
  const receipt = await createReport(body, locale);
  if (!receipt) throw new Error('The answer holds no receipt');
  return receipt;
}
