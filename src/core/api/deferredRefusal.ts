import { isAccountSuspendedError, isIpBlockedError, type ApiError } from '../errors';
import { noteApiStatus, OAUTH_LINK_PATHS } from '../reporting/refusalBursts';

const OAUTH_SIGN_IN_PATHS = ['/auth/oauth2/google/native', '/auth/oauth2/apple/native'];
const OAUTH_LINK_CODES = [
  'INVALID_PASSWORD',
  'PASSWORDLESS_ACCOUNT',
  'TOKEN_INVALID',
  'TOKEN_EXPIRED',
  'TOKEN_MISMATCH',
  'TOKEN_STALE',
  'CODE_INVALID',
];
const FORM_CODES = ['CODE_INVALID', 'COMMUNITY_CONTENT_REJECTED', 'COMMUNITY_REPLY_DAILY_LIMIT'];

/** Some refusals are answers that a flow expects (a wrong code, a used-up allowance): only their body tells. */
export function noteDeferredRefusal(error: ApiError, method: string, path: string): void {
  if (!isExpectedRefusal(error, path.split(/[?#]/)[0])) noteApiStatus(method, path, error.status);
}

function isExpectedRefusal(error: ApiError, path = ''): boolean {
  const code = error.errorCode ?? '';
  switch (error.status) {
    case 403:
      return Boolean(error.forcedActionCode) || isIpBlockedError(error) || isAccountSuspendedError(error);
    case 409:
      return (
        code === 'CATALOG_DOWNLOAD_CAP_REACHED' ||
        (code === 'OAUTH_LINK_REQUIRED' && OAUTH_SIGN_IN_PATHS.includes(path))
      );
    default:
      if (OAUTH_LINK_PATHS.includes(path)) return OAUTH_LINK_CODES.includes(code);
      return error.hasFieldErrors || FORM_CODES.includes(code);
  }
}
