import { apiPost, type ApiRequestOptions } from '../core/api/apiClient';
import { readDownloadDeviceToken } from '../core/api/downloadDeviceToken';
import { SessionPersistenceError } from '../core/errors';
import { logger } from '../core/logger';
import { fields } from '../core/narrow';
import { isTwoFactorRequired, type LoginResponse } from '../core/session/member';
import {
  beginSessionMint,
  harvestAfterAuth,
  hasSession,
  purgeNativeJar,
  type SESSION_MINT_PATH,
} from '../core/session/sessionCookie';

export type HarvestOptions = {
  /** The call may leave the held session as it is. */
  rotationOnly?: boolean;
};

type MintPath = (typeof SESSION_MINT_PATH)[keyof typeof SESSION_MINT_PATH];

/** Runs a call that starts a session and keeps its cookie. Without a cookie to keep, nobody is signed in. */
export async function withHarvest(
  call: () => Promise<unknown>,
  options: HarvestOptions = {},
): Promise<LoginResponse> {
  const endMint = beginSessionMint();
  let answer: LoginResponse;
  try {
    answer = (fields(await call()) ?? {}) as LoginResponse;
  } catch (failure) {
    endMint();
    await purgeNativeJar();
    throw failure;
  }
  try {
    await harvestOrThrow(answer, options);
  } finally {
    endMint();
  }
  return answer;
}

export async function harvestOrThrow(
  answer: LoginResponse,
  { rotationOnly = false }: HarvestOptions = {},
): Promise<void> {
  if ((await harvestAfterAuth()) || isTwoFactorRequired(answer) || (rotationOnly && hasSession())) return;
  logger.error('auth', 'endpoint minted no session cookie this device could keep');
  throw new SessionPersistenceError();
}

export function postForSession(
  path: MintPath,
  body: unknown,
  { rotationOnly, ...options }: HarvestOptions & ApiRequestOptions = {},
): Promise<LoginResponse> {
  return withHarvest(async () => apiPost(path, body, { ...options, ...(await signInDeviceOptions()) }), {
    rotationOnly,
  });
}

export async function signInDeviceOptions(): Promise<ApiRequestOptions> {
  try {
    const deviceToken = await readDownloadDeviceToken();
    if (deviceToken) return { harvestsSession: true, deviceToken };
  } catch (failure) {
    logger.warn('auth', 'download device token unreadable; the sign-in goes without it', failure);
  }
  return { harvestsSession: true };
}
