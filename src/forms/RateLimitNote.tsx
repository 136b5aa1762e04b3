import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { Note } from './formTexts';

/** How long nothing more may be sent. */
export function RateLimitNote({
  locale,
  seconds,
  messageKey,
}: {
  locale: LocaleCode;
  seconds: number;
  messageKey: string;
}) {
  return <Note>{t(locale, messageKey, { seconds })}</Note>;
}
