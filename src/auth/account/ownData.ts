import { apiGet, apiPost, type ApiRequestOptions } from '../../core/api/apiClient';

/** What a member may take along, has agreed to, and how they leave. */

/** Collecting everything takes the backend a while. */
export const DATA_EXPORT_TIMEOUT_MS = 120_000;

export function requestDataExport(options?: ApiRequestOptions): Promise<unknown> {
  return apiGet('/user/data-export', { timeoutMs: DATA_EXPORT_TIMEOUT_MS, ...options });
}

export function getConsent(options?: ApiRequestOptions): Promise<unknown> {
  return apiGet('/user/consent', options);
}

export function getDeletionReasons(options?: ApiRequestOptions): Promise<unknown> {
  return apiGet('/user/account/delete/reasons', options);
}

export function requestAccountDeletion(
  body: { currentPassword: string | null; preferredChannel: 'SMS' | 'EMAIL' | null },
  options?: ApiRequestOptions,
): Promise<unknown> {
  return apiPost('/user/account/delete/request', body, options);
}

export function confirmAccountDeletion(
  body: { code: string; reasonCode?: string; reasonText?: string },
  options?: ApiRequestOptions,
): Promise<unknown> {
  return apiPost('/user/account/delete/confirm', body, options);
}
