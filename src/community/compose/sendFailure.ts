import { ApiError, errorMessage } from '../../core/errors';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/** Why a post or a request didn't go out. */
export function sendFailureText(error: unknown, locale: LocaleCode): string {
  return error instanceof ApiError ? errorMessage(error, locale) : t(locale, 'community.error.submit');
}
