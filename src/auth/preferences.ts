export const USER_PREFERENCES_PATH = '/user/preferences';
export const USER_PREFERENCES_LANGUAGE_PATH = '/user/preferences/language';

/** What a member's account remembers. */
export type UserPreferences = {
  language?: string;
};
