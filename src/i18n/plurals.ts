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
