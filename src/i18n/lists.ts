import type { LocaleCode } from './locales';

type Joints = { between: string; beforeLastOfTwo: string; beforeLast: string };

const word = (and: string): Joints => ({
  between: ', ',
  beforeLastOfTwo: ` ${and} `,
  beforeLast: ` ${and} `,
});
const commaAndWord = (and: string): Joints => ({ ...word(and), beforeLast: `, ${and} ` });
const chinese: Joints = { between: '、', beforeLastOfTwo: '和', beforeLast: '和' };

/** The phone's script engine can't join lists, so each language's way comes along. */
const JOINTS: Readonly<Record<LocaleCode, Joints>> = {
  en: commaAndWord('and'),
  zh: chinese,
  'zh-TW': chinese,
  es: word('y'),
  pt: word('e'),
  'pt-PT': word('e'),
  hi: commaAndWord('और'),
  ar: { between: ' و', beforeLastOfTwo: ' و', beforeLast: ' و' },
  ru: word('и'),
  ja: { between: '、', beforeLastOfTwo: '、', beforeLast: '、' },
  de: word('und'),
  ko: word('및'),
  fr: word('et'),
  tr: word('ve'),
  it: word('e'),
  vi: word('và'),
  th: { between: ' ', beforeLastOfTwo: 'และ', beforeLast: ' และ' },
};

/** A list as a sentence has it: "A, B, and C". */
export function joinList(values: readonly string[], locale: LocaleCode): string {
  const last = values.at(-1);
  if (last === undefined || values.length === 1) return last ?? '';
  const { between, beforeLastOfTwo, beforeLast } = JOINTS[locale];
  const joint = values.length === 2 ? beforeLastOfTwo : beforeLast;
  return values.slice(0, -1).join(between) + (locale === 'es' ? spanishAnd(last) : joint) + last;
}

/** A list of facts, without an "and": "A, B, C". */
export function enumerate(values: readonly string[], locale: LocaleCode): string {
  if (locale === 'ar') return values.join('، ');
  return values.join(JOINTS[locale].between === '、' ? '、' : ', ');
}

/** "y" becomes "e" before the same sound: "Francia e Italia", but "agua y hielo". */
function spanishAnd(next: string): string {
  return /^h?[ií](?![ae])/i.test(next) ? ' e ' : ' y ';
}
