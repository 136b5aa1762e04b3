import { useMemo, useState } from 'react';

import { useAuth, type AuthContextValue } from './authContext';
import type { CurrentUser } from './member';

type Held = {
  phase: 'guest' | 'signedIn' | 'lost';
  member: CurrentUser | null;
  generation: number;
};

type PageMember = {
  /** Whose page it is; null for a guest's, and until the member's record has come. */
  id: string | null;
  /** Signed in, or asked to sign in again. */
  isMember: boolean;
  /** Changes when another member signs in, and only then: a page starts afresh for them. */
  generation: number;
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
  const [held, setHeld] = useState<Held>({ phase: 'guest', member: null, generation: 0 });
  const { phase, member, generation } = following(held, live);
  if (phase !== held.phase || member !== held.member) setHeld({ phase, member, generation });
  const isLost = phase === 'lost';
  // Everything on the page reads it.
  const auth = useMemo<AuthContextValue>(
    () => (isLost ? { ...live, status: 'authenticated', user: member } : live),
    [isLost, live, member],
  );
  const isMember = phase !== 'guest';
  return {
    id: (isMember && member?.userId) || null,
    isMember,
    generation,
    auth,
    letGo: () => setHeld((now) => (now.phase === 'lost' ? { ...now, phase: 'guest' } : now)),
  };
}

function following(held: Held, { status, user, errorKind }: AuthContextValue): Held {
  if (status === 'authenticated') {
    const member = user ?? held.member;
    const isAnother = held.member !== null && member?.userId !== held.member.userId;
    return { phase: 'signedIn', member, generation: held.generation + (isAnother ? 1 : 0) };
  }
  const isLost = held.phase === 'lost' || (held.phase === 'signedIn' && errorKind === 'unauthorized');
  return { ...held, phase: isLost ? 'lost' : 'guest' };
}
