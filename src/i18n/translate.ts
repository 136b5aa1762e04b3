import { logger } from '../core/logger';
import { entryOf } from '../core/narrow';
import { messages } from './catalogues';
import { DEFAULT_LOCALE, isSupportedLocale } from './locales';
import { hasKey, translate, type MessageParams, type TranslationConfig } from './messageFormat';
import { humaniseMissingKey } from './missingKeyText';

export type MissingKeySink = (key: string, locale: string) => void;

const config: TranslationConfig = {
  messages,
  defaultLocale: DEFAULT_LOCALE,
  isSupportedLocale,
  builtInParams: { appName: 'Lumora' },
  warnMissing,
};

let aliases: Readonly<Record<string, string>> = {};
let missingKeySink: MissingKeySink | null = null;
const logged = new Set<string>();
const told = new Set<string>();

/** The text for a key in the reader's language; a missing key is reported once and comes back as readable words. */
export function t(locale: string | null | undefined, key: string, params?: MessageParams): string {
  const target = aliased(key);
  const text = translate(config, locale, target, params);
  return text !== target || hasKey(config, locale, target) ? text : humaniseMissingKey(target);
}

/** Like `t`, but a missing key comes back as it is, so that a caller can tell. */
export function tOrKey(locale: string | null | undefined, key: string, params?: MessageParams): string {
  return translate(config, locale, aliased(key), params);
}

export function hasTranslation(locale: string | null | undefined, key: string): boolean {
  return hasKey(config, locale, aliased(key));
}

/** Points keys at other keys, one step only, for an app that words some things its own way. */
export function setKeyAliases(table: Readonly<Record<string, string>>): void {
  aliases = table;
}

export function setMissingKeySink(sink: MissingKeySink | null): void {
  missingKeySink = sink;
}

export function resetMissingKeyReports(): void {
  logged.clear();
  told.clear();
}

function aliased(key: string): string {
  return entryOf(aliases, key) ?? key;
}

function warnMissing(key: string, locale: string): void {
  const missing = key.slice(0, 120);
  if (firstTime(logged, missing)) logger.warn('i18n', 'missing translation key', { missing, locale });
  if (!missingKeySink || !firstTime(told, missing)) return;
  try {
    missingKeySink(missing, locale);
  } catch (error) {
    logger.warn('i18n', 'missing-key sink failed', error);
  }
}

/** Admits a key once. A full set admits none, so that keys made from wild values can't flood the reports. */
export function firstTime(seen: Set<string>, key: string): boolean {
  if (seen.has(key) || seen.size >= 500) return false;
  seen.add(key);
  return true;
}
