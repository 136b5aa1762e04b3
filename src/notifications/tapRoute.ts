import { catalogKindByPrefix } from '../core/catalogRefs';
import { fields, text } from '../core/narrow';
import { percentDecoded } from '../core/percentDecode';
import { localePath, nativeNotificationTarget, ROUTES } from '../core/routes/routePaths';
import type { LocaleCode } from '../i18n/locales';
import { stripIdentityPrefix } from '../navigation/systemUrl';
import { notificationRowKind } from '../push/notificationRules';
import { inboundUrlFromNotification, parseCatalogDeepLink } from '../titles/links';

/** Where a tap on a notification leads. What it carries is only ever looked up: no payload can name another place. */

export type TapData = Readonly<Record<string, unknown>> | null;

export const COMMUNITY_REQUEST_STATE_TYPE = 'community.request.state_changed';
export const FULFILLED_OUTCOME = 'fulfilled';

const LOCALE_SEGMENT = '(?:/[a-z]{2,3}(?:-[a-z0-9]{2,8})*)?';
const SIGN_IN = new RegExp(`^${LOCALE_SEGMENT}/auth/?$`, 'i');
const TICKET = new RegExp(`^${LOCALE_SEGMENT}/support/tickets/([^/?#]+)/?(?:[?#]|$)`, 'i');
const TITLE = new RegExp(`^${LOCALE_SEGMENT}/title/([^/?#]+)/?(?:[?#]|$)`, 'i');
const COMMUNITY = /^\/community\/(?:p\/[^/?#]+|statements)(?:[/?#]|$)/;

const pathOf = (link: string) => stripIdentityPrefix(link).replace(/^[a-z][a-z0-9+.-]*:\/\/[^/]*/i, '');

const textOf = (data: TapData | undefined, name: string) => text(fields(data)?.[name]) ?? null;

export const typeIdOf = (data: TapData | undefined) => textOf(data, 'typeId');
export const outcomeOf = (data: TapData | undefined) => textOf(data, 'outcome');
export const notificationIdOf = (data: TapData | undefined) => textOf(data, 'notificationId');

export function notificationTapLink(data: TapData | undefined): string | null {
  const path = textOf(data, 'path');
  return path && /^\/(?!\/)/.test(path) ? path : inboundUrlFromNotification(data);
}

/** A link that only asks to sign in first names the real one. */
export function notificationTarget(link: string): string {
  const [whole = ''] = pathOf(link).split('#', 1);
  const queryAt = whole.indexOf('?');
  if (queryAt < 0 || !SIGN_IN.test(whole.slice(0, queryAt))) return link;
  const redirect = whole
    .slice(queryAt + 1)
    .split('&')
    .find((item) => item.startsWith('redirect='));
  const target = redirect && percentDecoded(redirect.slice('redirect='.length).replaceAll('+', ' '));
  return target || link;
}

export function supportTicketIdFromUrl(link: string): string | null {
  const id = TICKET.exec(pathOf(link))?.[1];
  return (id && percentDecoded(id)) || null;
}

export function recordRoute(link: string, locale: LocaleCode): string | null {
  const known = parseCatalogDeepLink(link);
  if (known) return `/${locale}/${known.kind}/${known.ref}`;
  const escaped = TITLE.exec(pathOf(link))?.[1];
  const ref = escaped && percentDecoded(escaped);
  const kind = ref ? catalogKindByPrefix(ref) : null;
  return kind && `/${locale}/${kind}/${ref}`;
}

export function notificationTapRoute(
  data: TapData | undefined,
  locale: LocaleCode,
  deskOffered = true,
): string {
  const centre = localePath(locale, ROUTES.NOTIFICATIONS);
  const link = notificationTapLink(data);
  if (!link) return centre;

  const target = notificationTarget(link);
  const ticketId = supportTicketIdFromUrl(target);
  if (ticketId !== null)
    return deskOffered
      ? localePath(locale, `${ROUTES.SUPPORT_TICKETS}/${encodeURIComponent(ticketId)}`)
      : centre;

  const record = recordRoute(target, locale);
  if (record) return record;
  const path = nativeNotificationTarget(pathOf(target));
  return path && COMMUNITY.test(path) ? localePath(locale, path) : centre;
}

/** Good news: a title that somebody waited for can be had, or one that they asked for. */
export function isReviewMomentNotification({
  type,
  outcome,
}: {
  type: string | null;
  outcome?: string | null;
}): boolean {
  if (notificationRowKind({ type }) === 'landed') return true;
  return type === COMMUNITY_REQUEST_STATE_TYPE && outcome === FULFILLED_OUTCOME;
}
