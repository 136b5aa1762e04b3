import { getLocales } from 'expo-localization';

/** The languages that the person set on the device, most wanted first. */
export function preferredLocales(): { tag: string | null; language: string | null }[] {
  return getLocales().map(({ languageTag, languageCode }) => ({ tag: languageTag, language: languageCode }));
}
