import { keepAnswerCookies } from './answerCookies';
import { isCookieJarAvailable } from './nativeCore';

export type WireRequest = {
  url: string;
  method: string;
  headers: Record<string, string>;
  body?: string | FormData;
  signal: AbortSignal;
  /** The answer sets the session cookie, which has to be caught. */
  capturesCookies: boolean;
};

/**
 * One request over the wire. The system's cookie jar stays out of it, or it would replace the session cookie that the
 * request carries; only where the native half catches the answer's cookie does it take part. No path of the API
 * redirects: followed, a redirect would hand the session to another host.
 */
export async function sendOverWire({ url, capturesCookies, ...request }: WireRequest): Promise<Response> {
  const caughtNatively = capturesCookies && isCookieJarAvailable();
  const answer = await fetch(url, {
    ...request,
    redirect: 'error',
    credentials: caughtNatively ? 'include' : 'omit',
  });
  if (capturesCookies && !caughtNatively) keepAnswerCookies(url, answer.headers.get('set-cookie'));
  return answer;
}
