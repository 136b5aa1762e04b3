import { getCalendars } from 'expo-localization';

/** The IANA name of the phone's time zone. */
export function phoneTimeZone(): string | null {
  return getCalendars()[0]?.timeZone ?? null;
}
