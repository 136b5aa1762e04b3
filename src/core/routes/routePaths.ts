/*
 * Holds the table of screen paths and builds the addresses that lead to them. The table has no
 * locales: `localePath` puts one in front, and the guidelines and forced-action builders go
 * through it, while thread paths and notification targets get none here. Codes and paths that come
 * from a caller are looked up with `entryOf` instead of by plain indexing. No state is kept
 * between calls.
 */
import { coerceLocale } from '../../i18n/locales';
import { entryOf } from '../narrow';
import { COMMUNITY_GUIDELINES_ROUTE } from './communityGuidelines';

/** The app's screens, without the locale that every full route begins with. */
export const ROUTES = {
  HOME: '/',
  AUTH: '/auth',
  NOTIFICATIONS: '/notifications',
  AUTH_CHANGE_PASSWORD: '/auth/change-password',
  AUTH_VERIFY_EMAIL: '/auth/verify-email',
  AUTH_ACCEPT_TERMS: '/auth/accept-terms',
  ACCOUNT_DELETION_STATUS: '/account/deletion-status',
  AUTH_ACCOUNT_SUSPENDED: '/auth/account-suspended',
  IP_BLOCKED: '/ip-blocked',
  MOVIE: '/movie',
  SERIES: '/series',
  SEASON: '/season',
  EPISODE: '/episode',
  PERSON: '/person',
  SEARCH: '/search',
  EXPLORE: '/explore',
  COMMUNITY: '/community',
  COMMUNITY_YOU: '/community/you',
  COMMUNITY_STATEMENTS: '/community/statements',
  COMMUNITY_SEARCH: '/community/search',
  COMMUNITY_BIO: '/community/bio',
  COMMUNITY_GUIDELINES: COMMUNITY_GUIDELINES_ROUTE,
  LIBRARY: '/library',
  WATCH: '/watch',
  GET: '/get',
  POLICY: '/policy',
  HANDOFF_POLICY: '/get/policy',
  HANDOFF_ACCEPT: '/get/accept',
  SETTINGS: '/settings',
  SETTINGS_DEVICES: '/settings/devices',
  SETTINGS_NOTIFICATIONS: '/settings/notifications',
  SETTINGS_PREFERENCES: '/settings/preferences',
  SETTINGS_DISPLAY: '/settings/display',
  SETTINGS_BLOCKS: '/settings/blocks',
  SETTINGS_PROFILE_PRIVACY: '/settings/privacy',
  SETTINGS_PROFILE: '/settings/account/profile',
  SETTINGS_EMAILS: '/settings/account/emails',
  SETTINGS_PHONES: '/settings/account/phones',
  SETTINGS_DATA_EXPORT: '/settings/account/data-export',
  SETTINGS_CONSENT: '/settings/account/consent',
  SETTINGS_DELETE_ACCOUNT: '/settings/account/delete-account',
  SETTINGS_PASSWORD: '/settings/security/password',
  SETTINGS_2FA: '/settings/security/2fa',
  SETTINGS_SESSIONS: '/settings/security/sessions',
  SETTINGS_TRUSTED_DEVICES: '/settings/security/trusted-devices',
  SETTINGS_CONNECTED_ACCOUNTS: '/settings/security/connected-accounts',
  LIBRARY_PRIVATE_WATCH: '/library/private-watch',
  LIBRARY_AVAILABILITY_ALERTS: '/library/availability-alerts',
  LIBRARY_DOWNLOADS: '/library/downloads',
  REPORT: '/report',
  HANDOFF_REPORT: '/get/report',
  TAKEDOWN: '/takedown',
  TAKEDOWN_STATUS: '/takedown/status',
  HELP: '/help',
  SUPPORT_TICKETS: '/support/tickets',
  SUPPORT_NEW: '/support/new',
  GUEST_TICKET: '/support/guest',
  LEGAL: '/legal',
} as const;

