import { APP_PACKAGE_HEADER, registeredLumoraIdentity } from '../app/appIdentity';
import { SessionPersistenceError } from '../errors';
import { logger } from '../logger';
import { hasSession, ready, sessionCookieHeader, sessionReadFailed } from '../session/sessionCookie';
import { getPlaybackDeviceId } from './deviceIdentity';
import { appUserAgent, DEVICE_ID_HEADER } from './requestIdentity';

export const REWARDED_ADS_HEADER = 'X-Tavorin-Rewarded-Ads';
export const GUEST_COUNT_HEADER = 'X-Tavorin-Guest-Count';

type HeaderFacts = {
  acceptLanguage: string;
  callerHeaders?: Record<string, string>;
  multipart: boolean;
  auth: boolean;
  deviceToken?: string;
  omitDeviceHeader: boolean;
  rewardedAds: boolean;
  guestCountConsent: boolean;
};

export async function requestHeaders(facts: HeaderFacts): Promise<Record<string, string>> {
  const { auth, multipart, callerHeaders, guestCountConsent } = facts;
  const headers: Record<string, string> = {
    Accept: 'application/json',
    'Accept-Language': facts.acceptLanguage,
    ...callerHeaders,
  };
  if (!multipart) headers['Content-Type'] = 'application/json';
  if (auth) {
    const cookie = await storedSession();
    if (cookie) headers.Cookie = cookie;
  }

  own(
    headers,
    DEVICE_ID_HEADER,
    facts.omitDeviceHeader ? null : (facts.deviceToken ?? (await playbackDeviceId())),
  );
  own(headers, 'User-Agent', appUserAgent());
  own(headers, APP_PACKAGE_HEADER, registeredLumoraIdentity()?.package);
  own(headers, REWARDED_ADS_HEADER, facts.rewardedAds ? '1' : null);
  own(headers, GUEST_COUNT_HEADER, guestCountConsent && (await isKnownGuest(auth)) ? 'consented' : null);
  return headers;
}

/** Only the client says who sends: whatever a caller wrote under this name, in any case, goes. */
function own(headers: Record<string, string>, name: string, value: string | null | undefined): void {
  for (const key of Object.keys(headers)) {
    if (key.toLowerCase() === name.toLowerCase()) delete headers[key];
  }
  if (value) headers[name] = value;
}

async function storedSession(): Promise<string | null> {
  await ready();
  if (sessionReadFailed()) await ready();
  if (sessionReadFailed())
    throw new SessionPersistenceError('The stored session could not be read on this device');
  return sessionCookieHeader();
}

async function playbackDeviceId(): Promise<string | null> {
  try {
    return await getPlaybackDeviceId();
  } catch (error) {
    logger.warn('API', 'device id unreadable; the request goes without it', error);
    return null;
  }
}

async function isKnownGuest(storeWasRead: boolean): Promise<boolean> {
  if (!storeWasRead && !sessionReadFailed()) await ready();
  return !sessionReadFailed() && !hasSession();
}
