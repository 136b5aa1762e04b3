import { apiGet, apiPut, type ApiRequestOptions } from '../../core/api/apiClient';
import { fields, listOf, oneOf } from '../../core/narrow';
import { needed } from '../../core/needed';

export const PROFILE_SECTIONS = ['ACTIVITY', 'WATCHED_HISTORY', 'COLLECTIONS', 'POSTS', 'BADGES'] as const;
export const PROFILE_VISIBILITIES = ['PUBLIC', 'FOLLOWERS_ONLY', 'PRIVATE'] as const;
export const PROFILE_ACTIVITY_SHARING_SECTION = 'ACTIVITY';
export const PROFILE_PRIVACY_PATH = '/user/profile/privacy';

/** What a member can choose from; followers alone can't be chosen, only stay. */
export const PROFILE_VISIBILITY_OPTIONS = ['PUBLIC', 'PRIVATE'] as const;
/** The sections that have a row of their own: none yet. */
export const PROFILE_SECTION_ROWS: readonly ProfileSection[] = [];

export type ProfileSection = (typeof PROFILE_SECTIONS)[number];
export type ProfileVisibility = (typeof PROFILE_VISIBILITIES)[number];
export type ProfileEffectiveVisibility = (typeof PROFILE_VISIBILITY_OPTIONS)[number];
export type ProfileSectionPrivacy = { section: ProfileSection; visibility: ProfileVisibility };

export function profileSectionPrivacyPath(section: string): string {
  return `${PROFILE_PRIVACY_PATH}/${encodeURIComponent(section)}`;
}

export async function fetchProfileSectionPrivacy(
  options?: ApiRequestOptions,
): Promise<{ data: ProfileSectionPrivacy[] }> {
  const answer = fields(await apiGet(PROFILE_PRIVACY_PATH, { ...options, expectBody: true }));
  return { data: needed(listOf(sectionPrivacy)(answer?.data)) };
}

/** The visibility as it was saved. */
export async function setProfileSectionPrivacy(
  section: ProfileSection,
  visibility: ProfileVisibility,
  options?: ApiRequestOptions,
): Promise<{ visibility: ProfileVisibility }> {
  const answer = fields(await apiPut(profileSectionPrivacyPath(section), { visibility }, options));
  return { visibility: isProfileVisibility(answer?.visibility) ? answer.visibility : visibility };
}

export function isProfileVisibility(value: unknown): value is ProfileVisibility {
  return oneOf<unknown>(PROFILE_VISIBILITIES, value) !== undefined;
}

export function isProfileSection(value: unknown): value is ProfileSection {
  return oneOf<unknown>(PROFILE_SECTIONS, value) !== undefined;
}

/** What others really get to see of a section. */
export function isProfileEffectiveVisibility(value: unknown): value is ProfileEffectiveVisibility {
  return oneOf<unknown>(PROFILE_VISIBILITY_OPTIONS, value) !== undefined;
}

export function displayVisibility(visibility: string): ProfileEffectiveVisibility {
  return visibility === 'PUBLIC' ? 'PUBLIC' : 'PRIVATE';
}

export function isDivergent({ visibility, effective }: { visibility: string; effective: string }): boolean {
  return displayVisibility(visibility) !== effective;
}

/** Nobody can follow anybody yet. */
export function behavesAsPrivate(visibility: string): boolean {
  return visibility === 'FOLLOWERS_ONLY';
}

export function canBePubliclyVisible(visibility: string, allowed: boolean): boolean {
  return allowed && visibility === 'PUBLIC';
}

export function activitySharingIsOn(visibility: string | null): boolean {
  return visibility === 'PUBLIC';
}

export function activitySharingVisibility(on: boolean): ProfileVisibility {
  return on ? 'PUBLIC' : 'PRIVATE';
}

function sectionPrivacy(value: unknown): ProfileSectionPrivacy | undefined {
  const entry = fields(value);
  return entry && isProfileSection(entry.section) && isProfileVisibility(entry.visibility)
    ? { section: entry.section, visibility: entry.visibility }
    : undefined;
}
