/*
 * Holds the table of preference fields from which the types, the lists of names and the checks are
 * derived. Answers pass through `readPreferences`, which keeps known fields with fitting values;
 * changes pass through `buildPreferencesPatch`, which keeps the fields that the general patch may
 * carry. Both return new objects and leave their input alone.
 */
import { fields, oneOf } from '../core/narrow';

export const USER_PREFERENCES_PATH = '/user/preferences';
export const USER_PREFERENCES_LANGUAGE_PATH = '/user/preferences/language';
export const USER_PREFERENCES_THEME_PATH = '/user/preferences/theme';

export const THEME_PREFERENCES = ['light', 'dark', 'auto'] as const;
export const DATE_FORMATS = ['MM/dd/yyyy', 'dd/MM/yyyy', 'yyyy-MM-dd'] as const;
export const TIME_FORMATS = ['12h', '24h'] as const;
export const DOWNLOAD_QUALITIES = ['auto', 'low', 'medium', 'high'] as const;
export const PRESENCE_GRANULARITIES = ['EXACT_TITLE', 'GENRE_ONLY', 'ONLINE'] as const;

/** What each field holds: a text, a switch's state or one of a few words. A new preference stands in `PATCHED`. */
const AT_OWN_ADDRESS = { language: 'text', theme: THEME_PREFERENCES } as const;
/**
 * An entry here makes a field typed, readable and patchable at once. The kind given decides which
 * values survive reading: with `'switch'`, for example, the text `'yes'` is dropped.
 */
const PATCHED = {
  dateFormat: DATE_FORMATS,
  timeFormat: TIME_FORMATS,
  currency: 'text',
  notificationsEmail: 'switch',
  notificationsPush: 'switch',
  notificationsMarketing: 'switch',
  privacyProfilePublic: 'switch',
  privacyShowEmail: 'switch',
  contentLanguage: 'text',
  contentLanguageSecondary: 'text',
  showOriginalTitles: 'switch',
  autoplayNext: 'switch',
  subtitleLanguage: 'text',
  audioLanguage: 'text',
  autoplayPreviews: 'switch',
  reducedMotion: 'switch',
  spoilerSuppression: 'switch',
  downloadQuality: DOWNLOAD_QUALITIES,
  dataSaver: 'switch',
  personalisedRowsEnabled: 'switch',
  handleRedirectEnabled: 'switch',
  presenceEnabled: 'switch',
  presenceGranularity: PRESENCE_GRANULARITIES,
} as const;
/**
 * These are read from answers but stay out of the writable list, so a change that names them loses
 * them without an error as long as another field remains.
 */
const READ_ONLY = { effectiveTheme: 'text', themeLocked: 'switch', historyPaused: 'switch' } as const;
const FIELDS = { ...AT_OWN_ADDRESS, ...PATCHED, ...READ_ONLY };

type Fields = typeof FIELDS;
/**
 * Turns a field's kind into its type: `'switch'` gives boolean, a word list gives the union of its
 * words, as `'12h' | '24h'` for `timeFormat`, and what remains, `'text'`, gives string. The lists
 * need their `as const`, or the union would widen to string.
 */
type Value<Holds> = Holds extends 'switch' ? boolean : Holds extends readonly (infer Word)[] ? Word : string;
export type PreferenceField = keyof Fields;
/**
 * Each field that isn't a switch maps to `never`, which disappears from the union when the mapped
 * type is indexed. What stays is the names of the boolean fields.
 */
export type PreferenceSwitch = {
  [Field in PreferenceField]: Fields[Field] extends 'switch' ? Field : never;
}[PreferenceField];

/** What a member's account remembers. */
export type UserPreferences = { [Field in PreferenceField]?: Value<Fields[Field]> | null };

/**
 * `Object.keys` is typed as plain strings. The cast holds because the tables passed in have
 * exactly the keys that their types declare.
 */
const namesOf = <Field extends string>(fields: Record<Field, unknown>) => Object.keys(fields) as Field[];

export const DEDICATED_ENDPOINT_FIELDS: readonly PreferenceField[] = namesOf(AT_OWN_ADDRESS);
export const READ_ONLY_PREFERENCE_FIELDS: readonly PreferenceField[] = namesOf(READ_ONLY);
/**
 * Writable means by either way: the fields with their own address are included, so whoever builds
 * a general patch must still take them out.
 */
export const WRITABLE_PREFERENCE_FIELDS: readonly PreferenceField[] = [
  ...DEDICATED_ENDPOINT_FIELDS,
  ...namesOf(PATCHED),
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
  // An answer without readable fields ends as an empty record, not as an error.
  const sent = fields(answer) ?? {};
  const known = namesOf(FIELDS).filter((name) => isValue(FIELDS[name], sent[name]));
  return Object.fromEntries(known.map((name) => [name, sent[name]]));
}

/**
 * `null` fits every kind, so a field that was sent as `null` stays in the record, while a switch
 * or text that is missing is `undefined` and drops out.
 */
function isValue(holds: Fields[PreferenceField], value: unknown): boolean {
  if (value === null) return true;
  if (holds === 'switch') return typeof value === 'boolean';
  return holds === 'text' ? typeof value === 'string' : oneOf<unknown>(holds, value) !== undefined;
}

/**
 * Takes any string, which is why it compares with `some`: `includes` on this list would accept
 * only a `PreferenceField`.
 */
export function hasDedicatedEndpoint(field: string): boolean {
  return DEDICATED_ENDPOINT_FIELDS.some((name) => name === field);
}

export function isReadOnlyPreference(field: string): boolean {
  return READ_ONLY_PREFERENCE_FIELDS.some((name) => name === field);
}

/** What of a change may go through the general patch. */
export function buildPreferencesPatch(input: UserPreferences): UserPreferences {
  const patch: UserPreferences = {};
  // The type parameter ties both sides to the same field. With a plain union of names, TypeScript
  // would refuse the assignment, since the value of one field might not fit another.
  const copy = <Field extends PreferenceField>(field: Field) => {
    // `undefined` is skipped but `null` is copied: `{ currency: undefined, contentLanguage: null
    // }` gives `{ contentLanguage: null }`.
    if (Object.hasOwn(input, field) && input[field] !== undefined) patch[field] = input[field];
  };
  // Walks the known names and not the input's keys, so an unknown key in the input can't reach the
  // patch.
  for (const field of WRITABLE_PREFERENCE_FIELDS) if (!hasDedicatedEndpoint(field)) copy(field);
  return patch;
}

/**
 * Counts keys, not values: a patch that only sets a field to `null` isn't empty.
 */
export function isEmptyPreferencesPatch(patch: UserPreferences): boolean {
  return Object.keys(patch).length === 0;
}

/**
 * The error is a plain `Error` with its name replaced, so callers tell it apart by `name`; there
 * is no class for `instanceof`.
 */
export function preferencesContractError(message: string): Error {
  return Object.assign(new Error(message), { name: PREFERENCES_CONTRACT_ERROR_NAME });
}

export function isGranularityMeaningful(presenceEnabled: boolean): boolean {
  return presenceEnabled;
}

/**
 * A missing record, a missing field and `null` all count as off.
 */
export function marketingEmailIsOn(preferences: UserPreferences | null): boolean {
  return preferences?.[MARKETING_EMAIL_PREFERENCE_FIELD] === true;
}

export function marketingEmailPatch(on: boolean): UserPreferences {
  return { [MARKETING_EMAIL_PREFERENCE_FIELD]: on };
}
