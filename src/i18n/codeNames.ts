import { displayName } from '../device/nativeCore';
import { isSupportedLocale, LOCALE_NAMES, type LocaleCode } from './locales';

/** What the reader calls a language, or null where nobody knows it. */
export function languageName(code: string, locale: LocaleCode): string | null {
  return nameOf(code, 'language', locale) ?? ownName(code);
}

/** What the reader calls a country, or null where nobody knows it. */
export function countryName(code: string, locale: LocaleCode): string | null {
  return nameOf(code.toUpperCase(), 'region', locale);
}

/** Android names codes through the native module, a browser through its own tables; each lacks the other's way. */
function nameOf(code: string, kind: 'language' | 'region', locale: LocaleCode): string | null {
  const name = displayName(code, kind, locale) ?? browserName(code, kind, locale);
  return name && name.toLowerCase() !== code.toLowerCase() ? name : null;
}

function browserName(code: string, kind: 'language' | 'region', locale: LocaleCode): string | undefined {
  if (typeof Intl.DisplayNames !== 'function') return undefined;
  try {
    return new Intl.DisplayNames(locale, { type: kind, fallback: 'none' }).of(code);
  } catch {
    return undefined; // not the shape of a code
  }
}

/** A language's name for itself, without the country or script that tells two of ours apart. */
function ownName(code: string): string | null {
  return isSupportedLocale(code) ? LOCALE_NAMES[code].replace(/ \(.*\)$/, '') : null;
}
