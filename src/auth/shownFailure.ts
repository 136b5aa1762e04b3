import {
  ApiError,
  isAccountSuspendedError,
  isIpBlockedError,
  isTransientFailure,
  NetworkError,
} from '../core/errors';
import type { AuthState } from '../core/session/authContext';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';

/** What a failed read of the member says on screen: nothing for a refusal that has a page of its own. */
export function shownFailure(
  failure: unknown,
  locale: LocaleCode,
): Partial<Pick<AuthState, 'error' | 'errorKind'>> {
  if (isPageOwnedRefusal(failure)) return {};
  const errorKind = isTransientFailure(failure) ? 'transient' : 'refused';
  if (failure instanceof NetworkError) return { error: t(locale, 'errors.network'), errorKind };
  const said = failure instanceof ApiError && failure.message;
  return { error: said || t(locale, 'errors.unexpected'), errorKind };
}

export function isPageOwnedRefusal(failure: unknown): boolean {
  return (
    failure instanceof ApiError &&
    (failure.forcedActionCode !== null || isIpBlockedError(failure) || isAccountSuspendedError(failure))
  );
}
