/*
 * Pins how tags map to the app's codes, and the checksum of the language configuration.
 */
import { coerceLocale, localeConfigChecksum, normalizeLocale } from './locales';

// Aliases match whole tags only: `zh-TW-x-foo` misses them and falls back to its first part, `zh`.
// An underscore doesn't split, so `pt_PT` finds nothing.
test.each([
  ['EN', 'en'],
  ['es-419', 'es'],
  ['pt-BR', 'pt'],
  ['PT-pt', 'pt-PT'],
  ['zh-CN', 'zh'],
  ['zh-HK', 'zh-TW'],
  ['zh-Hant-TW', 'zh-TW'],
  ['zh-Hant-CN', 'zh'],
  ['zh-TW-x-foo', 'zh'],
  ['pt_PT', null],
  ['sr-Latn', null],
  ['', null],
  [undefined, null],
])('the tag %p stands for %p', (tag, code) => {
  expect(normalizeLocale(tag)).toBe(code);
  expect(coerceLocale(tag)).toBe(code ?? 'en');
});

test('the checksum covers codes, directions, names and the default', () => {
  // The text hashed here is `en|en||en=English`.
  expect(localeConfigChecksum(['en'], [], { en: 'English' }, 'en')).toBe('6fb530af');
  // Changes with an edit to the shipped codes, names, directions or default.
  expect(localeConfigChecksum()).toBe('a1f420a3');
});
