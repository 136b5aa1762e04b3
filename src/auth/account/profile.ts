import { apiDelete, apiGet, apiPatch, apiPost, type ApiRequestOptions } from '../../core/api/apiClient';
import { appendFileParts } from '../../core/api/fileParts';
import type { FilePart } from '../../device/imagePicker';

/** The member's names and picture. */

export function getProfile(options?: ApiRequestOptions): Promise<unknown> {
  return apiGet('/user/profile', { ...options, expectBody: true });
}

export function updateProfile(
  body: { firstName?: string | null; lastName?: string | null; displayName?: string | null },
  options?: ApiRequestOptions,
): Promise<unknown> {
  return apiPatch('/user/profile', body, { ...options, mustBeWhole: true });
}

export function getAvatar(options?: ApiRequestOptions): Promise<unknown> {
  return apiGet('/user/profile/avatar', options);
}

export function deleteAvatar(options?: ApiRequestOptions): Promise<unknown> {
  return apiDelete('/user/profile/avatar', options);
}

export function uploadAvatar(file: FilePart, options?: ApiRequestOptions): Promise<unknown> {
  return apiPost('/user/profile/avatar', appendFileParts(new FormData(), 'file', [file]), options);
}

export function getUsernameInfo(options?: ApiRequestOptions): Promise<unknown> {
  return apiGet('/user/username', options);
}

export function changeUsername(newUsername: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiPatch('/user/username', { newUsername }, options);
}

/** For a member who has no username yet. */
export function setUsername(username: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiPost('/user/username', { username }, options);
}

export function checkUsernameAvailability(username: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiGet(`/user/username/availability?username=${encodeURIComponent(username)}`, options);
}
