import { Fragment, useLayoutEffect, useState, type ReactNode } from 'react';

import { useHolder } from '../../core/session/holder';
import { useScreenHeader } from './screenRoles';

/** A screen starts afresh for whoever holds the phone next, and its header names nothing of the last one's. */
export function ScreenOfTurn({ children }: { children: ReactNode }) {
  const { turn } = useHolder();
  const [first] = useState(turn);
  return (
    <Fragment key={turn}>
      {turn !== first && <ForgottenTitle />}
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
