/*
 * Listens for links that carry a provider's answer, both the one that launched the app and those
 * that arrive while it runs. Each is checked against the saved pending flow; a success is
 * exchanged for a session, and the result is stashed and offered to an open form. The launch flag
 * and the claims live outside the hook, so they outlast a remount.
 */
import { useEffect, useEffectEvent } from 'react';

import { logger } from '../../core/logger';
import { useAuth } from '../../core/session/authContext';
import type { LoginResponse } from '../../core/session/member';
import { initialLink, onIncomingLink } from '../../device/incomingLink';
import {
  isOAuthCallbackUrl,
  parseOAuthCallback,
  stateMatches,
  type OAuthCallback,
} from '../../navigation/oauthCallback';
import { exchangeNativeSession } from '../authApi';
import { clearPendingFlow, readPendingFlow } from './pendingFlow';
import { claimRedeem, releaseRedeem } from './redeemClaim';
import { offerResumableOAuthOutcome, stashResumableOAuthOutcome } from './resumableOutcome';

const LOG = 'oauth';

/** The link that started the app is looked at once in each run. */
let launchLinkSeen = false;

/**
 * Finishes a browser sign-in whose answer comes as a link: the browser was left too early, or the app didn't live
 * through the visit. What came of it goes to the open sign-in form, or to the one that `onNeedsAuthScreen` opens.
 */
export function useOAuthCallback({ onNeedsAuthScreen }: { onNeedsAuthScreen?: () => void } = {}): void {
  const { completeLogin } = useAuth();

  // Stash first, then offer: a listener takes the outcome from the stash as soon as it is called.
  const handOver = (callback: OAuthCallback, response?: LoginResponse) => {
    stashResumableOAuthOutcome(callback, response);
    if (!offerResumableOAuthOutcome()) onNeedsAuthScreen?.();
  };

  const redeem = async (callback: Extract<OAuthCallback, { kind: 'success' }>, verifier: string) => {
    // The claim comes before the first await, so a second delivery of the code cannot slip in
    // between.
    if (!claimRedeem(callback.code)) return;
    try {
      const response = await exchanged(callback.code, verifier);
      if (!response) return handOver({ kind: 'error', code: 'OAUTH_FAILED', state: callback.state });
      // The exchange has already succeeded here, so a failure in this step is only logged and the
      // sign-in still goes on.
      await completeLogin(response).catch((failure) => {
        logger.warn(LOG, 'cold-start post-login refresh failed; session is still valid', failure);
      });
      handOver(callback, response);
    } finally {
      // This frees the way for other codes; the one just used stays claimed.
      releaseRedeem();
    }
  };

  // As an effect event it sees the latest props and login function, although the effect below runs
  // once per mount.
  const take = useEffectEvent(async (url: string | null) => {
    if (!url || !isOAuthCallbackUrl(url)) return;
    const pending = await readPendingFlow();
    if (!pending) return;
    const callback = parseOAuthCallback(url);
    // A mismatch keeps the pending flow, so a stray link cannot end a sign-in that is still under
    // way.
    if (!stateMatches(pending.state, callback.state)) {
      logger.warn(LOG, 'callback state did not match a pending flow; ignoring');
      return;
    }
    if (callback.kind === 'success') return redeem(callback, pending.verifier);
    await clearPendingFlow();
    handOver(callback);
  });

  useEffect(() => {
    let mounted = true;
    const takeLaunchLink = async () => {
      const url = await initialLink();
      // Checked after the wait: a hook unmounted meanwhile leaves the flag unset, and the next
      // mount can still look at the link.
      if (!mounted || launchLinkSeen) return;
      launchLinkSeen = true;
      await take(url);
    };
    takeLaunchLink().catch((failure) => logger.warn(LOG, 'getInitialURL failed', failure));
    const stop = onIncomingLink((url) => mounted && void take(url));
    return () => {
      mounted = false;
      stop();
    };
  }, []);
}

async function exchanged(code: string, verifier: string): Promise<LoginResponse | null> {
  try {
    return await exchangeNativeSession(code, verifier);
  } catch (failure) {
    logger.warn(LOG, 'cold-start exchange failed', failure);
    return null;
  } finally {
    // The flow is cleared whether the exchange worked or failed, and before the caller hands
    // anything over.
    await clearPendingFlow();
  }
}
