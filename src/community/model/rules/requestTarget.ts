/*
 * Judges what a request asks for: whether it says enough, whether the app already has the
 * mentioned title, and which text or id names its target best. Fields that hold nothing but spaces
 * count as missing. Where several fields could serve, an order of preference decides and the first
 * one with text wins.
 */
import type { CommunityRequestTarget } from '../records/members';
import type { CommunityMentionChip } from './mentions';
import { knownOrUnknown } from './requestStates';

/** Whether a request says enough to be answered. */
export function isCommunityRequestTargetSufficient({
  scope,
  scopePersonId,
  body,
  targetContentItemId,
}: {
  scope?: string | null;
  scopePersonId?: string | null;
  body?: string | null;
  targetContentItemId?: string | null;
}): boolean {
  // A request about a person needs that person's id, even if the body has text.
  if (scope === 'PERSON' && !scopePersonId?.trim()) return false;
  return Boolean(body?.trim() || targetContentItemId?.trim());
}

/** The mentioned title, where the app has it already, so that nobody has to ask for it. */
export function communityRequestAvailableTarget(
  chip: CommunityMentionChip | null | undefined,
): string | null {
  if (!chip?.alreadyAvailable) return null;
  return (
    chip.title?.trim() ||
    chip.rawText
      .replace(/^@/, '')
      .replace(/\([0-9]{4}\)$/, '')
      .trim()
  );
}

export const COMMUNITY_REQUEST_TARGET_KINDS = [
  'CONTENT_ITEM',
  'IMDB_ID',
  'TMDB_ID',
  'FREE_TEXT',
  'UNSPECIFIED',
] as const;

export type CommunityRequestTargetLine =
  { kind: 'text'; text: string } | { kind: 'labelled'; labelKey: string; id: string };

type TargetField = 'title' | 'freeText' | 'imdbId' | 'tmdbId';

/** What names a request's target best, by its kind. */
const BEST_FIRST: Record<string, readonly TargetField[]> = {
  FREE_TEXT: ['freeText', 'title', 'imdbId', 'tmdbId'],
  IMDB_ID: ['imdbId', 'title', 'freeText', 'tmdbId'],
  TMDB_ID: ['tmdbId', 'title', 'freeText', 'imdbId'],
};
/**
 * For the kinds without an entry above, which are CONTENT_ITEM, UNSPECIFIED and UNKNOWN.
 */
const USUALLY: readonly TargetField[] = ['title', 'freeText', 'imdbId', 'tmdbId'];

export function communityRequestTargetLine(
  target: CommunityRequestTarget | null | undefined,
): CommunityRequestTargetLine | null {
  const kind = knownOrUnknown(target?.kind ?? '', COMMUNITY_REQUEST_TARGET_KINDS);
  // The kind sets where the search starts, not what it must find: an IMDB_ID target with a blank
  // `imdbId` but a title becomes a plain text line with that title.
  const field = (BEST_FIRST[kind] ?? USUALLY).find((name) => target?.[name]?.trim());
  const text = field && target?.[field]?.trim();
  if (!text) return null;
  if (field === 'imdbId') return { kind: 'labelled', labelKey: 'community.request.imdbLabel', id: text };
  if (field === 'tmdbId') return { kind: 'labelled', labelKey: 'community.request.tmdbLabel', id: text };
  return { kind: 'text', text };
}
