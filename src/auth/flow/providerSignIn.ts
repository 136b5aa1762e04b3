/*
 * Signs a person in through an outside provider and leads the flow to wherever the answer points.
 * Google is first asked for an ID token on the phone; if that is unavailable, or for another
 * provider, the browser gives an outcome that takeOutcome sorts. A success is redeemed with the
 * stored verifier, while second factors, links and refusals become steps or messages. Outcomes
 * that waited outside the flow enter through takeWaitingOutcome.
 */
import { ApiError } from '../../core/errors';
import { logger } from '../../core/logger';
import { entryOf, flag, text } from '../../core/narrow';
import { isTwoFactorRequired } from '../../core/session/member';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

import { exchangeNativeSession, signInWithGoogleIdToken } from '../authApi';
import { startNativeOAuth, type BrowserOutcome } from '../oauth/browserFlow';
import { requestGoogleIdToken } from '../oauth/googleIdToken';
import { clearPendingFlow, readPendingFlow, type OAuthProvider } from '../oauth/pendingFlow';
import { claimRedeem, releaseRedeem } from '../oauth/redeemClaim';
import { takeResumableOAuthOutcome } from '../oauth/resumableOutcome';
import type { SignInFlow } from './signInFlow';
import { askSecondFactor } from './verify';

/**
 * Gives the last part of a translation key: OAUTH_INVALID_SCOPE leads to
 * auth.oauth.errorCodes.invalidScope. A code that isn't listed reads as 'failed'.
 */
const ERROR_WORDS: Readonly<Record<string, string>> = {
  OAUTH_ACCESS_DENIED: 'accessDenied',
  OAUTH_INVALID_REQUEST: 'invalidRequest',
  OAUTH_UNAUTHORIZED_CLIENT: 'unauthorizedClient',
  OAUTH_INVALID_SCOPE: 'invalidScope',
  OAUTH_SERVER_ERROR: 'serverError',
  OAUTH_TEMPORARILY_UNAVAILABLE: 'temporarilyUnavailable',
  OAUTH_FAILED: 'failed',
  OAUTH_EMAIL_REQUIRED: 'emailRequired',
  OAUTH_ALREADY_LINKED: 'alreadyLinked',
  OAUTH_LINKED_OTHER_ACCOUNT: 'linkedOtherAccount',
  OAUTH_PROVIDER_ALREADY_CONNECTED: 'providerAlreadyConnected',
  OAUTH_LINK_NOT_FOUND: 'linkNotFound',
};

/**
 * 'github' becomes 'GitHub', an unlisted 'example' becomes 'Example', and a missing provider gives
 * an empty text.
 */
export function providerLabel(provider?: string | null): string {
  if (!provider) return '';
  return { google: 'Google', github: 'GitHub' }[provider] ?? provider[0]!.toUpperCase() + provider.slice(1);
}

export function oauthErrorMessage(locale: LocaleCode, code: string): string {
  return t(locale, `auth.oauth.errorCodes.${entryOf(ERROR_WORDS, code) ?? 'failed'}`);
}

/** Google is asked on the phone itself where that works, everybody else in the browser. */
export function signInWithProvider(flow: SignInFlow, provider: OAuthProvider): Promise<void> {
  return flow.run(async () => {
    flow.change({ retryProvider: null, busyProvider: provider });
    try {
      const isDone = provider === 'google' && (await signInOnPhone(flow));
      if (!isDone) await takeOutcome(flow, await startNativeOAuth({ provider }), provider);
    } catch (error) {
      await showFailure(flow, error);
    } finally {
      flow.change({ busyProvider: null });
    }
  });
}

/** False: the phone can't tell who its Google user is. */
async function signInOnPhone(flow: SignInFlow): Promise<boolean> {
  const google = await requestGoogleIdToken();
  // Of the statuses, 'unavailable' alone lets the browser open. The others but 'ok' count as dealt
  // with, so no second attempt starts by itself.
  if (google.status === 'unavailable') return false;
  if (google.status === 'failed') sayUnexpected(flow);
  if (google.status !== 'ok') return true;
  try {
    const answer = await signInWithGoogleIdToken(google.idToken, google.nonce);
    if (isTwoFactorRequired(answer))
      askSecondFactor(flow, answer, 'unparseable 2FA challenge on a native ID-token sign-in');
    else await flow.finishSignIn(answer, 'generic');
  } catch (error) {
    // The need for a link arrives as an error with the token in its metadata. Without a readable
    // token the error is thrown on, and signInWithProvider shows it.
    const isLinkNeeded = error instanceof ApiError && error.errorCode === 'OAUTH_LINK_REQUIRED';
    const { linkToken, provider, hasPassword } = (isLinkNeeded && error.metadata) || {};
    const token = text(linkToken);
    if (!token) throw error;
    askForLink(flow, token, text(provider) ?? null, flag(hasPassword) ?? null);
  }
  return true;
}

