import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';

const MINUTES_FROM_S = 120;

/** When a limited person may go on; the longer the wait, the coarser the words. */
export function communityRetryAfterText(locale: LocaleCode, retryAfter: number | null | undefined): string {
  const seconds = Math.ceil(retryAfter ?? 0);
  if (!(seconds > 0)) return t(locale, 'community.rateLimitedSoon');
  return seconds < MINUTES_FROM_S
    ? t(locale, 'community.rateLimited', { seconds })
    : t(locale, 'community.rateLimitedMinutes', { minutes: Math.ceil(seconds / 60) });
}
