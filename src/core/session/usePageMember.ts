import { useMemo, useState } from 'react';

import { useAuth, type AuthContextValue } from './authContext';
import { useHolder } from './holder';
import type { CurrentUser } from './member';

type PageMember = {
  /** Whose page it is; null for a guest's. */
  id: string | null;
  /** Signed in, or asked to sign in again. */
  isMember: boolean;
  /** The session as it looks from the page: for somebody asked to sign in again, as it was. */
  auth: AuthContextValue;
  /** Whoever still hasn't signed in again is a guest from now on. */
  letGo(): void;
};

/**
 * The member to whom a page belongs. A session that ends by itself leaves them the page, with all that they were reading
 * and writing, until somebody signs in. Signing out doesn't.
 */
export function usePageMember(): PageMember {
  const live = useAuth();
  const { memberId } = useHolder();
  const [held, setHeld] = useState<CurrentUser | null>(null);
  const isSignedIn = live.status === 'authenticated';
  const member = isSignedIn ? live.user : held?.userId === memberId ? held : null;
  if (member !== held) setHeld(member);
  const isLost = !isSignedIn && member !== null;
  // Everything on the page reads it.
  const auth = useMemo<AuthContextValue>(
    () => (isLost ? { ...live, status: 'authenticated', user: member } : live),
    [isLost, live, member],
  );
  return {
    id: member?.userId ?? null,
    isMember: isSignedIn || isLost,
    auth,
    letGo: () => isLost && setHeld(null),
  };
}
