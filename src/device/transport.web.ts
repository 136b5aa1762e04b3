import { PHONE_COOKIE, PHONE_SET_COOKIE, PHONE_USER_AGENT } from './phoneHeaders';
import { phoneCookieJar } from './phone/cookieJar';
import { receiveMessageOf } from './phone/inbox';
import { phone } from './phone/phone';
import type { WireRequest } from './transport';

/** A browser keeps cookies and its own name to itself, so the stand-in backend takes them under other names. */
export async function sendOverWire({
  url,
  headers,
  capturesCookies,
  ...request
}: WireRequest): Promise<Response> {
  if (phone.get().offline) throw new TypeError('Network request failed');
  const { Cookie: cookie, 'User-Agent': userAgent, ...allowed } = headers;
  const answer = await fetch(url, {
    ...request,
    headers: {
      ...allowed,
      ...(cookie && { [PHONE_COOKIE]: cookie }),
      ...(userAgent && { [PHONE_USER_AGENT]: userAgent }),
    },
    credentials: 'omit',
  });
  const setCookie = answer.headers.get(PHONE_SET_COOKIE);
  if (capturesCookies && setCookie) phoneCookieJar.keep(url, setCookie);
  receiveMessageOf(answer);
  return answer;
}