/** Goes on with what the provider answered, whichever way it reached the app. */
export async function takeOutcome(
  flow: SignInFlow,
  outcome: BrowserOutcome,
  provider: OAuthProvider | null = null,
): Promise<void> {
  const { locale, auth } = flow.surroundings();
  switch (outcome.kind) {
    case 'cancelled':
      return;
    case 'timed_out':
      flow.change({ retryProvider: provider, formError: t(locale, 'auth.oauth.error.description') });
      return;
    case 'success':
      return redeem(flow, outcome.code);
    case 'unknown':
      logger.warn('AuthFlow', 'OAuth callback matched no known outcome');
      return;
  }
  // The outcomes that get this far end the attempt, so its stored flow is dropped. A success has
  // returned above, because redeem still needs the verifier.
  await clearPendingFlow();
  // The flow may have been closed during the wait.
  if (!flow.isOpen()) return;
  if (outcome.kind === 'two_factor') {
    const { challengeToken } = outcome;
    // The outcome brings a token but no methods, so 'totp' is assumed and methodsKnown marks it as
    // an assumption.
    const challenge = { challengeToken, methods: ['totp'], methodsKnown: false };
    auth.setTwoFactorChallenge(challenge);
    flow.change({ step: 'two_factor', challenge, code: '' });
  } else if (outcome.kind === 'link_required') {
    askForLink(flow, outcome.linkToken, outcome.provider, outcome.hasPassword);
  } else if (outcome.code !== 'OAUTH_ACCESS_DENIED') {
    // OAUTH_ACCESS_DENIED doesn't get here, so whoever declined at the provider sees no error.
    flow.change({ formError: oauthErrorMessage(locale, outcome.code) });
  }
}

/** The app's own listener hears of the same code: whoever claims it first redeems it. */
async function redeem(flow: SignInFlow, code: string) {
  if (!claimRedeem(code)) return;
  try {
    const pending = await readPendingFlow();
    if (!pending) {
      const { locale } = flow.surroundings();
      flow.change({ formError: t(locale, 'auth.oauth.errorCodes.linkNotFound') });
      return;
    }
    // The stored flow is cleared whether the exchange succeeds or fails, and before the sign-in is
    // finished, so a verifier isn't kept for a second exchange.
    const answer = await exchangeNativeSession(code, pending.verifier).finally(clearPendingFlow);
    await flow.finishSignIn(answer, 'generic');
  } finally {
    // The early return for a refused claim stands before the try, so a claim held by somebody else
    // isn't released here.
    releaseRedeem();
  }
}

/** Takes up what reached the app while no sign-in was open, or past the one that is. */
export function takeWaitingOutcome(flow: SignInFlow, isFirst: boolean): void {
  const waiting = takeResumableOAuthOutcome();
  // Asked of the live session, because a finished outcome may have outlasted it. At the first look
  // that leads to the entry step; later deliveries are routed without this check.
  const isSignedIn = () => flow.surroundings().auth.readLiveAuth().status === 'authenticated';
  if (waiting?.callback.kind === 'success' && waiting.response) {
    // The session stands already; only what it still owes is left.
    if (isFirst && !isSignedIn()) flow.change({ step: 'entry' });
    else flow.routeAfterSignIn(waiting.response, 'generic');
    return;
  }
  // The flow may have opened on 'resuming' for an outcome that is gone by now, and it would
  // otherwise be left waiting there.
  if (flow.state.get().step === 'resuming') flow.change({ step: 'entry' });
  // Nobody awaits this call, so its failures have to be caught here.
  if (waiting) void takeOutcome(flow, waiting.callback).catch((error) => showFailure(flow, error));
}

function showFailure(flow: SignInFlow, error: unknown): Promise<void> {
  return flow.fail(error, 'OAuth sign-in failed', (refusal) => {
    flow.change({ step: 'entry' });
    flow.showRefusal(refusal);
  });
}

/**
 * Starts with isMailing false, since sendLinkEmail returns at once while it is true.
 */
function askForLink(flow: SignInFlow, token: string, provider: string | null, hasPassword: boolean | null) {
  const link = { token, provider, hasPassword, isMailing: false, hasCode: false, note: null };
  flow.change({ step: 'oauth_link', link, code: '' });
}

function sayUnexpected(flow: SignInFlow) {
  flow.change({ formError: t(flow.surroundings().locale, 'errors.unexpected') });
}
