import { communityDraftAfterSend } from '../model/rules/drafts';
import type { CommunityMentionChip } from '../model/rules/mentions';

/** What stands in a composer: a text, and what the mentions in it point to. */
export type TypedText = { body: string; chips: CommunityMentionChip[] };

export const NO_TEXT: TypedText = { body: '', chips: [] };

/** What was typed on during a send, with the mentions that are still in it. */
export function textAfterSend(sent: string, { body, chips }: TypedText): TypedText {
  const rest = communityDraftAfterSend(sent, body);
  return rest === '' ? NO_TEXT : { body: rest, chips: chips.filter(({ rawText }) => rest.includes(rawText)) };
}

/** Whether somebody writes another text by now, where the sent one stood: it mustn't be closed under them. */
export function isOtherText(sent: string, now: string): boolean {
  return now !== '' && !now.startsWith(sent);
}
