/*
 * Runs a sign-in with an outside provider in the phone's browser and returns how it ended.
 * `startNativeOAuth` makes the secrets, saves them as the pending flow, opens the authorize URL
 * and checks the answer's state against its own. The verifier stays out of the URL, which carries
 * only the challenge made with it. Redeeming the code is left to the caller.
 */
import { API_BASE_URL } from '../../core/api/apiClient';
import type { AppId } from '../../core/app/appId';
import { holdOtaReload } from '../../core/app/reloadGuard';
import { logger } from '../../core/logger';
import { frozen } from '../../design/tables/frozen';
import { inAppBrowsers, openSignInBrowser } from '../../device/signInBrowser';
import { parseOAuthCallback, stateMatches, type OAuthCallback } from '../../navigation/oauthCallback';
import { savePendingFlow, type OAuthProvider } from './pendingFlow';
import { nativeRedirectUri } from './redirectUri';
import { createPkcePair, createState } from './secrets';

/**
 * Ten minutes, which is shorter than `PENDING_TTL_MS`, so a late answer still has five minutes in
 * which its flow can be read.
 */
export const OAUTH_TIMEOUT_MS = 600_000;
const PREFERRED_BROWSER = 'com.android.chrome';
const LOG = 'oauth';

export const OAUTH_PROVIDERS: Readonly<Record<AppId, readonly OAuthProvider[]>> = frozen({
  tavorin: ['google'],
  tavorina: ['google', 'github'],
  lumora: ['google'],
});

export type BrowserOutcome = OAuthCallback | { kind: 'timed_out' } | { kind: 'cancelled' };

export function oauthProvidersFor(app: AppId): readonly OAuthProvider[] {
  return OAUTH_PROVIDERS[app];
}

export function buildAuthorizeUrl(
  provider: string,
  redirect: string,
  state: string,
  codeChallenge: string,
): string {
  const query = [
    `redirect=${encodeURIComponent(redirect)}`,
    `state=${encodeURIComponent(state)}`,
    `code_challenge=${encodeURIComponent(codeChallenge)}`,
    'code_challenge_method=S256',
  ];
  return `${API_BASE_URL}/auth/oauth2/authorize/${provider}?${query.join('&')}`;
}

/** Has somebody sign in with an outside provider. Whoever gets the outcome redeems its code and ends the pending flow. */
export async function startNativeOAuth({
  provider,
  now = Date.now,
}: {
  provider: OAuthProvider;
  now?: () => number;
}): Promise<BrowserOutcome> {
  const redirect = nativeRedirectUri();
  const state = await createState();
  const { codeVerifier, codeChallenge } = await createPkcePair();
  // Saved before the browser opens: if the app is ended meanwhile, the verifier is still there to
  // redeem the code.
  await savePendingFlow(codeVerifier, state, provider, now());

  const url = buildAuthorizeUrl(provider, redirect, state, codeChallenge);
  const answer = await inBrowser(url, redirect);
  // Neither this nor a cancelled sign-in clears the pending flow, since its answer may still come
  // as a link.
  if (answer === 'timeout') return { kind: 'timed_out' };
  if (answer === null) return { kind: 'cancelled' };

  const callback = parseOAuthCallback(answer);
  if (stateMatches(state, callback.state)) return callback;
  logger.warn(LOG, 'callback state did not match; rejecting without redeeming');
  return { kind: 'error', code: 'OAUTH_INVALID_REQUEST', state: callback.state };
}

/** A browser that is still open at the deadline stays open; what it answers then arrives as a link. */
async function inBrowser(url: string, redirect: string): Promise<string | null> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const deadline = new Promise<'timeout'>((resolve) => {
    timer = setTimeout(() => resolve('timeout'), OAUTH_TIMEOUT_MS);
  });
  // An update would restart the app while the person is away in the browser.
  const releaseReload = holdOtaReload();
  const session = preferredBrowser().then((browser) => openSignInBrowser(url, redirect, browser));
  try {
    // If the browser call fails, that rejection goes to the caller once the timer and the reload
    // hold are released.
    return await Promise.race([session, deadline]);
  } finally {
    clearTimeout(timer);
    releaseReload();
  }
}

async function preferredBrowser(): Promise<string | undefined> {
  try {
    // Undefined when the preferred browser isn't among those found, which leaves the choice to
    // `openSignInBrowser`.
    return (await inAppBrowsers()).find((name) => name === PREFERRED_BROWSER);
  } catch (failure) {
    logger.debug(LOG, 'could not query custom-tab browsers; using the system default', failure);
    return undefined;
  }
}
