/*
 * Reads and changes a member's preferences over the API. A general change is filtered, sent as a
 * patch, and the answer is read back into a record by the same rules as a fetch. The language goes
 * to its own address, because the general patch would drop it.
 */
import { apiGet, apiPatch, type ApiRequestOptions } from '../core/api/apiClient';
import type { LocaleCode } from '../i18n/locales';
import {
  buildPreferencesPatch,
  isEmptyPreferencesPatch,
  preferencesContractError,
  readPreferences,
  USER_PREFERENCES_LANGUAGE_PATH,
  USER_PREFERENCES_PATH,
  type UserPreferences,
} from './preferences';

export async function fetchUserPreferences(options?: ApiRequestOptions): Promise<UserPreferences> {
  // `expectBody` stands after the spread, so a caller's options can't switch it off.
  return readPreferences(await apiGet(USER_PREFERENCES_PATH, { ...options, expectBody: true }));
}

/** Rejects before anything is sent when nothing of the change may be written this way. */
export async function updateUserPreferences(
  input: UserPreferences,
  options?: ApiRequestOptions,
): Promise<UserPreferences> {
  const patch = buildPreferencesPatch(input);
  // This has to look at the filtered patch: an input such as `{ language: 'de' }` has a key, yet
  // nothing of it is left to send.
  if (isEmptyPreferencesPatch(patch)) {
    throw preferencesContractError(
      'the preferences patch is empty after filtering — every field was read-only, had a dedicated endpoint, or is not writable',
    );
  }
  return readPreferences(await apiPatch(USER_PREFERENCES_PATH, patch, { ...options, mustBeWhole: true }));
}

export function updateUserLanguage(language: LocaleCode, options?: ApiRequestOptions): Promise<unknown> {
  // The answer is handed back as it came, without `readPreferences`, hence `unknown`.
  return apiPatch(USER_PREFERENCES_LANGUAGE_PATH, { language }, options);
}
