import { unauthorizedWasReported } from '../core/api/accessGuards';
import {
  ApiError,
  errorMessage,
  isAccountSuspendedError,
  isIpBlockedError,
  NetworkError,
} from '../core/errors';
import { logger } from '../core/logger';
import { forcedActionTarget, localePath, ROUTES } from '../core/routes/routePaths';

type SetText = (message: string) => void;
type Navigate = (route: string) => void;

const SHOWN = { userImpact: 'shown' } as const;

/** The screen on which a member does what the backend demands of them. */
export function getForcedActionUrl(error: ApiError, locale: string): string | null {
  return error.forcedActionCode ? forcedActionTarget(error.forcedActionCode, locale) : null;
}

/** Turns any failure of a form into what the person sees, unless they are being taken elsewhere already. */
export function handleApiCatchError(
  error: unknown,
  locale: string,
  setMessage: SetText,
  setRetryAfter: (seconds: number) => void,
  navigate?: Navigate,
): void {
  const message = errorMessage(error, locale);
  if (!(error instanceof ApiError)) {
    const what = error instanceof NetworkError ? 'Network error' : 'Unknown error in catch handler';
    logger.error('API', what, error, SHOWN);
    setMessage(message);
    return;
  }

  const { status, errorCode, forcedActionCode, retryAfter } = error;
  const forcedAction = navigate && getForcedActionUrl(error, locale);
  if (error.isUnauthorized) {
    if (unauthorizedWasReported()) {
      logger.warn('API', '401 handled by the global callback');
      return;
    }
    logger.warn('API', '401 not reported globally (suppressed) — displaying it');
    setMessage(message);
  } else if (isIpBlockedError(error)) {
    logger.warn('API', 'IP block handled by the global callback');
  } else if (retryAfter !== null) {
    logger.warn('API', 'Rate limited', { retryAfter });
    setRetryAfter(retryAfter);
    setMessage(message);
  } else if (isAccountSuspendedError(error)) {
    logger.error('API', 'Account suspended — navigating', undefined, SHOWN);
    setMessage(message);
    navigate?.(suspendedRoute(locale));
  } else if (forcedAction) {
    logger.warn('API', 'Forced action redirect', { errorCode: forcedActionCode });
    navigate(forcedAction);
  } else {
    logger.error('API', 'Unhandled API error', { status, errorCode }, SHOWN);
    setMessage(message);
  }
}

/** For a sign-in code or link that was refused. */
export function routeVerifyError(
  error: ApiError,
  handlers: { onChallengeExpired: SetText; navigate: Navigate; setFormError: SetText; setCodeError: SetText },
  locale: string,
): void {
  const { errorCode } = error;
  const message = errorMessage(error, locale);
  const forcedAction = getForcedActionUrl(error, locale);
  if (error.isRateLimited) {
    logger.warn('Verify', 'Rate limited — treating as challenge expired');
    handlers.onChallengeExpired(message);
  } else if (forcedAction) {
    logger.warn('Verify', 'Forced action during verification', { errorCode: error.forcedActionCode });
    handlers.navigate(forcedAction);
  } else if (isAccountSuspendedError(error)) {
    logger.error('Verify', 'Account suspended during verification', undefined, SHOWN);
    handlers.setFormError(message);
    handlers.navigate(suspendedRoute(locale));
  } else if (errorCode === 'TOKEN_EXPIRED' || errorCode === 'MAX_ATTEMPTS_EXCEEDED') {
    logger.warn('Verify', 'Challenge error', { errorCode });
    handlers.onChallengeExpired(message);
  } else {
    handlers.setCodeError(error.getFieldError('code') ?? message);
  }
}

/** For a second factor that was refused. */
export function route2FAError(
  error: ApiError,
  handlers: { setFormError: SetText; onChallengeExpired: SetText },
  locale: string,
): void {
  const { errorCode } = error;
  const message = errorMessage(error, locale);
  if (error.isRateLimited) {
    logger.warn('2FA', 'Rate limited — max attempts reached');
    handlers.onChallengeExpired(message);
  } else if (errorCode && ['TOKEN_INVALID', 'TOKEN_EXPIRED', 'MAX_ATTEMPTS_EXCEEDED'].includes(errorCode)) {
    logger.warn('2FA', 'Token error', { errorCode });
    handlers.onChallengeExpired(message);
  } else {
    handlers.setFormError(message);
  }
}

/** For a sign-in code or link that could not be sent. */
export function routeEmailRequestError(
  error: ApiError,
  handlers: {
    setRateLimited: (seconds: number) => void;
    setFormError: SetText;
    setEmailError: SetText;
    navigate?: Navigate;
  },
  locale: string,
): void {
  const { retryAfter } = error;
  const message = errorMessage(error, locale);
  const forcedAction = handlers.navigate && getForcedActionUrl(error, locale);
  const fieldError = ['email', 'identifier', 'phoneNumber', 'phone']
    .map((field) => error.getFieldError(field))
    .find((fieldMessage) => fieldMessage !== null);
  if (retryAfter !== null) {
    logger.warn('EmailRequest', 'Rate limited', { retryAfter });
    handlers.setRateLimited(retryAfter);
    handlers.setFormError(message);
  } else if (isAccountSuspendedError(error)) {
    logger.error('EmailRequest', 'Account suspended during request', undefined, SHOWN);
    handlers.setFormError(message);
    handlers.navigate?.(suspendedRoute(locale));
  } else if (forcedAction) {
    handlers.navigate?.(forcedAction);
  } else if (fieldError) {
    handlers.setEmailError(fieldError);
  } else {
    handlers.setFormError(message);
  }
}

function suspendedRoute(locale: string): string {
  return localePath(locale, ROUTES.AUTH_ACCOUNT_SUSPENDED);
}
