import { logger } from '../logger';
import { fields } from '../narrow';
import { apiPost } from './apiClient';
import {
  clearStoredDeviceValue,
  isSignedDeviceToken,
  isUsableDeviceValue,
  readStoredDeviceValue,
  storeDeviceValue,
} from './deviceIdentity';

/** Shared by everybody who asks while it runs: one device never gets two tokens. */
let minting: Promise<string | null> | null = null;

/** The token that names this device to the download requests, if it has one already. */
export async function readDownloadDeviceToken(): Promise<string | null> {
  const stored = await readStoredDeviceValue();
  return stored !== null && isSignedDeviceToken(stored) ? stored : null;
}

/** Asks the backend for a token when the device has none; null when that failed. */
export async function getDownloadDeviceToken(): Promise<string | null> {
  const stored = await readStoredDeviceValue();
  if (stored !== null && isSignedDeviceToken(stored)) return stored;
  if (minting) return minting;

  const mint = mintToken(stored).finally(() => {
    if (minting === mint) minting = null;
  });
  minting = mint;
  return mint;
}

/** Forgets a token that the backend refused. */
export async function discardDownloadDeviceToken(): Promise<void> {
  minting = null;
  await clearStoredDeviceValue();
}

async function mintToken(plainId: string | null): Promise<string | null> {
  try {
    const answer = await apiPost(
      '/library/downloads/device-token',
      plainId === null ? undefined : { supersedesDeviceId: plainId },
      { auth: true, omitDeviceHeader: true, changesNothing: true },
    );
    const token = fields(answer)?.deviceToken;
    if (typeof token !== 'string' || !isUsableDeviceValue(token) || !isSignedDeviceToken(token)) return null;
    await storeDeviceValue(token);
    return token;
  } catch (error) {
    logger.warn('DownloadDeviceToken', 'device token mint failed', error);
    return null;
  }
}
