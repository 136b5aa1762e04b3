import { communityMentionInsertText } from '../model/rules/mentionPicker';
import type { UnavailableTitle } from '../requestHref';
import type { CommunityRequestDraft } from './requestDraft';

/** A title that a link brings to the feed, to be written about or asked for. */
export type CommunityMentionHandoff = UnavailableTitle & {
  /** Of the press that opened the link. */
  nonce?: string;
};

/** Tells one hand-off from the next. A link without a nonce is known by its title. */
export function requestHandoffKey({ nonce, scope, targetId, title, year }: CommunityMentionHandoff): string {
  return nonce ? `n:${nonce}` : `v:${[scope, targetId, title, year].map(String).join('|')}`;
}

export function requestHandoffDraft(
  { scope, targetId, title, year }: CommunityMentionHandoff,
  sentence: string,
): CommunityRequestDraft {
  const rawText = communityMentionInsertText({ scope, title, year });
  return { body: `${sentence} ${rawText} `, chips: [{ scope, targetId, rawText }] };
}
