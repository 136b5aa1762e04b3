import { apiDelete, apiGet, apiPost, type ApiRequestOptions } from '../../core/api/apiClient';

/** The outside accounts that sign a member in, and the password. */

export function listConnectedAccounts(options?: ApiRequestOptions): Promise<unknown> {
  return apiGet('/auth/oauth2/connect', options);
}

export function fetchOAuthProviders(options?: ApiRequestOptions): Promise<unknown> {
  return apiGet('/auth/oauth2/providers', options);
}

export function initiateOAuthConnect(provider: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiPost('/auth/oauth2/connect/initiate', { provider }, options);
}

export function disconnectOAuthProvider(provider: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiDelete(`/auth/oauth2/connect/${encodeURIComponent(provider)}`, options);
}

export function changeAccountPassword(
  body: { currentPassword: string; newPassword: string; confirmPassword: string },
  options?: ApiRequestOptions,
): Promise<unknown> {
  return apiPost('/auth/password/change', body, options);
}

/** For an account that has no password yet. */
export function setAccountPassword(
  body: { newPassword: string; confirmPassword: string },
  options?: ApiRequestOptions,
): Promise<unknown> {
  return apiPost('/auth/password/set', body, options);
}
