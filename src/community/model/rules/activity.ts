/*
 * Chooses the words for an activity list: the translation key for an empty list, and the form in
 * which the object of an activity is shown. The object's name and path both go through one check
 * for real text, and the outcome is a tagged union, so a caller finds a path only in the case that
 * can be opened.
 */
import type { CommunityActivityItem } from '../records/findings';
import type { CommunityActivityVariant } from '../records/vocabulary';

/**
 * For the variant 'own' with collections this gives 'community.activity.empty.collections.own',
 * without them 'community.activity.empty.own'. A new variant therefore needs both translations.
 */
export function communityActivityEmptyKey(variant: CommunityActivityVariant, collections: boolean): string {
  return `community.activity.empty.${collections ? 'collections.' : ''}${variant}`;
}

export type CommunityActivityObject =
  { state: 'gone' } | { state: 'plain'; name: string } | { state: 'link'; name: string; path: string };

/** What somebody did something with, and whether it can still be opened. */
export function communityActivityObject({
  objectName: name,
  objectPath: path,
}: Pick<CommunityActivityItem, 'objectName' | 'objectPath'>): CommunityActivityObject {
  // The name is tested before the path: an object with a path but a blank name still counts as
  // gone, since there would be nothing to press.
  if (!isWritten(name)) return { state: 'gone' };
  return isWritten(path) ? { state: 'link', name, path } : { state: 'plain', name };
}

/**
 * Takes `unknown`, so null, undefined and blanks are all turned down, and narrows the rest to
 * `string`. The text itself is not trimmed.
 */
function isWritten(text: unknown): text is string {
  return typeof text === 'string' && text.trim() !== '';
}
