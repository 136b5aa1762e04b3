import { HourglassIcon } from '../../design/icons';
import type { Notice } from '../../design/noticeContext';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { notice, noticeButton } from './noticeRecord';

/** Somebody was too fast for the backend: counts the seconds until they may go on. */
export function rateLimitedNotice(locale: LocaleCode, seconds: number): Notice {
  const count = Math.max(1, Math.ceil(seconds));
  const countdownBody = (remaining: number) => t(locale, 'common.rateLimited', { seconds: remaining });
  return notice('info', HourglassIcon, {
    id: 'rate-limited',
    title: t(locale, 'notice.rateLimited.title'),
    body: countdownBody(count),
    retryAfter: count,
    countdownBody,
    actions: { primary: noticeButton(t(locale, 'common.ok'), 'notice-rate-limited-ok') },
    testID: 'notice-rate-limited',
  });
}
