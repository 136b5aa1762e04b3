import { ApiError } from '../../core/errors';
import { logger } from '../../core/logger';
import type { AuthContextValue } from '../../core/session/authContext';
import { hasEverAuthenticated } from '../../core/session/sessionCookie';
import type { SessionTransferReturn } from '../../navigation/sessionTransferLinks';
import { redeemSessionTransfer } from '../authApi';
import { traceAnswer } from './transferStart';
import { clearPendingTransfer, markTransferDone, readPendingTransfer } from './transferStore';

const LOG = 'SessionTransfer';

type Auth = Pick<AuthContextValue, 'readLiveAuth' | 'completeLogin'>;

/** What became of the older app's answers. `ignored` ones were not asked for. */
export type TransferOutcome = 'ignored' | 'signedIn' | 'notSignedIn';

export async function takeTransferReturns(
  returns: readonly SessionTransferReturn[],
  auth: Auth,
): Promise<TransferOutcome> {
  const pending = await readPendingTransfer();
  const answer = pending && returns.find(({ state }) => state === pending.state);
  if (!pending || !answer) {
    logger.trace(LOG, 'a return that matches no pending flow; ignored');
    return 'ignored';
  }
  await clearPendingTransfer();
  const isSignedIn = await follow(answer, pending.verifier, auth);
  return isSignedIn ? 'signedIn' : 'notSignedIn';
}

async function follow(
  answer: SessionTransferReturn,
  verifier: string,
  { readLiveAuth, completeLogin }: Auth,
): Promise<boolean> {
  if (readLiveAuth().status !== 'unauthenticated') {
    logger.trace(LOG, 'a return for a member already signing in or signed in; ignored');
    return false;
  }
  if (hasEverAuthenticated()) {
    await markTransferDone();
    logger.trace(LOG, 'a return on a device that has signed in before; ignored');
    return false;
  }
  if (answer.kind === 'status') {
    if (answer.status === 'signed-out') await markTransferDone();
    traceAnswer(answer.status);
    return false;
  }

  const response = await redeemSessionTransfer(answer.code, verifier).catch((failure: unknown) => {
    const { status = null, errorCode = null } = failure instanceof ApiError ? failure : {};
    logger.warn(LOG, 'carry-over redeem refused', { status, errorCode });
    return null;
  });
  if (!response) return false;
  await markTransferDone();
  try {
    await completeLogin(response);
  } catch {
    logger.warn(LOG, 'carry-over sign-in did not complete');
  }
  return readLiveAuth().status === 'authenticated';
}
