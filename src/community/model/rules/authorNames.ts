/*
 * Decides under which name an author appears. `communityAuthorName` sorts an author into removed,
 * known by handle, or unnamed, and the label turns that into text with the caller's `translate`.
 * The display name variant prefers the chosen name and falls back to the label, so removed authors
 * and people without any name read the same in both.
 */
import type { CommunityAuthor } from '../records/posts';

export const COMMUNITY_AUTHOR_REMOVED_KEY = 'community.author.removed';
export const COMMUNITY_AUTHOR_NEW_MEMBER_KEY = 'community.author.newMember';

export type CommunityAuthorName =
  { kind: 'removed' } | { kind: 'handle'; handle: string } | { kind: 'unnamed'; displayName: string | null };

export function communityAuthorName(author: CommunityAuthor | null | undefined): CommunityAuthorName {
  // A missing author is treated like a removed one. This comes first, so a handle that is still
  // present on a removed author is not shown.
  if (!author || author.removed) return { kind: 'removed' };
  const handle = author.handle?.trim();
  // A handle of blanks is trimmed to an empty string and counts as none; a blank display name
  // becomes null in the same way, so that `??` in the label can replace it.
  return handle
    ? { kind: 'handle', handle }
    : { kind: 'unnamed', displayName: author.displayName?.trim() || null };
}

/** An author in one line: the handle first, since nobody else has it. */
export function communityAuthorLabel(
  author: CommunityAuthor | null | undefined,
  translate: (key: string) => string,
  { handleAsMention = false }: { handleAsMention?: boolean } = {},
): string {
  const name = communityAuthorName(author);
  switch (name.kind) {
    case 'removed':
      return translate(COMMUNITY_AUTHOR_REMOVED_KEY);
    case 'handle':
      return handleAsMention ? `@${name.handle}` : name.handle;
    default:
      return name.displayName ?? translate(COMMUNITY_AUTHOR_NEW_MEMBER_KEY);
  }
}

/** An author as readers know them: by the name that they chose for themselves. */
export function communityDisplayName(
  author: CommunityAuthor | null | undefined,
  translate: (key: string) => string,
): string {
  // A removed author's chosen name is ignored here, and the label then answers with the text for
  // removed authors.
  const chosen = author?.removed ? undefined : author?.displayName;
  return chosen?.trim() ? chosen : communityAuthorLabel(author, translate);
}
