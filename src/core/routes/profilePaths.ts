/** In UTF-16 code units, after trimming. */
export const MAX_PROFILE_HANDLE_LENGTH = 64;

export type ProfileCount =
  'collections' | 'posts' | 'replies' | 'savedCollections' | 'watchedItems' | 'downloads';
export type ProfileTab = 'collections' | 'posts' | 'replies';

export const PROFILE_VISITOR_COUNTS: readonly ProfileCount[] = ['collections', 'posts', 'replies'];
export const PROFILE_OWNER_ONLY_COUNTS: readonly ProfileCount[] = [];
export const PROFILE_COUNTS_WITHOUT_A_DESTINATION: readonly ProfileCount[] = [
  'savedCollections',
  'watchedItems',
  'downloads',
];
export const PROFILE_PLAYBACK_DERIVED_COUNTS: readonly ProfileCount[] = ['watchedItems', 'downloads'];
export const PROFILE_LINKED_COUNTS: readonly ProfileCount[] = ['collections', 'posts'];
export const PROFILE_FIGURE_ONLY_COUNTS: readonly ProfileCount[] = [
  'savedCollections',
  'watchedItems',
  'downloads',
];

export const PROFILE_VISITOR_TABS: readonly ProfileTab[] = ['collections', 'posts', 'replies'];
export const PROFILE_OWNER_ONLY_TABS: readonly ProfileTab[] = [];
export const PROFILE_PLAYBACK_DERIVED_TABS: readonly ProfileTab[] = [];

/**
 * Null marks a count that no tab opens. If such a count were shown, `profileTabsMatchCounts` would
 * turn false, because the null takes a place of its own among the reached tabs.
 */
export const PROFILE_COUNT_TO_TAB: Readonly<Record<ProfileCount, ProfileTab | null>> = {
  collections: 'collections',
  posts: 'posts',
  replies: 'replies',
  savedCollections: null,
  watchedItems: null,
  downloads: null,
};

/** A member can change their handle, so nothing may be kept under it. */
export const PROFILE_HANDLE_IS_DURABLE_ID = false;
export const PROFILE_PUBLIC_BY_DEFAULT = false;

/**
 * The encoding keeps the handle within one segment: `a/b?c` becomes `a%2Fb%3Fc`. Dots pass through
 * it unchanged, so `.` and `..` have to be refused beforehand, as `sendableProfileHandle` does.
 * The other profile paths are built on this one.
 */
export function profilePath(handle: string): string {
  return `/library/profile/${encodeURIComponent(handle)}`;
}

export function profileCollectionsPath(handle: string): string {
  return `${profilePath(handle)}/collections`;
}

export function profilePostsPath(handle: string): string {
  return `${profilePath(handle)}/posts`;
}

export function profileRepliesPath(handle: string): string {
  return `${profilePath(handle)}/replies`;
}

/** The handle as it may stand in a path. Dots alone would lead to another path, however they are encoded. */
export function sendableProfileHandle(handle: string | null | undefined): string | null {
  // Null and undefined become an empty text here, so the test for blanks refuses them too.
  const trimmed = handle?.trim() ?? '';
  const sendable =
    trimmed !== '' && trimmed.length <= MAX_PROFILE_HANDLE_LENGTH && trimmed !== '.' && trimmed !== '..';
  return sendable ? trimmed : null;
}

/** An address that changes with the picture, so that caches don't keep an old face. */
export function avatarUrlWithVersion(
  url: string | null | undefined,
  version?: number | string | null,
): string | null {
  if (!url) return null;
  // Compared with null and undefined rather than by truthiness, so that version 0 still changes
  // the address.
  if (version === null || version === undefined) return url;
  // An address that already has a query is continued with `&`: `/a?s=1` in version 7 becomes
  // `/a?s=1&v=7`.
  return `${url}${url.includes('?') ? '&' : '?'}v=${encodeURIComponent(String(version))}`;
}

export function visibleProfileCounts(isOwner: boolean, playbackCountsShown = true): ProfileCount[] {
  const hidden = new Set([
    ...PROFILE_COUNTS_WITHOUT_A_DESTINATION,
    ...(playbackCountsShown ? [] : PROFILE_PLAYBACK_DERIVED_COUNTS),
  ]);
  // Only the owner's extra counts pass through `hidden`; the visitor counts are returned as they
  // stand. While the owner-only list is empty, both kinds of viewer get the same three.
  const own = isOwner ? PROFILE_OWNER_ONLY_COUNTS.filter((count) => !hidden.has(count)) : [];
  return [...PROFILE_VISITOR_COUNTS, ...own];
}

export function visibleProfileTabs(isOwner: boolean, playbackCountsShown = true): ProfileTab[] {
  const hidden = new Set(playbackCountsShown ? [] : PROFILE_PLAYBACK_DERIVED_TABS);
  const own = isOwner ? PROFILE_OWNER_ONLY_TABS.filter((tab) => !hidden.has(tab)) : [];
  return [...PROFILE_VISITOR_TABS, ...own];
}

/** Whether every count leads to a tab, and every tab has its count. */
export function profileTabsMatchCounts(isOwner: boolean, playbackCountsShown = true): boolean {
  const tabs = visibleProfileTabs(isOwner, playbackCountsShown);
  const reached = new Set(
    visibleProfileCounts(isOwner, playbackCountsShown).map((count) => PROFILE_COUNT_TO_TAB[count]),
  );
  // The first test rules out a tab listed twice. Equal sizes and every tab being reached then make
  // the two sets the same: here three tabs against three reached. Two counts that led to one tab
  // would merge in the set and not fail the check.
  return (
    new Set(tabs).size === tabs.length &&
    reached.size === tabs.length &&
    tabs.every((tab) => reached.has(tab))
  );
}
