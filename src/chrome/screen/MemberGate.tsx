import { Fragment, type ReactNode } from 'react';

import { useAuth } from '../../core/session/authContext';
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
  const { isMember, generation } = usePageMember();
  if (isMember) return <Fragment key={generation}>{children}</Fragment>;
  return status === 'loading' ? checking : guest;
}
