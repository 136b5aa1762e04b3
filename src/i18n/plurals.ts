import * as cardinals from 'make-plural/cardinals';

import type { LocaleCode } from './locales';

/** The phone's script engine has no plural rules of its own, so they come along with the app. */
const RULES: Readonly<Record<LocaleCode, (n: number) => string>> = {
  en: cardinals.en,
  zh: cardinals.zh,
  'zh-TW': cardinals.zh,
  es: cardinals.es,
  pt: cardinals.pt,
  'pt-PT': cardinals.pt_PT,
  hi: cardinals.hi,
  ar: cardinals.ar,
  ru: cardinals.ru,
  ja: cardinals.ja,
  de: cardinals.de,
  ko: cardinals.ko,
  fr: cardinals.fr,
  tr: cardinals.tr,
  it: cardinals.it,
  vi: cardinals.vi,
  th: cardinals.th,
};

/** The plural category of a number: zero, one, two, few, many or other. The sign never counts. */
export function pluralCategory(locale: LocaleCode, value: number): string {
  return RULES[locale](Math.abs(value));
}

/** A number as the language writes it: 1234 is 1,234 in English and 1.234 in German. */
export function formatCount(locale: string, value: number): string {
  try {
    return new Intl.NumberFormat(locale).format(value);
  } catch {
    return String(value); // a tag that the platform refuses
  }
}
