import { asyncStore } from '../../device/asyncStore';
import { randomId } from '../../device/randomId';
import { logger } from '../logger';

export const DEVICE_TOKEN_SEPARATOR = '_';
export const DEVICE_VALUE_MIN_LENGTH = 8;
export const DEVICE_VALUE_MAX_LENGTH = 128;

const LOG = 'DeviceId';
const KEY = 'tavorin:playback-device-id';

/** The device's stored value: an id of its own making, or the backend's signed token, whose payload is the id. */
let cached: string | undefined;
let mintInFlight: Promise<string | null> | undefined;
/** Serves while the store can't be read: what it holds may be a signed token, and that is never overwritten. */
let idForNow: string | undefined;

export function isSignedDeviceToken(value: string): boolean {
  const token = value.trim();
  const at = token.lastIndexOf(DEVICE_TOKEN_SEPARATOR);
  return at > 0 && at < token.length - 1;
}

export function deviceTokenPayload(value: string): string {
  const token = value.trim();
  return isSignedDeviceToken(token) ? token.slice(0, token.lastIndexOf(DEVICE_TOKEN_SEPARATOR)) : token;
}

export function isUsableDeviceValue(value: unknown): value is string {
  return (
    typeof value === 'string' &&
    value.length >= DEVICE_VALUE_MIN_LENGTH &&
    value.length <= DEVICE_VALUE_MAX_LENGTH
  );
}

export function isWellFormedDeviceValue(value: unknown): value is string {
  return (
    isUsableDeviceValue(value) &&
    isUsableDeviceValue(value.trim()) &&
    (!value.includes(DEVICE_TOKEN_SEPARATOR) || isSignedDeviceToken(value))
  );
}

type Stored = { value: string | null; readable: boolean };

async function readStored(): Promise<Stored> {
  if (cached !== undefined) return { value: cached, readable: true };
  try {
    const stored = await asyncStore.getItem(KEY);
    if (!isWellFormedDeviceValue(stored)) return { value: null, readable: true };
    cached = stored.trim();
    return { value: cached, readable: true };
  } catch (failure) {
    logger.warn(LOG, 'device id unreadable; treated as absent', failure);
    return { value: null, readable: false };
  }
}

export async function readStoredDeviceValue(): Promise<string | null> {
  return (await readStored()).value;
}

/** False when the value was refused or not written. A signed token only gives way to another one. */
export async function storeDeviceValue(value: string): Promise<boolean> {
  if (cached !== undefined && isSignedDeviceToken(cached) && !isSignedDeviceToken(value)) return false;
  cached = value.trim();
  try {
    await asyncStore.setItem(KEY, cached);
    return true;
  } catch (failure) {
    logger.warn(LOG, 'device id not persisted; this launch only', failure);
    return false;
  }
}

export async function clearStoredDeviceValue(): Promise<boolean> {
  cached = undefined;
  idForNow = undefined;
  mintInFlight = undefined;
  try {
    await asyncStore.removeItem(KEY);
    return true;
  } catch (failure) {
    logger.warn(LOG, 'device id discard failed', failure);
    return false;
  }
}

function usablePayload({ value }: Stored): string | null {
  const payload = value === null ? null : deviceTokenPayload(value);
  return isUsableDeviceValue(payload) ? payload : null;
}

async function mintDeviceId(): Promise<string | null> {
  try {
    const stored = await readStored();
    const payload = usablePayload(stored);
    if (payload !== null) return payload;
    if (!stored.readable) return (idForNow ??= randomId());
    const id = idForNow ?? randomId();
    return (await storeDeviceValue(id)) ? id : null;
  } catch (failure) {
    logger.warn(LOG, 'device id mint failed; playback unmetered', failure);
    return null;
  }
}

/** The id that tells the backend which device asks. Callers that ask at the same time get the same one. */
export async function getPlaybackDeviceId(): Promise<string | null> {
  const payload = usablePayload(await readStored());
  if (payload !== null) return payload;
  if (!mintInFlight) {
    const mint = mintDeviceId().finally(() => {
      if (mintInFlight === mint) mintInFlight = undefined;
    });
    mintInFlight = mint;
  }
  return mintInFlight;
}
