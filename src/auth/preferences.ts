import { fields, oneOf } from '../core/narrow';

export const USER_PREFERENCES_PATH = '/user/preferences';
export const USER_PREFERENCES_LANGUAGE_PATH = '/user/preferences/language';
export const USER_PREFERENCES_THEME_PATH = '/user/preferences/theme';

export const THEME_PREFERENCES = ['light', 'dark', 'auto'] as const;
export const DATE_FORMATS = ['MM/dd/yyyy', 'dd/MM/yyyy', 'yyyy-MM-dd'] as const;
export const TIME_FORMATS = ['12h', '24h'] as const;
export const DOWNLOAD_QUALITIES = ['auto', 'low', 'medium', 'high'] as const;
export const PRESENCE_GRANULARITIES = ['EXACT_TITLE', 'GENRE_ONLY', 'ONLINE'] as const;

const CHOICES = {
  theme: THEME_PREFERENCES,
  dateFormat: DATE_FORMATS,
  timeFormat: TIME_FORMATS,
  downloadQuality: DOWNLOAD_QUALITIES,
  presenceGranularity: PRESENCE_GRANULARITIES,
} as const;

const TEXTS = [
  'language',
  'currency',
  'contentLanguage',
  'contentLanguageSecondary',
  'subtitleLanguage',
  'audioLanguage',
  'effectiveTheme',
] as const;

export const PREFERENCE_SWITCHES = [
  'notificationsEmail',
  'notificationsPush',
  'notificationsMarketing',
  'privacyProfilePublic',
  'privacyShowEmail',
  'showOriginalTitles',
  'autoplayNext',
  'autoplayPreviews',
  'reducedMotion',
  'spoilerSuppression',
  'dataSaver',
  'personalisedRowsEnabled',
  'handleRedirectEnabled',
  'presenceEnabled',
  'themeLocked',
  'historyPaused',
] as const;

type ChoiceField = keyof typeof CHOICES;
export type PreferenceSwitch = (typeof PREFERENCE_SWITCHES)[number];
export type PreferenceField = ChoiceField | (typeof TEXTS)[number] | PreferenceSwitch;

/** What a member's account remembers. */
export type UserPreferences = {
  [Field in ChoiceField]?: (typeof CHOICES)[Field][number] | null;
} & { [Field in (typeof TEXTS)[number]]?: string | null } & { [Field in PreferenceSwitch]?: boolean | null };

export const DEDICATED_ENDPOINT_FIELDS: readonly PreferenceField[] = ['language', 'theme'];
export const READ_ONLY_PREFERENCE_FIELDS: readonly PreferenceField[] = [
  'effectiveTheme',
  'themeLocked',
  'historyPaused',
];
export const WRITABLE_PREFERENCE_FIELDS: readonly PreferenceField[] = [
  'language',
  'theme',
  'dateFormat',
  'timeFormat',
  'currency',
  'notificationsEmail',
  'notificationsPush',
  'notificationsMarketing',
  'privacyProfilePublic',
  'privacyShowEmail',
  'contentLanguage',
  'contentLanguageSecondary',
  'showOriginalTitles',
  'autoplayNext',
  'subtitleLanguage',
  'audioLanguage',
  'autoplayPreviews',
  'reducedMotion',
  'spoilerSuppression',
  'downloadQuality',
  'dataSaver',
  'personalisedRowsEnabled',
  'handleRedirectEnabled',
  'presenceEnabled',
  'presenceGranularity',
];
/** A group of the writable fields that is part of what this module promises. The app treats them like the others. */
export const T7_PREFERENCE_FIELDS: readonly PreferenceField[] = [
  'autoplayPreviews',
  'reducedMotion',
  'spoilerSuppression',
  'downloadQuality',
  'dataSaver',
  'personalisedRowsEnabled',
  'handleRedirectEnabled',
  'presenceEnabled',
  'presenceGranularity',
  'contentLanguageSecondary',
];

export const MARKETING_EMAIL_PREFERENCE_FIELD = 'notificationsMarketing';
export const PREFERENCES_CONTRACT_ERROR_NAME = 'PreferencesContractError';

/** The record as the backend sends it. A value that this app doesn't know is left out. */
export function readPreferences(answer: unknown): UserPreferences {
  const sent = fields(answer) ?? {};
  const preferences: UserPreferences = {};
  for (const name of PREFERENCE_SWITCHES) {
    const value = sent[name];
    if (typeof value === 'boolean' || value === null) preferences[name] = value;
  }
  for (const name of TEXTS) {
    const value = sent[name];
    if (typeof value === 'string' || value === null) preferences[name] = value;
  }
  const choose = <Field extends ChoiceField>(
    name: Field,
    values: readonly NonNullable<UserPreferences[Field]>[],
  ) => {
    const value = oneOf(values, sent[name]);
    if (value !== undefined) preferences[name] = value;
  };
  choose('theme', CHOICES.theme);
  choose('dateFormat', CHOICES.dateFormat);
  choose('timeFormat', CHOICES.timeFormat);
  choose('downloadQuality', CHOICES.downloadQuality);
  choose('presenceGranularity', CHOICES.presenceGranularity);
  return preferences;
}

export function hasDedicatedEndpoint(field: string): boolean {
  return DEDICATED_ENDPOINT_FIELDS.some((name) => name === field);
}

export function isReadOnlyPreference(field: string): boolean {
  return READ_ONLY_PREFERENCE_FIELDS.some((name) => name === field);
}

/** What of a change may go through the general patch. */
export function buildPreferencesPatch(input: UserPreferences): UserPreferences {
  const patch: UserPreferences = {};
  const copy = <Field extends PreferenceField>(field: Field) => {
    if (Object.hasOwn(input, field) && input[field] !== undefined) patch[field] = input[field];
  };
  for (const field of WRITABLE_PREFERENCE_FIELDS) if (!hasDedicatedEndpoint(field)) copy(field);
  return patch;
}

export function isEmptyPreferencesPatch(patch: UserPreferences): boolean {
  return Object.keys(patch).length === 0;
}

export function preferencesContractError(message: string): Error {
  return Object.assign(new Error(message), { name: PREFERENCES_CONTRACT_ERROR_NAME });
}

export function isGranularityMeaningful(presenceEnabled: boolean): boolean {
  return presenceEnabled;
}

export function marketingEmailIsOn(preferences: UserPreferences | null): boolean {
  return preferences?.[MARKETING_EMAIL_PREFERENCE_FIELD] === true;
}

export function marketingEmailPatch(on: boolean): UserPreferences {
  return { [MARKETING_EMAIL_PREFERENCE_FIELD]: on };
}
