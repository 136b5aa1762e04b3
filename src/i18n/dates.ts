import { dateFormatter } from './formatters';
import type { LocaleCode } from './locales';

/** A year, a month or a day without a time. */
const BARE_DATE = /^\d{4}(-\d\d){0,2}$/;

/** Making a formatter is slow on a phone, and lists ask for the same few again and again. */
const formatters = new Map<string, Intl.DateTimeFormat>();

/**
 * A date from the backend in the reader's words. A bare date means the same day everywhere, so it never moves
 * with the device's time zone; a moment does. A text that is no date comes back as it is; in a language that the
 * platform refuses, the day has its digits.
 */
export function formatDate(
  text: string,
  locale: LocaleCode,
  options: Intl.DateTimeFormatOptions = { dateStyle: 'medium' },
): string {
  const time = Date.parse(text);
  if (Number.isNaN(time)) return text;
  try {
    return formatMoment(time, locale, BARE_DATE.test(text) ? { ...options, timeZone: 'UTC' } : options);
  } catch {
    return new Date(time).toISOString().slice(0, 10);
  }
}

/** A moment in the reader's words. Throws where the platform refuses the language. */
export function formatMoment(time: number, locale: LocaleCode, options: Intl.DateTimeFormatOptions): string {
  const key = `${locale} ${JSON.stringify(options)}`;
  const formatter = formatters.get(key) ?? dateFormatter(locale, options);
  formatters.set(key, formatter);
  return formatter.format(time);
}
