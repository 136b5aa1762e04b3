import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { SupportTicketStatus } from '../client/records';

const NAMED = ['OPEN', 'IN_PROGRESS', 'WAITING_ON_USER', 'RESOLVED', 'CLOSED'];
const CLOSED = ['CLOSED', 'RESOLVED', 'SPAM'];

/** Nobody is told that their request counts as spam. */
export function ticketStatusLabel(
  locale: LocaleCode,
  status: SupportTicketStatus | null | undefined,
): string {
  const name = status?.toUpperCase() ?? '';
  return NAMED.includes(name) ? t(locale, `settings.help.ticketStatus.${name}`) : '';
}

export function takesReplies(status: SupportTicketStatus | null | undefined): boolean {
  return !CLOSED.includes(status?.toUpperCase() ?? '');
}
