import { settings } from '../app/settings';

export const SITE_ORIGIN = settings.webOrigin;
export const SHARE_ORIGIN_LUMORA = settings.shareOrigin;
export const LUMORA_LEGAL_ORIGIN = settings.legalOrigin;

/** Tells a page of our site that it was opened from inside the app. */
export const IN_APP_QUERY = { name: 'from', value: 'app' } as const;

let registered: { app: string; origin: string } | undefined;

/** Names the origin of another home app's legal pages; one app at a time. */
export function registerLegalOrigin(app: string, origin: string): void {
  registered = { app, origin };
}

export function legalOriginFor(app: string): string | null {
  if (app === 'lumora') return LUMORA_LEGAL_ORIGIN;
  return registered?.app === app ? registered.origin : null;
}

/** A page that already says where it was opened from keeps that. */
export function markInAppSiteUrl(url: string, siteOrigin: string): string {
  const page = parsed(url);
  if (!page || page.origin !== parsed(siteOrigin)?.origin) return url;
  const openedFrom = page.searchParams.get(IN_APP_QUERY.name);
  if (openedFrom !== null && openedFrom !== IN_APP_QUERY.value) return url;
  page.searchParams.set(IN_APP_QUERY.name, IN_APP_QUERY.value);
  return page.href;
}

export function markInAppSite(url: string): string {
  return markInAppSiteUrl(url, SITE_ORIGIN);
}

export function hasInAppMarker(query: string): boolean {
  return new URLSearchParams(query).get(IN_APP_QUERY.name) === IN_APP_QUERY.value;
}

function parsed(url: string): URL | undefined {
  try {
    return new URL(url);
  } catch {
    return undefined;
  }
}
