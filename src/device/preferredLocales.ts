import { getLocales } from 'expo-localization';

export type PreferredLocale = { tag: string | null; language: string | null; region: string | null };

/** The languages that the person set on the device, most wanted first. */
export function preferredLocales(): PreferredLocale[] {
  return getLocales().map(({ languageTag, languageCode, regionCode }) => ({
    tag: languageTag,
    language: languageCode,
    region: regionCode,
  }));
}
