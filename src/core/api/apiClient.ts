import type { LocaleCode } from '../../i18n/locales';
import { sendOverWire } from '../../device/transport';
import { settings } from '../settings';

export const API_BASE_URL = settings.apiBaseUrl;
export const REQUEST_TIMEOUT_MS = 20_000;
export const UPLOAD_TIMEOUT_MS = 120_000;
export const EMPTY_BODY_ERROR_CODE = 'EMPTY_BODY';

export type ApiRequestOptions = {
  method?: string;
  /** A JSON value, or a form with files, which is sent as it is. */
  body?: unknown;
  signal?: AbortSignal;
  locale?: LocaleCode;
  headers?: Record<string, string>;
  /** false: the request goes without the session. */
  auth?: boolean;
  /** Names the device in place of its playback id. */
  deviceToken?: string;
  omitDeviceHeader?: boolean;
  timeoutMs?: number;
  /** Nobody asked for this request: its failure says nothing about the connection that a person sees. */
  background?: boolean;
  /** An ok answer without a readable body is a failure. */
  expectBody?: boolean;
  /** The answer starts a session, whose cookie the caller takes from the jar. */
  harvestsSession?: boolean;
  suppressUnauthorized?: boolean;
  suppressForcedAction?: boolean;
  silentRefusal?: boolean;
  noSessionRecovery?: boolean;
  /** Sees the answer's status and headers before its body is read. */
  onResponse?: (answer: Response) => void;
  /** For `apiConditional`: what the caller holds already. */
  etag?: string | null;
};

export type ConditionalResult = { status: 304 } | { status: 200; data: unknown; etag: string | null };

let clientLocale: LocaleCode = 'en';
let rewardedAdsAvailable = false;
let guestCountConsent = false;

export function setClientLocale(locale: LocaleCode): void {
  clientLocale = locale;
}

export function currentAcceptLanguage(): LocaleCode {
  return clientLocale;
}

export function setRewardedAdsAvailable(available: boolean): void {
  rewardedAdsAvailable = available;
}

export function setGuestCountConsent(consented: boolean): void {
  guestCountConsent = consented;
}

/** The answer's JSON, still to be narrowed; undefined where the backend had nothing to say. */
export async function api(path: string, options: ApiRequestOptions = {}): Promise<unknown> {
  const { data, response } = await apiWithResponse(path, options);
  if (!response.ok) throw new Error(`The backend answered ${response.status}`);
  return data;
}

export function apiGet(path: string, options?: ApiRequestOptions): Promise<unknown> {
  return api(path, { ...options, method: 'GET' });
}

export function apiPost(path: string, body?: unknown, options?: ApiRequestOptions): Promise<unknown> {
  return api(path, { ...options, method: 'POST', body });
}

export function apiPatch(path: string, body?: unknown, options?: ApiRequestOptions): Promise<unknown> {
  return api(path, { ...options, method: 'PATCH', body });
}

export function apiPut(path: string, body?: unknown, options?: ApiRequestOptions): Promise<unknown> {
  return api(path, { ...options, method: 'PUT', body });
}

export function apiDelete(path: string, options?: ApiRequestOptions): Promise<unknown> {
  return api(path, { ...options, method: 'DELETE' });
}

/** For reads that tell a missing record (404) from a removed one (410): both come back as answers. */
export async function apiWithResponse(
  path: string,
  options: ApiRequestOptions = {},
): Promise<{ data: unknown; response: Response }> {
  const { body, headers, locale, method = 'GET', signal } = options;
  const multipart = body instanceof FormData;
  const response = await sendOverWire({
    url: API_BASE_URL + path,
    method,
    headers: {
      Accept: 'application/json',
      'Accept-Language': locale ?? clientLocale,
      ...headers,
      ...(!multipart && { 'Content-Type': 'application/json' }),
    },
    body: multipart || body === undefined ? body : JSON.stringify(body),
    signal: signal ?? new AbortController().signal,
    capturesCookies: options.harvestsSession ?? false,
  });
  options.onResponse?.(response);
  const text = await response.text();
  return { data: text ? JSON.parse(text) : undefined, response };
}

/** Reads only what changed since the copy that `etag` names. */
export async function apiConditional(
  path: string,
  options: ApiRequestOptions = {},
): Promise<ConditionalResult> {
  const { etag, headers } = options;
  const { data, response } = await apiWithResponse(path, {
    ...options,
    headers: etag ? { ...headers, 'If-None-Match': etag } : headers,
  });
  if (response.status === 304) return { status: 304 };
  return { status: 200, data, etag: response.headers.get('ETag') };
}

/** A link that the backend gave as a path of its own, made fit for a browser. */
export function absoluteApiUrl(pathOrUrl: string, base: string = API_BASE_URL): string {
  if (/^https?:\/\//i.test(pathOrUrl)) return pathOrUrl;
  const [origin = ''] = /^[^/?#]*\/\/[^/?#]*/.exec(base.trim()) ?? [];
  return origin + (pathOrUrl.startsWith('/') ? '' : '/') + pathOrUrl;
}
