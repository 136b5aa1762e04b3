import { useState } from 'react';

import { useAuth } from './authContext';

/** A member whose session ends under an open screen keeps what they were reading; a notice asks them to sign in. */
export function useSessionLost(): boolean {
  const { status, errorKind } = useAuth();
  const [wasSignedIn, setWasSignedIn] = useState(status === 'authenticated');
  if (status === 'authenticated' && !wasSignedIn) setWasSignedIn(true);
  return wasSignedIn && status === 'unauthenticated' && errorKind === 'unauthorized';
}
