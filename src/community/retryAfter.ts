/*
 * Words the wait of a limited person: the rules pick a key and its params, and t turns them into
 * text.
 */
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { communityRetryAfterCopy } from './model/rules/display';

/** When a limited person may go on. */
export function communityRetryAfterText(locale: LocaleCode, retryAfter: number | null | undefined): string {
  // A missing wait is passed on as it is, so the rules choose the wording for null and undefined
  // too.
  const { key, params } = communityRetryAfterCopy(retryAfter);
  return t(locale, key, params);
}
