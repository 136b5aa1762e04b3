import { numberFormatter } from './formatters';

/** Making a formatter is slow on a phone, and each card of a list asks for the same few. */
const formatters = new Map<string, Intl.NumberFormat>();

/** A number as the language writes it: 1234 is 1,234 in English and 1.234 in German. */
export function formatCount(locale: string, value: number): string {
  return formatNumber(locale, value);
}

/** A large number in few characters: 12345 is 12.3K in English. */
export function formatCompactCount(locale: string, value: number): string {
  return formatNumber(locale, value, { notation: 'compact', maximumFractionDigits: 1 });
}

/** A share of a whole: 0.25 is 25% in English and 25 % in German. */
export function formatPercent(locale: string, fraction: number): string {
  const share = Math.min(1, Math.max(0, fraction));
  try {
    return numberFormatter(locale, { style: 'percent', maximumFractionDigits: 0 }).format(share);
  } catch {
    return `${Math.round(share * 100)}%`;
  }
}

function formatNumber(locale: string, value: number, options: Intl.NumberFormatOptions = {}): string {
  const key = `${locale} ${options.notation}`;
  try {
    const formatter = formatters.get(key) ?? numberFormatter(locale, options);
    formatters.set(key, formatter);
    return formatter.format(value);
  } catch {
    return String(value); // a tag that the platform refuses
  }
}
