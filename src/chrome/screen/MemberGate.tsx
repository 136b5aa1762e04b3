import type { ReactNode } from 'react';

import { AuthContext, useAuth } from '../../core/session/authContext';
import { usePageMember } from '../../core/session/usePageMember';

/**
 * Stands before whatever only members may see. `checking` shows until it is known who is signed in, `guest` to those who
 * aren't.
 */
export function MemberGate({
  checking,
  guest,
  children,
}: {
  checking: ReactNode;
  guest: ReactNode;
  children: ReactNode;
}) {
  const { status } = useAuth();
  const { isMember, auth } = usePageMember();
  if (isMember) return <AuthContext value={auth}>{children}</AuthContext>;
  return status === 'loading' ? checking : guest;
}
