export const SUPPORTED_LOCALES = [
  'en',
  'zh',
  'zh-TW',
  'es',
  'pt',
  'pt-PT',
  'hi',
  'ar',
  'ru',
  'ja',
  'de',
  'ko',
  'fr',
  'tr',
  'it',
  'vi',
  'th',
] as const;

export type LocaleCode = (typeof SUPPORTED_LOCALES)[number];

export const DEFAULT_LOCALE: LocaleCode = 'en';

export const RTL_LOCALES: readonly LocaleCode[] = ['ar'];

export const LOCALE_NAMES: Readonly<Record<LocaleCode, string>> = {
  en: 'English',
  zh: '中文 (简体)',
  'zh-TW': '繁體中文',
  es: 'Español',
  pt: 'Português (Brasil)',
  'pt-PT': 'Português (Portugal)',
  hi: 'हिन्दी',
  ar: 'العربية',
  ru: 'Русский',
  ja: '日本語',
  de: 'Deutsch',
  ko: '한국어',
  fr: 'Français',
  tr: 'Türkçe',
  it: 'Italiano',
  vi: 'Tiếng Việt',
  th: 'ไทย',
};

/** Tags whose first part alone would name the wrong script or country. */
const ALIASES: ReadonlyMap<string, LocaleCode> = new Map([
  ['zh-tw', 'zh-TW'],
  ['pt-pt', 'pt-PT'],
  ['zh-hant', 'zh-TW'],
  ['zh-hant-tw', 'zh-TW'],
  ['zh-hant-hk', 'zh-TW'],
  ['zh-hant-mo', 'zh-TW'],
  ['zh-hk', 'zh-TW'],
  ['zh-mo', 'zh-TW'],
  ['zh-hans', 'zh'],
  ['zh-hans-cn', 'zh'],
  ['zh-hans-sg', 'zh'],
]);

/** Exact: `zh-tw` and `EN` are not codes. */
export function isSupportedLocale(text: string | null | undefined): text is LocaleCode {
  return SUPPORTED_LOCALES.some((code) => code === text);
}

export function isRTL(locale: string): boolean {
  return RTL_LOCALES.some((code) => code === locale);
}

/** The language that a tag stands for, or null where the app doesn't speak it. */
export function normalizeLocale(text: string | null | undefined): LocaleCode | null {
  if (!text) return null;
  const tag = text.toLowerCase();
  const alias = ALIASES.get(tag);
  if (alias) return alias;
  const primary = tag.split('-')[0];
  return isSupportedLocale(primary) ? primary : null;
}

export function coerceLocale(text: string | null | undefined): LocaleCode {
  return normalizeLocale(text) ?? DEFAULT_LOCALE;
}

/** A fingerprint by which builds and servers can tell that they speak the same languages. */
export function localeConfigChecksum(
  locales: readonly string[] = SUPPORTED_LOCALES,
  rtl: readonly string[] = RTL_LOCALES,
  names: Readonly<Record<string, string>> = LOCALE_NAMES,
  defaultCode: string = DEFAULT_LOCALE,
): string {
  const named = locales.map((code) => `${code}=${names[code] ?? ''}`);
  return fnv1a([defaultCode, locales.join(','), rtl.join(','), named.join(',')].join('|'));
}

/** 32-bit FNV-1a over UTF-16 code units. */
function fnv1a(text: string): string {
  let hash = 0x811c9dc5;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 0x01000193);
  return (hash >>> 0).toString(16).padStart(8, '0');
}
