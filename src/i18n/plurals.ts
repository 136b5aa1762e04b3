import type { LocaleCode } from './locales';

type Category = 'zero' | 'one' | 'two' | 'few' | 'many' | 'other';
type Rule = (n: number) => Category;

const within = (n: number, first: number, last: number) => Number.isInteger(n) && n >= first && n <= last;
const wholeMillions = (n: number) => n > 0 && n % 1_000_000 === 0;

const never: Rule = () => 'other';
const exactlyOne: Rule = (n) => (n === 1 ? 'one' : 'other');
const upToOne: Rule = (n) => (n <= 1 ? 'one' : 'other');
const oneOrMillions: Rule = (n) => (wholeMillions(n) ? 'many' : exactlyOne(n));
const underTwoOrMillions: Rule = (n) => (wholeMillions(n) ? 'many' : n < 2 ? 'one' : 'other');

const arabic: Rule = (n) => {
  if (n === 0) return 'zero';
  if (n === 1) return 'one';
  if (n === 2) return 'two';
  if (within(n % 100, 3, 10)) return 'few';
  return within(n % 100, 11, 99) ? 'many' : 'other';
};

const russian: Rule = (n) => {
  if (!Number.isInteger(n)) return 'other';
  if (within(n % 100, 11, 14)) return 'many';
  if (n % 10 === 1) return 'one';
  return within(n % 10, 2, 4) ? 'few' : 'many';
};

/** The phone's script engine has no plural rules of its own, so they come along with the app. */
const RULES: Readonly<Record<LocaleCode, Rule>> = {
  en: exactlyOne,
  zh: never,
  'zh-TW': never,
  es: oneOrMillions,
  pt: underTwoOrMillions,
  'pt-PT': oneOrMillions,
  hi: upToOne,
  ar: arabic,
  ru: russian,
  ja: never,
  de: exactlyOne,
  ko: never,
  fr: underTwoOrMillions,
  tr: exactlyOne,
  it: oneOrMillions,
  vi: never,
  th: never,
};

/** The plural category of a number: zero, one, two, few, many or other. The sign never counts. */
export function pluralCategory(locale: LocaleCode, value: number): string {
  return RULES[locale](Math.abs(value));
}
