import { useEffect, useState } from 'react';

import { useAuth, type AuthContextValue } from '../../core/session/authContext';
import { currentTurn } from '../../core/session/holder';

/** One action that waits for a sign-in. It runs in the turn in which it was wanted, or never. */
export function useParkedAction() {
  const auth = useAuth();
  const [parking] = useState(createParking);

  // After every drawing: only then do the screens below know the member, whom the action finds there.
  useEffect(() => parking.noteDrawn(auth));

  return parking;
}

function createParking() {
  let parked: { run: () => void; turn: number } | null = null;
  let signedIn = false;

  return {
    park(run: () => void): void {
      parked = { run, turn: currentTurn() };
    },
    drop(): void {
      parked = null;
    },
    /** To be followed by a redraw: the sheet that reports the sign-in closes. */
    noteSignIn(): void {
      signedIn = true;
    },
    noteDrawn({ status }: Pick<AuthContextValue, 'status'>): void {
      if (status !== 'authenticated' || !signedIn) return;
      const action = parked;
      signedIn = false;
      parked = null;
      if (action?.turn === currentTurn()) action.run();
    },
  };
}
