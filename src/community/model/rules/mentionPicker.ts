/*
 * Supports picking a mention while typing: it finds the unfinished mention before the caret,
 * decides which tabs are offered and which one opens, and turns the picked row into text. The
 * start found by `findMentionFragment` is meant as the start of the stretch that
 * `insertMentionText` replaces. Everything here is computed from its arguments, with no state kept
 * between calls.
 */
import type { CommunityMentionTitle } from '../records/findings';
import { communityLabelKey } from '../records/labels';

/** The tabs of the mention picker. */
export const COMMUNITY_MENTION_SCOPES = ['TITLES', 'EPISODES', 'PEOPLE', 'COLLECTIONS'] as const;
export type CommunityMentionScope = (typeof COMMUNITY_MENTION_SCOPES)[number];

/** Marks an episode among the titles that the backend offers. */
export const COMMUNITY_MENTION_EPISODE_TYPE = 'EPISODE';
export const communityMentionEpisodeWireType = COMMUNITY_MENTION_EPISODE_TYPE;

/** An at sign and the few words after it, up to the caret: titles have more than one. */
const FRAGMENT = /@([A-Za-z0-9'’\u00C0-\u024F ]{0,30})$/;

export function communityMentionScopeLabelKey(scope: string): string {
  return `${communityLabelKey('mention', 'scope')}.${scope}`;
}

/** New accounts can't mention members. */
export function isCommunityMentionScopeOffered(
  scope: CommunityMentionScope,
  allowed: readonly CommunityMentionScope[] | undefined,
  belowFloor: boolean,
): boolean {
  // An undefined `allowed` permits every tab, whereas an empty list permits none. Being below the
  // floor removes PEOPLE even where `allowed` names it.
  return (!allowed || allowed.includes(scope)) && !(belowFloor && scope === 'PEOPLE');
}

/** The tab stays as long as it has something to offer. */
export function pickMentionScope(
  counts: Readonly<Record<CommunityMentionScope, number>>,
  current: CommunityMentionScope | null,
): CommunityMentionScope {
  if (current && counts[current] > 0) return current;
  // The order of `COMMUNITY_MENTION_SCOPES` decides: with no titles or episodes, 2 people and 5
  // collections, PEOPLE opens. TITLES is the answer when every count is zero.
  return COMMUNITY_MENTION_SCOPES.find((scope) => counts[scope] > 0) ?? 'TITLES';
}

export function findMentionFragment(beforeCaret: string): { start: number; query: string } | null {
  const match = FRAGMENT.exec(beforeCaret);
  return match && { start: match.index, query: match[1] ?? '' };
}

export function splitMentionTitles<Title extends Pick<CommunityMentionTitle, 'type'>>(
  rows: readonly Title[],
): { titles: Title[]; episodes: Title[] } {
  const isEpisode = ({ type }: Title) => type === COMMUNITY_MENTION_EPISODE_TYPE;
  return { titles: rows.filter((row) => !isEpisode(row)), episodes: rows.filter(isEpisode) };
}

export function communityMentionEpisodeLabel({
  title,
  seriesTitle,
  seasonNumber,
  episodeNumber,
}: Pick<CommunityMentionTitle, 'title' | 'seriesTitle' | 'seasonNumber' | 'episodeNumber'>): string {
  if (!seriesTitle) return title;
  const isNumbered = typeof seasonNumber === 'number' && typeof episodeNumber === 'number';
  // The check is on the type, so season 0 or episode 0 is still written. If either number is
  // missing, both are left out and the series name stands alone.
  return isNumbered ? `${seriesTitle} S${seasonNumber}E${episodeNumber}` : seriesTitle;
}

/** What a picked row writes into the text. */
export function communityMentionInsertText({
  scope,
  handle,
  title = '',
  year,
  ...episode
}: { scope: CommunityMentionScope; handle?: string } & Partial<
  Pick<CommunityMentionTitle, 'title' | 'year' | 'seriesTitle' | 'seasonNumber' | 'episodeNumber'>
>): string {
  switch (scope) {
    case 'PEOPLE':
      return `@${handle ?? ''}`;
    case 'COLLECTIONS':
      return `@${title}`;
    case 'EPISODES':
      // `episode` holds the series name and both numbers, collected by the rest pattern in the
      // parameters; `title` was taken out there and has to be put back.
      return `@${communityMentionEpisodeLabel({ title, ...episode })}`;
    default:
      return year ? `@${title} (${year})` : `@${title}`;
  }
}

export function insertMentionText(
  value: string,
  start: number,
  end: number,
  inserted: string,
): { value: string; caret: number } {
  return {
    value: `${value.slice(0, start)}${inserted} ${value.slice(end)}`,
    caret: start + inserted.length + 1,
  };
}
