/*
 * Sends the requests about downloads, watch progress, track choices, playback devices and playback
 * quality. The calls for single downloads and their list name the device through one helper; the
 * others leave the options as the caller gave them. Answers are unknown and failures reach the
 * caller, except for telemetry, which ends in true or false whatever happens.
 */
import { api, apiDelete, apiGet, apiPost, apiPut, type ApiRequestOptions } from '../core/api/apiClient';
import { fields } from '../core/narrow';

/** Requests about what was watched and downloaded; only the download library has a reader yet. */

type DeviceToken = string | null | undefined;

/**
 * Makes the choice of device explicit: a token is sent along, while null, undefined or an empty
 * one asks for the device header to be left out. Spread last, so it wins over a deviceToken in the
 * caller's options.
 */
const asDevice = (deviceToken: DeviceToken, options?: ApiRequestOptions): ApiRequestOptions => ({
  ...options,
  ...(deviceToken ? { deviceToken } : { omitDeviceHeader: true }),
});

export function fetchDownloadLibrary(
  deviceToken: DeviceToken,
  options?: ApiRequestOptions,
): Promise<unknown> {
  return apiGet('/library/downloads', asDevice(deviceToken, options));
}

export function createDownload(
  request: object,
  deviceToken: DeviceToken,
  options?: ApiRequestOptions,
): Promise<unknown> {
  return apiPost('/library/downloads', request, asDevice(deviceToken, options));
}

export function deleteDownload(
  id: string,
  deviceToken: DeviceToken,
  options?: ApiRequestOptions,
): Promise<unknown> {
  return apiDelete(`/library/downloads/${encodeURIComponent(id)}`, asDevice(deviceToken, options));
}

export function renewDownload(
  id: string,
  deviceToken: DeviceToken,
  options?: ApiRequestOptions,
): Promise<unknown> {
  // Renewing needs no body: the id in the path and the device say it all.
  return apiPost(
    `/library/downloads/${encodeURIComponent(id)}/renew`,
    undefined,
    asDevice(deviceToken, options),
  );
}

export function fetchSeasonDownloadEstimate(ref: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiGet(`/library/downloads/estimate/${encodeURIComponent(ref)}`, options);
}

export function writeProgress(progress: object, options?: ApiRequestOptions): Promise<unknown> {
  return apiPost('/library/progress', progress, options);
}

export function markWatched(
  contentItemId: string,
  watched: boolean,
  options?: ApiRequestOptions,
): Promise<unknown> {
  return apiPost('/library/progress/watched', { contentItemId, watched }, options);
}

export function markSeasonWatched(
  ref: string,
  watched: boolean,
  options?: ApiRequestOptions,
): Promise<unknown> {
  // The flag goes into the query and the body stays empty, unlike markWatched, which sends both of
  // its values in the body.
  const path = `/library/progress/${encodeURIComponent(ref)}/season?watched=${watched}`;
  return apiPost(path, undefined, options);
}

/**
 * Adds one parameter, or none for null, undefined or an empty text. 0 is a value and stays: limit
 * 0 gives '?limit=0'. The path must not have a query yet, since a '?' is put in front.
 */
const withQuery = (path: string, name: string, value: string | number | null | undefined) =>
  value === undefined || value === null || value === ''
    ? path
    : `${path}?${name}=${encodeURIComponent(value)}`;

export function fetchContinueWatching(limit?: number, options?: ApiRequestOptions): Promise<unknown> {
  return apiGet(withQuery('/library/continue-watching', 'limit', limit), options);
}

export function fetchTrackPreferences(seriesId?: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiGet(withQuery('/library/progress/tracks', 'seriesId', seriesId), options);
}

export function saveTrackPreferences(preferences: object, options?: ApiRequestOptions): Promise<unknown> {
  return apiPut('/library/progress/tracks', preferences, options);
}

export function fetchPlaybackDevices(
  currentDeviceId?: string,
  options?: ApiRequestOptions,
): Promise<unknown> {
  return apiGet(withQuery('/library/devices', 'currentDeviceId', currentDeviceId), options);
}

export function revokePlaybackDevice(deviceId: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiDelete(`/library/devices/${encodeURIComponent(deviceId)}`, options);
}

export type PlaybackSample = {
  rebufferCount: number;
  rebufferMs: number;
  contentItemId?: string;
  contentVideoId?: string;
  startupMs?: number;
  playedHeightPx?: number;
  errorCode?: string;
};

/**
 * Cuts off fractions and lifts negatives to 0: 12.9 becomes 12, and -3 becomes 0.
 */
const whole = (value: number) => Math.max(0, Math.trunc(value));

/** True when the backend took the sample; how playback went is never worth a failure. */
export async function reportPlaybackTelemetry(
  sample: PlaybackSample,
  options?: ApiRequestOptions,
): Promise<boolean> {
  const { contentItemId, contentVideoId, startupMs, playedHeightPx = 0, errorCode } = sample;
  // Optional values are left out when they say nothing. A startupMs of 0 is kept, as a start can
  // be that quick, but NaN and Infinity would pass through whole and are stopped before it. A
  // height of 0 counts as unknown.
  const body = {
    rebufferCount: whole(sample.rebufferCount),
    rebufferMs: whole(sample.rebufferMs),
    deviceClass: 'ANDROID',
    occurredAt: new Date().toISOString(),
    ...(contentItemId && { contentItemId }),
    ...(contentVideoId && { contentVideoId }),
    ...(startupMs !== undefined && Number.isFinite(startupMs) && { startupMs: whole(startupMs) }),
    ...(playedHeightPx > 0 && { playedHeightPx: whole(playedHeightPx) }),
    ...(errorCode && { errorCode }),
  };
  // The await has to stay inside the try, or a rejected request would reach the caller. False
  // therefore means either a failed request or an answer whose accepted isn't true.
  try {
    return fields(await api('/library/telemetry', { ...options, method: 'POST', body }))?.accepted === true;
  } catch {
    return false;
  }
}
