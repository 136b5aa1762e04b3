import { SITE_ORIGIN } from '../core/routes/webOrigins';

/** What every reader of incoming links shares: a link's path, and the number that shared links carry in front. */

const WEB_URL = /^https?:\/\/[^/]*(\/.*)?$/is;
const APP_URL = /^[a-z][a-z\d+.-]*:\/\/(.*)$/is;
const DEVELOPMENT_MARK = '/--/';

/** The app path of a link, query and fragment kept. The host of an app link is its first segment. */
export function pathOfSystemUrl(url: string): string {
  const mark = url.indexOf(DEVELOPMENT_MARK);
  const path = pathBehindScheme(mark < 0 ? url : url.slice(mark + DEVELOPMENT_MARK.length - 1));
  return path.startsWith('/') ? path : `/${path}`;
}

export function pathBehindScheme(url: string): string {
  const web = WEB_URL.exec(url);
  if (web) return web[1] ?? '/';
  const app = APP_URL.exec(url);
  return app ? `/${app[1]}` : url;
}

/** The query's pieces as written: name before the first "=", value after it. */
export function queryPieces(url: string): { name: string; value: string }[] {
  const start = url.indexOf('?');
  if (start < 0) return [];
  return url
    .slice(start + 1)
    .split('&')
    .filter((piece) => piece.includes('='))
    .map((piece) => {
      const equals = piece.indexOf('=');
      return { name: piece.slice(0, equals), value: piece.slice(equals + 1) };
    });
}

/** A percent-decoded text; null where the escapes are broken. */
export function decoded(value: string): string | null {
  try {
    return decodeURIComponent(value);
  } catch {
    return null;
  }
}

const productHost = SITE_ORIGIN.replace(/^https?:\/\/(www\.)?/i, '').replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
const PRODUCT_ORIGIN = new RegExp(`^https?://(?:www\\.)?${productHost}(?=[/?#]|$)`, 'i');

/** Drops the segment from 1 to 999 that names the app a link was shared from. */
export function stripIdentityPrefix<T>(url: T, options?: { barePath?: boolean }): T | string {
  if (typeof url !== 'string' || url === '') return url;
  const origin = PRODUCT_ORIGIN.exec(url)?.[0];
  if (origin !== undefined) return origin + withoutIdentity(url.slice(origin.length));
  return options?.barePath ? withoutIdentity(url) : url;
}

function withoutIdentity(path: string): string {
  const match = /^\/[1-9]\d{0,2}(?=[/?#]|$)/.exec(path);
  if (!match) return path;
  const tail = path.slice(match[0].length);
  if (tail.startsWith('//')) return path;
  return tail.startsWith('/') ? tail : `/${tail}`;
}
