import { numberFormatter } from './formatters';

const UNITS = { gigabyte: 'GB', megabyte: 'MB', kilobyte: 'kB' } as const;
type Unit = keyof typeof UNITS;

/** By language and unit; null where the phone has no such format. */
const formatters = new Map<string, Intl.NumberFormat | null>();

/** The size of a file in few characters: 10485760 is 10 MB in English. */
export function formatBytes(locale: string, bytes: number | null | undefined): string | null {
  if (typeof bytes !== 'number' || !Number.isFinite(bytes) || bytes < 0) return null;
  // What would be 1000 of a unit is one of the next.
  if (bytes >= 999_500_000) return formatted(locale, Math.round(bytes / 1e8) / 10, 'gigabyte');
  if (bytes >= 999_500) return formatted(locale, Math.round(bytes / 1e6), 'megabyte');
  return formatted(locale, Math.round(bytes / 1e3), 'kilobyte');
}

function formatted(locale: string, value: number, unit: Unit): string {
  try {
    const text = formatterOf(locale, unit)?.format(value);
    if (text) return text;
  } catch {
    // Said without the phone's help.
  }
  return `${value} ${UNITS[unit]}`;
}

function formatterOf(locale: string, unit: Unit): Intl.NumberFormat | null {
  const key = `${locale}|${unit}`;
  const known = formatters.get(key);
  if (known !== undefined) return known;
  let formatter: Intl.NumberFormat | null = null;
  try {
    const maximumFractionDigits = unit === 'gigabyte' ? 1 : 0;
    formatter = numberFormatter(locale, {
      style: 'unit',
      unit,
      unitDisplay: 'short',
      maximumFractionDigits,
    });
  } catch {
    // Remembered, so that the phone isn't asked again.
  }
  formatters.set(key, formatter);
  return formatter;
}
