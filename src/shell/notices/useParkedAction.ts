import { useEffect, useState } from 'react';

import { useAuth, type AuthContextValue } from '../../core/session/authContext';

/** One action that waits for a sign-in. */
export function useParkedAction() {
  const auth = useAuth();
  const [parking] = useState(createParking);

  // After every drawing: only then do the screens below know the member, whom the action finds there.
  useEffect(() => parking.noteDrawn(auth));

  return parking;
}

function createParking() {
  /** `owner` is the member whose session ended under the action; a guest's action has none. */
  let parked: { run: () => void; owner: string | null } | null = null;
  /** An expired session takes the member away before anybody can park what they wanted, so they are remembered. */
  let lastMember: string | null = null;
  let signedIn = false;

  return {
    park(run: () => void): void {
      parked = { run, owner: lastMember };
    },
    drop(): void {
      parked = null;
    },
    /** To be followed by a redraw: the sheet that reports the sign-in closes. */
    noteSignIn(): void {
      signedIn = true;
    },
    noteDrawn({ status, user, errorKind }: Pick<AuthContextValue, 'status' | 'user' | 'errorKind'>): void {
      const member = status === 'authenticated' ? user?.userId : undefined;
      if (member) lastMember = member;
      else if (errorKind !== 'unauthorized') lastMember = null;
      // Whoever signs in by another way than the sheet takes a guest's action over: it never passes to the next member.
      if (parked && member) parked.owner ??= member;
      if (!member || !signedIn) return;

      const action = parked;
      signedIn = false;
      parked = null;
      if (action?.owner === member) action.run();
    },
  };
}
