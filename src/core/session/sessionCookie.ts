import { currentAppState } from '../../device/appState';
import { isCookieJarAvailable } from '../../device/nativeCore';
import { secureStore } from '../../device/secureStore';
import { settings } from '../app/settings';
import { logger } from '../logger';
import { isMissingNativeModule } from '../reporting/onceReports';
import { openCookieJar } from './cookieJar';

export const SESSION_COOKIE_NAME = 'TAVORIN_SESSION';
export const API_ORIGIN = /^https?:\/\/[^/]*/i.exec(settings.apiBaseUrl)?.[0] ?? settings.apiBaseUrl;
export const UNREADABLE_SESSION_AFTER_FAILURES = 3;

/** The requests whose answers start or renew a session. */
export const SESSION_MINT_PATH = {
  magicLinkVerifyCode: '/auth/magic-link/verify-code',
  magicLinkVerify: '/auth/magic-link/verify',
  phoneVerify: '/auth/phone/verify',
  twoFactorVerify: '/auth/2fa/verify',
  oauthNativeExchange: '/auth/oauth2/native/exchange',
  sessionTransferRedeem: '/auth/session-transfer/redeem',
  googleNative: '/auth/oauth2/google/native',
  appleNative: '/auth/oauth2/apple/native',
  linkEmailVerify: '/auth/oauth2/link/email/verify',
  linkConfirm: '/auth/oauth2/link/confirm',
  verificationVerifyCode: '/auth/verification/verify-code',
  tokenRefresh: '/auth/token/refresh',
} as const;
export const SESSION_MINT_PATHS: readonly string[] = Object.values(SESSION_MINT_PATH);

const LOG = 'session-store';
const COOKIE_KEY = 'tavorin.session.cookie';
const EVER_AUTHENTICATED_KEY = 'tavorin.session.everAuthenticated';

const jar = openCookieJar(API_ORIGIN, SESSION_COOKIE_NAME);

let cookie: string | undefined;
let everAuthenticated = false;
let sharedRead: Promise<void> | undefined;
/** Raised by each harvest and each clear: a read that began before one must not put the old cookie back. */
let generation = 0;
let readFailed = false;
let hasRead = false;
let failures = 0;
let unreadableReported = false;
let persistFailureReported = false;
let mintsInFlight = 0;

/** The one read of the stored session. A failed one is dropped, so that the next caller starts afresh. */
export function ready(): Promise<void> {
  if (!sharedRead) {
    const startedAt = generation;
    sharedRead = readStored(startedAt)
      .catch((failure: unknown) => noteFailedRead(startedAt, failure))
      // A key store that can't be read must not keep anybody from signing in anew.
      .then(() => jar.configure(sessionMintRequestPaths(settings.apiBaseUrl)));
  }
  return sharedRead;
}

async function readStored(startedAt: number): Promise<void> {
  const [stored, flag] = await Promise.all([
    secureStore.getItem(COOKIE_KEY),
    secureStore.getItem(EVER_AUTHENTICATED_KEY),
  ]);
  if (generation === startedAt) {
    cookie = stored?.trim() || undefined;
    everAuthenticated = flag === 'true';
  }
  if (flag === 'true') everAuthenticated = true;
  hasRead = true;
  unreadableReported = false;
  endFailures();
  isMissingNativeModule('native-core', isCookieJarAvailable());
}

function noteFailedRead(startedAt: number, failure: unknown): void {
  if (generation !== startedAt) return;
  sharedRead = undefined;
  cookie = undefined;
  failures += 1;
  const givesUp = failures >= UNREADABLE_SESSION_AFTER_FAILURES && currentAppState() === 'active';
  readFailed = !givesUp;
  if (!givesUp) {
    logger.warn(LOG, 'could not read the persisted session; will retry', failure);
  } else if (!unreadableReported) {
    unreadableReported = true;
    logger.error(LOG, 'the persisted session cannot be read; continuing signed out so sign-in works', {
      error: failure,
      failures,
    });
  }
}

function endFailures(): void {
  readFailed = false;
  failures = 0;
}

export function sessionReadFailed(): boolean {
  return readFailed;
}

export function hasReadStoredSession(): boolean {
  return hasRead;
}

/** The `Cookie` header of a member's requests. */
export function sessionCookieHeader(): string | null {
  return cookie === undefined ? null : `${SESSION_COOKIE_NAME}=${cookie}`;
}

export function hasSession(): boolean {
  return cookie !== undefined;
}

/** Whether this device ever kept a session. */
export function hasEverAuthenticated(): boolean {
  return everAuthenticated;
}

/** Takes over the cookie that the answer of a sign-in brought; false when it brought none. */
export async function harvestAfterAuth(): Promise<boolean> {
  const value = jar.captured();
  if (value !== undefined) {
    cookie = value;
    generation += 1;
    endFailures();
    sharedRead = Promise.resolve();
    await persist(value);
  }
  jar.empty();
  return value !== undefined;
}

async function persist(value: string): Promise<void> {
  try {
    await secureStore.setItem(COOKIE_KEY, value, 'whileUnlocked');
    if (everAuthenticated) return;
    everAuthenticated = true;
    await secureStore.setItem(EVER_AUTHENTICATED_KEY, 'true', 'whileUnlocked');
  } catch (failure) {
    const level = persistFailureReported ? 'warn' : 'error';
    persistFailureReported = true;
    logger[level](LOG, 'failed to persist the session cookie — it will not survive a restart', failure);
  }
}

/** Forgets the session; false when its stored copy could not be removed. */
export async function clearSession(): Promise<boolean> {
  cookie = undefined;
  generation += 1;
  endFailures();
  const removed = await removeStored();
  jar.empty();
  return removed;
}

async function removeStored(): Promise<boolean> {
  try {
    await secureStore.removeItem(COOKIE_KEY);
    return true;
  } catch (failure) {
    logger.warn(LOG, 'failed to delete the persisted session; overwriting instead', failure);
  }
  try {
    await secureStore.setItem(COOKIE_KEY, '', 'whileUnlocked');
    return true;
  } catch (failure) {
    const message = 'could not remove the persisted session — the next launch will read a dead cookie';
    logger.error(LOG, message, failure);
    return false;
  }
}

/** Empties the jar, but never under a sign-in whose cookie is still to be harvested. */
export async function purgeNativeJar(): Promise<void> {
  if (mintsInFlight === 0) jar.empty();
}

/** Marks a request that starts a session; call the answer once its cookie is harvested or given up. */
export function beginSessionMint(): () => void {
  let ended = false;
  mintsInFlight += 1;
  return () => {
    if (ended) return;
    ended = true;
    mintsInFlight -= 1;
  };
}

export function sessionMintRequestPaths(baseUrl: string): string[] {
  const basePath = baseUrl.replace(/^[a-z][a-z\d+.-]*:\/\/[^/]*/i, '').replace(/\/+$/, '');
  return SESSION_MINT_PATHS.map((path) => basePath + path);
}
