/*
 * Wraps the backend's endpoints for quick replies: listing, rendering with filled slots, creating,
 * updating and retiring. Answers that are read pass through narrowing helpers, so callers get the
 * declared shape even when fields are missing. The three writes return nothing; whoever needs the
 * new state has to list again.
 */
import { apiDelete, apiGet, apiPatch, apiPost, type ApiRequestOptions } from '../../../../core/api/apiClient';
import { fields, list, number, or, shaped, text } from '../../../../core/narrow';
import type { LocaleCode } from '../../../../i18n/locales';
import {
  COMMUNITY_STAFF_MACROS_PATH,
  communityStaffMacroPath,
  communityStaffMacroRenderPath,
  communityStaffMacrosPath,
} from '../../../model/client/staffPaths';
import type { CommunityQuickReply, CommunityQuickReplyPage } from '../../../model/rules/quickReplies';

type Options = ApiRequestOptions & { locale: LocaleCode };

export type QuickReplySave = {
  title: string;
  context: string;
  /** Only those of the language in which they were written. */
  phrasings: Partial<Record<LocaleCode, string[]>>;
};

/**
 * Title, context and preview fall back to an empty string and the order to 0. `macroId` has no
 * such fallback, because updates, retirement and row keys depend on a real one.
 */
const quickReply = shaped<CommunityQuickReply>(
  {
    macroId: text,
    title: or(text, ''),
    context: or(text, ''),
    phrasings: (value) => list(value, text),
    preview: or(text, ''),
    manualOrder: or(number, 0),
  },
  {},
);

/**
 * A missing count reads as 0 and a missing limit as Infinity, so a desk without a stated limit
 * isn't full; the manager then hides its count line.
 */
export async function listCommunityQuickReplies(
  context: string,
  options: Options,
): Promise<CommunityQuickReplyPage> {
  const path = communityStaffMacrosPath({ context, locale: options.locale });
  const page = fields(await apiGet(path, { ...options, expectBody: true }));
  return {
    macros: list(page?.macros, quickReply),
    activeCount: number(page?.activeCount) ?? 0,
    limit: number(page?.limit) ?? Infinity,
  };
}

export async function renderCommunityQuickReply(
  macroId: string,
  body: { locale: LocaleCode; memberSlots: Record<string, string>; staffSlots: Record<string, string> },
  options: Options,
): Promise<{ body: string }> {
  // A POST that is marked as changing nothing, because it merely fills the slots of a wording.
  const answer = await apiPost(communityStaffMacroRenderPath(macroId), body, {
    ...options,
    expectBody: true,
    changesNothing: true,
  });
  return { body: text(fields(answer)?.body) ?? '' };
}

export async function createCommunityQuickReply(body: QuickReplySave, options: Options): Promise<void> {
  await apiPost(COMMUNITY_STAFF_MACROS_PATH, body, options);
}

/**
 * Takes either a whole save or an order alone, so moving an entry doesn't resend its words.
 */
export async function updateCommunityQuickReply(
  macroId: string,
  patch: QuickReplySave | { manualOrder: number },
  options: Options,
): Promise<void> {
  await apiPatch(communityStaffMacroPath(macroId), patch, options);
}

export async function retireCommunityQuickReply(macroId: string, options: Options): Promise<void> {
  await apiDelete(communityStaffMacroPath(macroId), options);
}
