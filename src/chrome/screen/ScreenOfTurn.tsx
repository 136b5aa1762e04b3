import { Fragment, useLayoutEffect, useState, type ReactNode } from 'react';

import { useAuth } from '../../core/session/authContext';
import { useHolder } from '../../core/session/holder';
import { useScreenHeader } from './screenRoles';

/**
 * A screen that a member has used starts afresh for whoever holds the phone next, and its header names nothing of the last
 * one's. A guest's goes on when somebody signs in: they came for something.
 */
export function ScreenOfTurn({ children }: { children: ReactNode }) {
  const { turn } = useHolder();
  const { status, isAuthModalOpen } = useAuth();
  const [start, setStart] = useState(0);
  const [membersTurn, setMembersTurn] = useState<number | null>(null);
  if (membersTurn === null) {
    if (status === 'authenticated') setMembersTurn(turn);
  } else if (membersTurn !== turn && !isAuthModalOpen) {
    // The sheet on which they sign in may be this screen's own, and still has to do what they came for.
    setMembersTurn(null);
    setStart(start + 1);
  }
  return (
    <Fragment key={start}>
      {start > 0 && <ForgottenTitle />}
      {children}
    </Fragment>
  );
}

/** Stands before the page, which may say its title at once. */
function ForgottenTitle() {
  const header = useScreenHeader();
  useLayoutEffect(() => {
    header?.forgetTitle?.();
  }, [header]);
  return null;
}
