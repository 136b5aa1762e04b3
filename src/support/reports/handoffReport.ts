/*
 * Builds and sends a report about a link, and judges beforehand whether its reason says enough.
 */
import { apiPost, type ApiRequestOptions } from '../../core/api/apiClient';

/** A report about one link of a title's hand-off, not about the title. */

export const HANDOFF_REPORT_REASON_MAX_LENGTH = 500;
export const HANDOFF_REPORT_REASON_MIN_SIGNIFICANT = 3;

export function handoffReportPath(reference: string): string {
  // Encoding keeps a reference with a slash or a question mark inside its one path segment.
  return `/library/handoff/${encodeURIComponent(reference)}/report`;
}

export function handoffReportBody(contentItemId: string, reason: string) {
  return { contentItemId, reason: reason.trim() };
}

export async function reportHandoffReference(
  reference: string,
  contentItemId: string,
  reason: string,
  options?: ApiRequestOptions,
): Promise<void> {
  await apiPost(handoffReportPath(reference), handoffReportBody(contentItemId, reason), options);
}

/** How many letters and digits a reason holds, in any script. */
export function handoffReportReasonSignificantLength(reason: string | null | undefined): number {
  // NFKC first turns full-width forms into plain ones, so "１２３" counts three. Null counts zero.
  return ((reason ?? '').normalize('NFKC').match(/[\p{L}\p{Nd}]/gu) ?? []).length;
}

export function isHandoffReportReasonSufficient(reason: string | null | undefined): boolean {
  // Trimmed as in the body that is sent, so the limit applies to what goes out: " a…b " fails with
  // two letters, "ab1" passes.
  const trimmed = (reason ?? '').trim();
  return (
    handoffReportReasonSignificantLength(trimmed) >= HANDOFF_REPORT_REASON_MIN_SIGNIFICANT &&
    trimmed.length <= HANDOFF_REPORT_REASON_MAX_LENGTH
  );
}
