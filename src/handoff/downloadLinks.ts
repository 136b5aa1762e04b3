/*
 * Asks the server for a title's files and for a temporary link to one of them. Both calls go
 * through `requestAsDevice`, which adds the device token and handles a refused one, and their
 * untyped answers are then narrowed field by field. A refusal by the server reaches the caller as
 * the API's error, an unreadable answer as a TypeError.
 */
import { api, type ApiRequestOptions } from '../core/api/apiClient';
import { discardDownloadDeviceToken, getDownloadDeviceToken } from '../core/api/downloadDeviceToken';
import { ApiError } from '../core/errors';
import { fields, flag, link, listOf, number, shaped, text } from '../core/narrow';

/** A title's files: which there are, and a link to one of them for a while. */

export type DownloadEntitlement = {
  remainingToday?: number;
  dailyCap?: number;
  /** An ad can add one more download today. */
  rewardedBonusAvailable?: boolean;
};

export type DownloadLinkGrant = {
  link: { url: string; expiresAt: string };
  entitlement?: DownloadEntitlement;
};

/** The first of a title's encodes is the one that is served when none is named. */
export type DownloadEncode = { contentVideoId: string; heightPx?: number | null; language?: string | null };

/**
 * The values are compared with the error codes in server answers, so they must match the server's
 * spelling exactly; the keys are free to change.
 */
export const PLAYBACK_ERROR_CODES = {
  CONCURRENCY_LIMIT: 'PLAYBACK_CONCURRENCY_LIMIT',
  DOWNLOAD_CAP_REACHED: 'CATALOG_DOWNLOAD_CAP_REACHED',
  WATCH_CAP_REACHED: 'CATALOG_WATCH_CAP_REACHED',
  DOWNLOAD_RENEWAL_REFUSED: 'CATALOG_DOWNLOAD_RENEWAL_REFUSED',
  DEVICE_REVOKED: 'PLAYBACK_DEVICE_REVOKED',
  ACCOUNT_SUSPENDED: 'ACCOUNT_SUSPENDED',
  DOWNLOAD_GRANT_REQUIRED: 'PLAYBACK_DOWNLOAD_GRANT_REQUIRED',
  DEVICE_TOKEN_REQUIRED: 'PLAYBACK_DEVICE_TOKEN_REQUIRED',
  DOWNLOAD_DEVICE_ID_REQUIRED: 'DOWNLOAD_DEVICE_ID_REQUIRED',
  DOWNLOAD_DEVICE_TOKEN_INVALID: 'DOWNLOAD_DEVICE_TOKEN_INVALID',
} as const;

export const DOWNLOAD_UNAVAILABLE_CODE = 'CATALOG_DOWNLOAD_UNAVAILABLE';
export const DOWNLOAD_CAP_REACHED_CODE = PLAYBACK_ERROR_CODES.DOWNLOAD_CAP_REACHED;
export const DOWNLOAD_TOKEN_INVALID_CODE = PLAYBACK_ERROR_CODES.DOWNLOAD_DEVICE_TOKEN_INVALID;

export async function mintDownloadLink(
  contentItemId: string,
  contentVideoId?: string | null,
  options?: ApiRequestOptions,
): Promise<DownloadLinkGrant> {
  // Without a chosen file the field is left out altogether, which leaves the choice to the server.
  const body = contentVideoId ? { contentItemId, contentVideoId } : { contentItemId };
  const answer = fields(
    await requestAsDevice('/library/downloads/link', { ...options, method: 'POST', body }),
  );
  const granted = fields(answer?.link);
  const url = link(granted?.url, 'https://');
  // A grant without a usable https address is worthless, so it fails here, whereas a missing
  // expiry is let through as an empty text.
  if (!url) throw new TypeError('a granted link has no address on the web');
  return {
    link: { url, expiresAt: text(granted?.expiresAt) ?? '' },
    entitlement: readEntitlement(answer?.entitlement),
  };
}

/**
 * The id is what a link is later asked for by, so it is required; height and language may be
 * missing.
 */
const encodesFrom = listOf(
  shaped<DownloadEncode>({ contentVideoId: text }, { heightPx: number, language: text }),
);

export async function fetchDownloadEncodes(
  ref: string,
  options?: ApiRequestOptions,
): Promise<DownloadEncode[]> {
  const answer = await requestAsDevice(`/library/downloads/encodes/${encodeURIComponent(ref)}`, {
    ...options,
  });
  const encodes = encodesFrom(answer);
  // An unreadable list throws, so it can't be mistaken for a title without files.
  if (!encodes) throw new TypeError('the list of files is unreadable');
  return encodes;
}

export function readEntitlement(value: unknown): DownloadEntitlement | undefined {
  // No object means no entitlement at all, which differs from one whose fields are missing.
  const given = fields(value);
  return (
    given && {
      remainingToday: number(given.remainingToday),
      dailyCap: number(given.dailyCap),
      rewardedBonusAvailable: flag(given.rewardedBonusAvailable),
    }
  );
}

/** A refused device token is replaced once; without any, the request names no device at all. */
async function requestAsDevice(path: string, options: ApiRequestOptions): Promise<unknown> {
  // Reads the token anew on each run, so the second attempt picks up the replacement. The device
  // fields are spread after the caller's options and win over them.
  const attempt = async () => {
    const deviceToken = await getDownloadDeviceToken();
    const device = deviceToken ? { deviceToken } : { omitDeviceHeader: true };
    return api(path, { ...options, ...device, expectBody: true });
  };
  try {
    // The `await` is needed: a bare return would let the rejection pass by this catch.
    return await attempt();
  } catch (error) {
    // Other errors go straight to the caller, as does a failure of the second attempt, so this
    // can't loop.
    if (!(error instanceof ApiError) || error.errorCode !== DOWNLOAD_TOKEN_INVALID_CODE) throw error;
    await discardDownloadDeviceToken();
    return attempt();
  }
}
