/*
 * Builds the web addresses of pages and hands them to the share sheet. The builders for single
 * kinds of page all end in one function that joins origin, prefix, locale and path. The prefix is
 * module state, so a link carries whatever was set when it was built.
 */
import { catalogKindFromRef, toBareCatalogRef } from '../core/catalogRefs';
import { logger } from '../core/logger';
import { SHARE_ORIGIN_LUMORA, SITE_ORIGIN } from '../core/routes/webOrigins';
import { shareText } from '../device/shareSheet';

/** Web links to the app's pages, for other people. */

type App = string;

let linkPrefix = '';

/** The segment that names this package in the app's shared links: "/" and a number from 1 to 999, or nothing. */
export function setLumoraLinkPrefix(prefix: unknown): void {
  if (typeof prefix === 'string' && /^(\/[1-9]\d{0,2})?$/.test(prefix)) {
    linkPrefix = prefix;
    return;
  }
  // A refused value clears the prefix instead of keeping the one before, so `/2` followed by
  // `/1000` leaves none.
  linkPrefix = '';
  logger.warn('ShareLinks', `refusing the Lumora link prefix ${JSON.stringify(prefix)}; links stay bare`);
}

export function lumoraLinkPrefixInForce(): string {
  return linkPrefix;
}

export function shareOrigin(app: App): string {
  return app === 'lumora' ? SHARE_ORIGIN_LUMORA : SITE_ORIGIN;
}

export function appShareUrl(app: App, locale: string, path: string): string {
  // With prefix `/2`, locale `en` and path `/movie/x`, the result for `lumora` is its origin plus
  // `/2/en/movie/x`; other apps get no prefix. The path must bring its own leading slash.
  return `${shareOrigin(app)}${app === 'lumora' ? linkPrefix : ''}/${locale}${path}`;
}

export function lumoraRecordShareUrl(locale: string, ref: string): string | null {
  const bare = toBareCatalogRef(ref);
  const kind = bare && catalogKindFromRef(bare);
  // The kind doubles as the path segment; a ref without a known kind gives null, not a broken
  // link.
  return kind ? appShareUrl('lumora', locale, `/${kind}/${bare}`) : null;
}

export function personShareUrl(app: App, locale: string, ref: string): string | null {
  const bare = toBareCatalogRef(ref);
  return bare && catalogKindFromRef(bare) === 'person' ? appShareUrl(app, locale, `/person/${bare}`) : null;
}

export function collectionShareUrl(app: App, locale: string, id: string): string {
  return appShareUrl(app, locale, `/collections/${id.toLowerCase()}`);
}

export function communityPostShareUrl(app: App, locale: string, id: string): string {
  return appShareUrl(app, locale, `/community/p/${id.toLowerCase()}`);
}

export function shareMessage(text: string | null, url: string): string {
  // Trimming only decides whether there are words; the text itself goes out with its spaces.
  return text?.trim() ? `${text}\n${url}` : url;
}

export function shareLink(text: string | null, url: string): Promise<void> {
  return shareText(shareMessage(text, url), url);
}
