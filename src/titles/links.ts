import { type CatalogKind, toBareCatalogRef } from '../core/catalogRefs';
import { logger } from '../core/logger';
import { fields, text } from '../core/narrow';
import { percentDecoded } from '../core/percentDecode';
import { coerceLocale, type LocaleCode, normalizeLocale } from '../i18n/locales';
import { pathOfSystemUrl, stripIdentityPrefix } from '../navigation/systemUrl';
import { parseCatalogLinkSet } from './linkHeader';

export const CATALOG_ROUTE_SEGMENTS = [
  'movie',
  'series',
  'season',
  'episode',
  'person',
] as const satisfies readonly CatalogKind[];

export type CatalogDeepLink = { locale: string; kind: CatalogKind; ref: string };

export type InboundResolution = {
  kind: 'record' | 'unknown';
  route: string;
  locale: LocaleCode;
  /** As written in the address. */
  requestedLocale: string | null;
  /** The address asks for a language that the app doesn't speak. */
  localeDowngraded: boolean;
  /** The router won't get there on its own. */
  shouldNavigate: boolean;
};

function pathSegments(url: string): string[] {
  const [path = ''] = pathOfSystemUrl(stripIdentityPrefix(url)).split(/[?#]/, 1);
  return path.split('/').filter((segment) => segment !== '');
}

/** A record's address in any form in which it can reach the app. Deeper pages still name their record. */
export function parseCatalogDeepLink(url: string | null | undefined): CatalogDeepLink | null {
  if (!url) return null;
  const [locale, segment, escapedRef] = pathSegments(url);
  const kind = CATALOG_ROUTE_SEGMENTS.find((known) => known === segment);
  if (locale === undefined || kind === undefined || escapedRef === undefined) return null;
  const ref = percentDecoded(escapedRef);
  if (ref === undefined) {
    logger.debug('deep-link', 'ref segment is not valid percent-encoding');
    return null;
  }
  return { locale, kind, ref };
}

export function catalogRecordRoute(locale: string, canonicalPath: string): string {
  return `/${locale}${canonicalPath}`;
}

/** Percent-decoded, or as written where an escape is broken: two spellings of a path compare equal. */
export function readable(path: string): string {
  return percentDecoded(path) ?? path;
}

/** Where a visited route must move to, or null. An old or missing slug is no reason to move. */
export function catalogRedirectTarget(
  locale: string,
  kind: CatalogKind,
  ref: string,
  canonicalPath: string | null | undefined,
): string | null {
  if (!canonicalPath) return null;
  const target = catalogRecordRoute(locale, canonicalPath);
  if (readable(target) === readable(`/${locale}/${kind}/${ref}`)) return null;

  const [canonicalKind, canonicalRef, ...deeper] = readable(canonicalPath).split('/').filter(Boolean);
  const bare = toBareCatalogRef(canonicalRef ?? '');
  const isSameRecord =
    canonicalKind === kind &&
    deeper.length === 0 &&
    bare !== null &&
    bare === toBareCatalogRef(readable(ref));
  return isSameRecord ? null : target;
}

/** The web address of a record: what the backend calls canonical, else one built from its path. */
export function catalogShareUrl(
  linkOrUrl: string | null | undefined,
  siteOrigin: string,
  locale: string,
  canonicalPath: string | null | undefined,
): string | null {
  const given = linkOrUrl?.trim() ?? '';
  const url = given.includes('<') ? parseCatalogLinkSet(given).canonical : given;
  if (url && /^https?:\/\//i.test(url)) return url;
  return canonicalPath ? siteOrigin + catalogRecordRoute(locale, canonicalPath) : null;
}

const LANGUAGE_TAG = /^[a-z]{2,3}(?:-[a-z0-9]{2,8})*$/i;

export function resolveInboundUrl(
  url: string | null | undefined,
  {
    fallbackLocale = 'en',
    routerWillHandle = true,
  }: { fallbackLocale?: string; routerWillHandle?: boolean } = {},
): InboundResolution {
  const fallback = coerceLocale(fallbackLocale);
  const link = parseCatalogDeepLink(url);
  if (link) {
    const supported = normalizeLocale(link.locale);
    const locale = supported ?? fallback;
    return {
      kind: 'record',
      route: `/${locale}/${link.kind}/${link.ref}`,
      locale,
      requestedLocale: link.locale,
      localeDowngraded: supported === null,
      shouldNavigate: !routerWillHandle || locale !== link.locale,
    };
  }
  const first = url ? pathSegments(url)[0] : undefined;
  const requestedLocale = first !== undefined && LANGUAGE_TAG.test(first) ? first : null;
  return {
    kind: 'unknown',
    route: `/${fallback}`,
    locale: fallback,
    requestedLocale,
    localeDowngraded: requestedLocale !== null && normalizeLocale(requestedLocale) === null,
    shouldNavigate: !routerWillHandle,
  };
}

const NOTIFICATION_LINK_KEYS = ['actionUrl', 'url', 'deepLink', 'deeplink', 'link', 'path'];

export function inboundUrlFromNotification(payload: unknown): string | null {
  const data = fields(payload);
  return NOTIFICATION_LINK_KEYS.map((key) => text(data?.[key])).find((link) => link !== undefined) ?? null;
}
