import { oneOf } from '../../../core/narrow';
import { communityRequestStateLabelKey, type CommunityLine } from '../records/labels';
import type { CommunityStaffCatalogState, Maybe } from '../records/posts';

/** How staff answer a request for a title. */
export type CommunityStaffResolution = {
  /** One of `COMMUNITY_STAFF_RESOLUTION_STATES`, once it is chosen. */
  state?: Maybe<string>;
  /** For everyone who asked. */
  note?: string;
  duplicateOfPostId?: Maybe<string>;
  /** The titles that came, or were there before. */
  contentItemIds?: Maybe<string[]>;
  /** For the outcomes that name no title of the catalogue. */
  imdbId?: Maybe<string>;
};

/** What a merge did with those who wanted the title. */
export type CommunityStaffMerge = { movedJoiners: number; skippedJoiners: number };

export const COMMUNITY_RESOLVE_STATES_WITH_TITLE = ['ADDED', 'ALREADY_AVAILABLE'] as const;
export const COMMUNITY_RESOLVE_MAX_TITLES = 10;
export const COMMUNITY_IMDB_TITLE_ID_PATTERN = /^[tT]{2}\d{7,10}$/;
export const COMMUNITY_STAFF_REQUEST_ONLY_LINKED_LABEL_KEY = 'community.staff.requests.onlyTitlesWeHave';

export function communityStaffResolutionStateLabelKey(state: string): string {
  return state === 'ALREADY_AVAILABLE'
    ? 'community.staff.resolve.alreadyAvailable'
    : communityRequestStateLabelKey(state);
}

export function communityStaffResolutionDefaultNoteKey(state: string): string {
  return `community.staff.resolve.defaultNote.${state}`;
}

/** A note that staff wrote themselves survives another outcome. */
export function communityStaffNoteAfterOutcomeChange(
  note: string,
  previousDefault: string,
  nextDefault: string,
): string {
  return note === '' || note === previousDefault ? nextDefault : note;
}

export function communityResolutionNamesTitle(state: string | null | undefined): boolean {
  return oneOf<string>(COMMUNITY_RESOLVE_STATES_WITH_TITLE, state) !== undefined;
}

export function isCommunityImdbTitleId(text: string): boolean {
  return COMMUNITY_IMDB_TITLE_ID_PATTERN.test(text.trim());
}

export function isCommunityStaffResolutionSubmittable(resolution: CommunityStaffResolution): boolean {
  const { state, note, duplicateOfPostId, contentItemIds, imdbId } = resolution;
  if (!state || state === 'OPEN' || (imdbId?.trim() && !isCommunityImdbTitleId(imdbId))) return false;
  const hasNote = Boolean(note?.trim());
  const hasTitle = communityResolveTitleIds(contentItemIds).length > 0;
  switch (state) {
    case 'DUPLICATE':
      return Boolean(duplicateOfPostId?.trim());
    case 'ALREADY_AVAILABLE':
      return hasTitle;
    case 'ADDED':
      return hasTitle && hasNote;
    default:
      return hasNote;
  }
}

export function communityResolveTitleIds(ids: readonly string[] | null | undefined): string[] {
  const named = (ids ?? []).map((id) => id.trim()).filter(Boolean);
  return [...new Set(named)].slice(0, COMMUNITY_RESOLVE_MAX_TITLES);
}

/** Only what goes with the outcome is sent. */
export function communityStaffResolveBody({
  state,
  note,
  duplicateOfPostId,
  contentItemIds,
  imdbId,
}: CommunityStaffResolution): CommunityStaffResolution {
  const namesTitle = communityResolutionNamesTitle(state);
  const titles = namesTitle ? communityResolveTitleIds(contentItemIds) : [];
  return {
    state,
    ...(note?.trim() && { note }),
    ...(state === 'DUPLICATE' && duplicateOfPostId && { duplicateOfPostId }),
    ...(titles.length > 0 && { contentItemIds: titles }),
    ...(!namesTitle && imdbId && { imdbId }),
  };
}

export function communityStaffResolvedToast(merge: CommunityStaffMerge | null | undefined): CommunityLine {
  if (!merge) return { key: 'community.staff.resolvedToast', params: {} };
  const { movedJoiners, skippedJoiners } = merge;
  return {
    key: 'community.staff.mergeToast',
    params: { moved: String(movedJoiners), skipped: String(skippedJoiners) },
  };
}

export function communityStaffCatalogStateLabelKey(
  catalogState: CommunityStaffCatalogState | null | undefined,
): string | null {
  if (!catalogState) return null;
  if (!catalogState.exists) return 'community.staff.catalog.missing';
  if (catalogState.servable) return 'community.staff.catalog.playable';
  if (!catalogState.published) return 'community.staff.catalog.unpublished';
  return catalogState.hasMaster ? 'community.staff.catalog.notPlayable' : 'community.staff.catalog.noVideo';
}

/** An answered request has nothing left to decide, so only its title's state is of interest. */
export function communityStaffRequestFactsScope(
  requestState: string | null | undefined,
): 'ALL' | 'CATALOG_ONLY' {
  return requestState === 'OPEN' ? 'ALL' : 'CATALOG_ONLY';
}
