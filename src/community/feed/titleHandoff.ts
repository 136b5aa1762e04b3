import type { CommunityMentionHandoff } from '../requests/requestHandoff';

type Param = string | undefined;
type About = { scope?: Param; title?: Param; year?: Param; n?: Param };

/** The title that a link brings to write about. */
export function parseComposeMention({
  compose,
  ...about
}: About & { compose?: Param }): CommunityMentionHandoff | null {
  return handoff(compose, about);
}

/** The title that a link brings to ask for. */
export function parseRequestMention({
  request,
  ...about
}: About & { request?: Param }): CommunityMentionHandoff | null {
  return handoff(request, about);
}

function handoff(targetId: Param, { scope, title, year, n }: About): CommunityMentionHandoff | null {
  if (!targetId || !title || (scope !== 'TITLES' && scope !== 'EPISODES')) return null;
  return { scope, targetId, title, year: /^\d{4}$/.test(year ?? '') ? Number(year) : null, nonce: n };
}
