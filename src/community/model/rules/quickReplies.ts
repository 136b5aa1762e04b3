import { communityLabelKey } from '../records/labels';
import type { CommunityQuickReplyContext } from '../records/vocabulary';

/** A reply that staff have ready for what they are asked again and again. */
export type CommunityQuickReply = {
  macroId: string;
  title: string;
  context: string;
  /** One of them is taken each time. */
  phrasings: string[];
  preview: string;
  manualOrder: number;
};

export type CommunityQuickReplyPage = {
  macros: CommunityQuickReply[];
  activeCount: number;
  limit: number;
};

export function communityQuickReplyContextLabelKey(context: string): string {
  return `${communityLabelKey('quickReply', 'context')}.${context}`;
}

export function communityQuickReplyContextFor(flair: string | null | undefined): CommunityQuickReplyContext {
  return flair === 'REQUEST' ? 'REQUEST' : 'ANY';
}

/** The names that fill a quick reply's gaps. */
export function communityQuickReplySlots({
  memberName,
  agentName,
}: {
  memberName?: string | null;
  agentName?: string | null;
}): { memberSlots: Record<string, string>; staffSlots: Record<string, string> } {
  const member = memberName?.trim();
  const agent = agentName?.trim();
  return {
    memberSlots: member ? { '{member_name}': member } : {},
    staffSlots: agent ? { '{agent_name}': agent } : {},
  };
}

/** One wording in each line. */
export function communityQuickReplyWordings(text: string): string[] {
  return text
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean);
}

export function isCommunityQuickReplyDraftSubmittable({
  name,
  wordings,
  atLimit,
}: {
  name: string;
  wordings: string;
  atLimit: boolean;
}): boolean {
  return !atLimit && name.trim() !== '' && communityQuickReplyWordings(wordings).length > 0;
}

export function isCommunityQuickReplyDeskFull({
  activeCount,
  limit,
}: Pick<CommunityQuickReplyPage, 'activeCount' | 'limit'>): boolean {
  return activeCount >= limit;
}

/** Each quick reply once, in the order that staff gave them. */
export function mergeCommunityQuickReplyLists(
  ...lists: readonly (readonly CommunityQuickReply[])[]
): CommunityQuickReply[] {
  const byId = new Map<string, CommunityQuickReply>();
  for (const reply of lists.flat()) if (!byId.has(reply.macroId)) byId.set(reply.macroId, reply);
  return [...byId.values()].sort((one, other) => one.manualOrder - other.manualOrder);
}

/** The whole order after one entry moved up (-1) or down (1); null where there is nowhere to go. */
export function communityQuickReplyOrderAfterMove(
  macroIds: readonly string[],
  index: number,
  delta: number,
): { macroId: string; manualOrder: number }[] | null {
  const target = index + delta;
  const moved = macroIds[index];
  if (moved === undefined || macroIds[target] === undefined) return null;
  const order = macroIds.filter((_, place) => place !== index);
  order.splice(target, 0, moved);
  return order.map((macroId, manualOrder) => ({ macroId, manualOrder }));
}
