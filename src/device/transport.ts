export type WireRequest = {
  url: string;
  method: string;
  headers: Record<string, string>;
  body?: string | FormData;
  signal: AbortSignal;
  /** The answer sets the session cookie, which the system's cookie jar has to catch. */
  capturesCookies: boolean;
};

/**
 * One request over the wire. The system's cookie jar stays out of all requests but those that start a session: it would
 * replace the session cookie that the request carries.
 */
export function sendOverWire({ url, capturesCookies, ...request }: WireRequest): Promise<Response> {
  return fetch(url, { ...request, credentials: capturesCookies ? 'include' : 'omit' });
}
