import { getDeletionReasons } from '../../../auth/account/ownData';
import type { ApiRequestOptions } from '../../../core/api/apiClient';
import { fields, flag, list, number, text } from '../../../core/narrow';

const CUSTOM_REASON_LENGTH = 500;

export type DeletionReasonCategory = { code: string; label: string; reasons: { code: string }[] };

export type DeletionReasons = {
  categories: DeletionReasonCategory[];
  allowCustomReason: boolean;
  customReasonMaxLength: number;
};

export const NO_REASONS: DeletionReasons = {
  categories: [],
  allowCustomReason: true,
  customReasonMaxLength: CUSTOM_REASON_LENGTH,
};

export async function fetchDeletionReasons(options: ApiRequestOptions): Promise<DeletionReasons> {
  const body = fields(await getDeletionReasons(options));
  return {
    categories: list(body?.categories, category),
    allowCustomReason: flag(body?.allowCustomReason) ?? true,
    customReasonMaxLength: number(body?.customReasonMaxLength) ?? CUSTOM_REASON_LENGTH,
  };
}

/** What is sent of the reasons that were ticked: one code, and all of them in words. */
export function encodeDeletionReason(
  categories: readonly DeletionReasonCategory[],
  selectedCodes: readonly string[],
  customText: string,
): { reasonCode?: string; reasonText?: string } {
  const chosen = categories.filter(({ code }) => selectedCodes.includes(code));
  const reasonCode = chosen[0]?.reasons[0]?.code;
  const reasonText = [...chosen.map(({ label }) => label), customText.trim()].filter(Boolean).join('; ');
  return { ...(reasonCode && { reasonCode }), ...(reasonText && { reasonText }) };
}

function category(value: unknown): DeletionReasonCategory | undefined {
  const entry = fields(value);
  const [code, label] = [text(entry?.code), text(entry?.label)];
  if (!code || !label) return undefined;
  const reasons = list(entry?.reasons, (reason) => {
    const reasonCode = text(fields(reason)?.code);
    return reasonCode ? { code: reasonCode } : undefined;
  });
  return { code, label, reasons };
}
