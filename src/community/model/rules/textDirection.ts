import { isRTL, type LocaleCode } from '../../../i18n/locales';

const RIGHT_TO_LEFT =
  '\\u0590-\\u05FF\\u0600-\\u060B\\u060D-\\u061A\\u061C-\\u061E\\u0620-\\u065F\\u066E-\\u06EF\\u06FA-\\u08FF' +
  '\\uFB1D-\\uFDFF\\uFE70-\\uFEFC';
const LEFT_TO_RIGHT =
  'A-Za-z\\u00C0-\\u00D6\\u00D8-\\u00F6\\u00F8-\\u024F\\u1E00-\\u1EFF\\u0370-\\u03FF\\u0400-\\u052F' +
  '\\u0531-\\u0587\\u0900-\\u0DFF\\u0E00-\\u0EFF\\u0F00-\\u0FFF\\u1000-\\u109F\\u10A0-\\u10FF' +
  '\\u1100-\\u11FF\\u1200-\\u137F\\u1780-\\u17FF\\u3040-\\u30FF\\u3130-\\u318F\\u3400-\\u9FFF' +
  '\\uAC00-\\uD7AF\\uFF21-\\uFF3A\\uFF41-\\uFF5A';
/** The first letter that has a direction. Digits, signs and emoji go along with what is around them. */
const FIRST_DIRECTED = new RegExp(`([${RIGHT_TO_LEFT}])|[${LEFT_TO_RIGHT}]`);

export function memberTextDirection(text: string | null | undefined): 'rtl' | 'ltr' | null {
  const match = FIRST_DIRECTED.exec(text ?? '');
  if (!match) return null;
  return match[1] ? 'rtl' : 'ltr';
}

/** Lays out what a member wrote by its own language where that runs against the app's. */
export function memberTextStyle(
  text: string | null | undefined,
  locale: LocaleCode,
): { textAlign: 'right'; writingDirection: 'rtl' | 'ltr' } | null {
  const direction = memberTextDirection(text);
  if (direction === null || direction === (isRTL(locale) ? 'rtl' : 'ltr')) return null;
  return { textAlign: 'right', writingDirection: direction };
}
