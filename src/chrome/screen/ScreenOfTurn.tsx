import { Fragment, useLayoutEffect, useState, type ReactNode } from 'react';

import { useAuth } from '../../core/session/authContext';
import { useHolder } from '../../core/session/holder';
import { useScreenHeader } from './screenRoles';

/** A screen starts afresh for whoever holds the phone next, and its header names nothing of the last one's. */
export function ScreenOfTurn({ children }: { children: ReactNode }) {
  const { turn } = useHolder();
  const { isAuthModalOpen } = useAuth();
  const [first] = useState(turn);
  const [shown, setShown] = useState(turn);
  // The sheet on which they sign in may be this screen's own, and still has to do what they came for.
  if (shown !== turn && !isAuthModalOpen) setShown(turn);
  return (
    <Fragment key={shown}>
      {shown !== first && <ForgottenTitle />}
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
