/**
 * Makes all formatters of numbers and dates. The texts have the digits 0 to 9 in every language, but many phones write
 * Arabic numbers with other ones, and a sentence would then have both kinds.
 */
const DIGITS = { numberingSystem: 'latn' } as const;

export function numberFormatter(locale: string, options?: Intl.NumberFormatOptions): Intl.NumberFormat {
  return new Intl.NumberFormat(locale, { ...DIGITS, ...options });
}

/** In the calendar that all titles are dated by: Thai has another one. */
export function dateFormatter(locale: string, options?: Intl.DateTimeFormatOptions): Intl.DateTimeFormat {
  return new Intl.DateTimeFormat(locale, { calendar: 'gregory', ...DIGITS, ...options });
}

export function relativeTimeFormatter(locale: string): Intl.RelativeTimeFormat {
  return new Intl.RelativeTimeFormat(locale, { numeric: 'auto', ...DIGITS });
}

/** For a phone that has no formatter of the wanted kind. */
export function groupedDigits(locale: string, value: number): string {
  return value.toLocaleString(locale, DIGITS);
}
