import { apiGet, apiPatch, type ApiRequestOptions } from '../core/api/apiClient';
import { fields } from '../core/narrow';
import type { LocaleCode } from '../i18n/locales';
import { USER_PREFERENCES_LANGUAGE_PATH, USER_PREFERENCES_PATH, type UserPreferences } from './preferences';

export async function fetchUserPreferences(options?: ApiRequestOptions): Promise<UserPreferences> {
  return fields(await apiGet(USER_PREFERENCES_PATH, { ...options, expectBody: true })) ?? {};
}

export function updateUserLanguage(language: LocaleCode, options?: ApiRequestOptions): Promise<unknown> {
  return apiPatch(USER_PREFERENCES_LANGUAGE_PATH, { language }, options);
}
