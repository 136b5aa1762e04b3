/** A number as the language writes it: 1234 is 1,234 in English and 1.234 in German. */
export function formatCount(locale: string, value: number): string {
  try {
    return new Intl.NumberFormat(locale).format(value);
  } catch {
    return String(value); // a tag that the platform refuses
  }
}

/** A share of a whole: 0.25 is 25% in English and 25 % in German. */
export function formatPercent(locale: string, fraction: number): string {
  const share = Math.min(1, Math.max(0, fraction));
  try {
    return new Intl.NumberFormat(locale, { style: 'percent', maximumFractionDigits: 0 }).format(share);
  } catch {
    return `${Math.round(share * 100)}%`;
  }
}
