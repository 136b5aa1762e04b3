import { useEffect, useEffectEvent } from 'react';

import { SessionTransferRunner } from '../../auth/transfer/SessionTransferRunner';
import { useNotice } from '../../chrome/sheets/notice';
import { logger } from '../../core/logger';
import { useAuth } from '../../core/session/authContext';
import {
  hasPendingMagicLink,
  receiveUnclaimedMagicLinks,
  takeMagicLinkToken,
} from '../../navigation/signInLinks';

/**
 * Takes the sign-in links that no open screen has taken; the sign-in sheet then finds the link by itself. Beside it runs
 * the other sign-in that comes by a link, from the maker's older app.
 */
export function MagicLinkReceiver() {
  const { status } = useAuth();
  const { openSignIn } = useNotice();

  const handlePending = useEffectEvent(() => {
    // While the session is being restored nobody knows whether the link is still wanted: it waits.
    if (!hasPendingMagicLink() || status === 'loading') return;
    if (status !== 'authenticated') {
      openSignIn();
      return;
    }
    takeMagicLinkToken();
    logger.trace('MagicLink', 'a sign-in link arrived for a member already signed in; ignored');
  });

  useEffect(() => {
    handlePending();
    return receiveUnclaimedMagicLinks(() => handlePending());
  }, [status, openSignIn]);

  return <SessionTransferRunner />;
}
