/** Whom an avatar stands for: the signed-in member, or an author with a name and a handle. */
export type AvatarIdentity = {
  displayName?: string | null;
  firstName?: string | null;
  lastName?: string | null;
  username?: string | null;
  email?: string | null;
};

const firstLetter = (text: string | null | undefined) => ([...(text ?? '').trim()][0] ?? '').toUpperCase();

export function getInitials(identity: AvatarIdentity | null | undefined): string | null {
  if (!identity) return null;
  const words = (identity.displayName ?? '').trim().split(/\s+/);
  const fromDisplayName = firstLetter(words[0]) + (words.length > 1 ? firstLetter(words.at(-1)) : '');
  return (
    fromDisplayName ||
    firstLetter(identity.firstName) + firstLetter(identity.lastName) ||
    firstLetter(identity.username) ||
    firstLetter(identity.email?.split('@', 1)[0]) ||
    null
  );
}
