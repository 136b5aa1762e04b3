/**
 * Cookies that answers set, kept for the moment until the app takes them over. Builds whose native half has no cookie
 * jar read them here; the system's jar would send them along with every later request.
 */
const cookies = new Map<string, string>();

const keyOf = (origin: string, name: string) => `${origin} ${name}`;

/** Takes an answer's `Set-Cookie` header, in which several cookies stand joined by commas. */
export function keepAnswerCookies(url: string, setCookie: string | null): void {
  const { origin } = new URL(url);
  for (const [, name = '', value = ''] of (setCookie ?? '').matchAll(/(?:^|,)\s*([^=;,\s]+)=([^;,]*)/g)) {
    cookies.set(keyOf(origin, name), value);
  }
}

export function readAnswerCookie(origin: string, name: string): string | null {
  return cookies.get(keyOf(origin, name)) ?? null;
}

export function forgetAnswerCookie(origin: string, name: string): void {
  cookies.delete(keyOf(origin, name));
}