/** Where the backend's demands on a member are met, by the code that it refuses other calls with. */
export const FORCED_ACTION_ROUTES: Readonly<Record<string, string>> = {
  'auth.password.change.required': ROUTES.AUTH_CHANGE_PASSWORD,
  'auth.email.verification.required': ROUTES.AUTH_VERIFY_EMAIL,
  'consent.acceptance.required': ROUTES.AUTH_ACCEPT_TERMS,
  'account.pending.deletion': ROUTES.ACCOUNT_DELETION_STATUS,
};

/** Targets that notifications still carry although no screen lives there. */
const NOTIFICATION_ALIASES: Readonly<Record<string, string>> = {
  '/settings/account/statements': ROUTES.COMMUNITY_STATEMENTS,
};

export function localePath(locale: string | null | undefined, path: string): string {
  const code = coerceLocale(locale);
  // Home is `/`, and appending it would give `/de/` instead of `/de`. Other paths must bring their
  // own leading slash, since none is added.
  return path === ROUTES.HOME ? `/${code}` : `/${code}${path}`;
}

export function communityGuidelinesPath(locale: string | null | undefined, section?: string | null): string {
  const path = localePath(locale, ROUTES.COMMUNITY_GUIDELINES);
  // A null, missing or empty section leaves the query out altogether.
  return section ? `${path}?section=${encodeURIComponent(section)}` : path;
}

/** A post's page, without the locale. With a reply, it opens there. */
export function communityThreadPath(postId: string, replyId?: string | null): string {
  // Encoding keeps the id within one segment, whatever characters it holds.
  const path = `${ROUTES.COMMUNITY}/p/${encodeURIComponent(postId)}`;
  return replyId ? `${path}?reply=${encodeURIComponent(replyId)}` : path;
}

export function forcedActionTarget(code: string, locale?: string | null): string | null {
  const route = entryOf(FORCED_ACTION_ROUTES, code);
  if (!route) return null;
  const path = localePath(locale, route);
  // The deletion status page gets no marker. The other forced routes do, as in
  // `/en/auth/accept-terms?required=true`.
  return route === ROUTES.ACCOUNT_DELETION_STATUS ? path : `${path}?required=true`;
}

/** The path that a notification may lead to, or null: never another site, another app or the staff's pages. */
export function nativeNotificationTarget(target: string): string | null {
  // The trimmed text serves the checks and the alias lookup; a target without an alias is returned
  // untrimmed.
  const trimmed = target.trim();
  // `//example.com` would keep the current scheme but name another host. The pattern finds a
  // leading scheme such as `https:`, and its `i` flag also catches `JavaScript:`.
  if (trimmed === '' || trimmed.startsWith('//') || /^[a-z][a-z0-9+.-]*:/i.test(trimmed)) return null;

  // The fragment goes first, because a `?` behind the `#` belongs to the fragment and must not be
  // taken for the start of the query.
  const [beforeFragment = ''] = trimmed.split('#', 1);
  const queryAt = beforeFragment.indexOf('?');
  const query = queryAt < 0 ? '' : beforeFragment.slice(queryAt);
  // Without its trailing slashes, `/admin/` meets the same test as `/admin`, and an alias is found
  // in either form. The lookahead spares the first character, so `/` doesn't become empty.
  const path = beforeFragment.slice(0, beforeFragment.length - query.length).replace(/(?!^)\/+$/, '');

  // The slash in the second test limits it to whole segments: `/admin/reports` is refused,
  // `/administrator` is not.
  if (path === '/admin' || path.startsWith('/admin/')) return null;
  const alias = entryOf(NOTIFICATION_ALIASES, path);
  // `/settings/account/statements/?tab=all#top` has the query `?tab=all` and leads to
  // `/community/statements?tab=all`.
  return alias ? alias + query : target;
}

/** A route parameter arrives as one text or as a list of them. */
export function firstParam(value: string | readonly string[] | null | undefined): string | undefined {
  // The type is tested first because indexing a text would give its first character. `||` makes an
  // empty text count as absent, just like an empty list.
  return (typeof value === 'string' ? value : value?.[0]) || undefined;
}
