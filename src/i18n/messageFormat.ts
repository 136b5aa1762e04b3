import { entryOf } from '../core/narrow';
import type { MessageTree } from './catalogues';
import type { LocaleCode } from './locales';
import { formatCount } from './numbers';
import { pluralCategory } from './plurals';

export type MessageParams = Readonly<Record<string, string | number | boolean | null | undefined>>;

export type TranslationConfig = {
  messages: Readonly<Record<LocaleCode, MessageTree>>;
  defaultLocale: LocaleCode;
  isSupportedLocale: (locale: string | null | undefined) => locale is LocaleCode;
  /** Parameters that every text may use; a caller's own win over them. */
  builtInParams: MessageParams;
  warnMissing: (key: string, locale: LocaleCode) => void;
};

/** The finished text, or the key itself where no catalogue holds it. */
export function translate(
  config: TranslationConfig,
  locale: string | null | undefined,
  key: string,
  params?: MessageParams,
): string {
  const wanted = config.isSupportedLocale(locale) ? locale : config.defaultLocale;
  const own = getValue(config.messages[wanted], key);
  const message = own ?? getValue(config.messages[config.defaultLocale], key);
  if (message === undefined) {
    config.warnMissing(key, wanted);
    return key;
  }
  if (!message.includes('{')) return message;

  // A text borrowed from the default language keeps that language's plurals, but counts as the reader does.
  const grammar = own === undefined ? config.defaultLocale : wanted;
  return fillPlaceholders(selectPlurals(message, params, grammar, locale ?? wanted), {
    ...config.builtInParams,
    ...params,
  });
}

export function hasKey(config: TranslationConfig, locale: string | null | undefined, key: string): boolean {
  const wanted = config.isSupportedLocale(locale) ? locale : config.defaultLocale;
  return [wanted, config.defaultLocale].some((code) => getValue(config.messages[code], key) !== undefined);
}

/** The text at a dotted key; a group of texts is none. */
export function getValue(catalogue: MessageTree, key: string): string | undefined {
  let node: string | MessageTree | undefined = catalogue;
  for (const name of key.split('.')) {
    if (typeof node !== 'object') return undefined;
    node = node[name];
  }
  return typeof node === 'string' ? node : undefined;
}

const PLURAL_OPENER = /\{(\w+),\s*plural\s*,/;

/**
 * Replaces each block such as `{count, plural, one {# title} other {# titles}}` by the branch for its number.
 * A block that is malformed or has no number stays as written: a reader can still make sense of it.
 */
export function selectPlurals(
  message: string,
  params: MessageParams | undefined,
  grammar: LocaleCode,
  numberLocale: string,
): string {
  let result = '';
  let rest = message;
  for (;;) {
    const opener = PLURAL_OPENER.exec(rest);
    const end = opener ? closingBrace(rest, opener.index) : -1;
    if (!opener || end < 0) return result + rest;

    const value = numberIn(params?.[opener[1] ?? '']);
    const branches = parseBranches(rest.slice(opener.index + opener[0].length, end));
    const branch =
      value === undefined
        ? undefined
        : (branches?.get(`=${value}`) ??
          branches?.get(pluralCategory(grammar, value)) ??
          branches?.get('other'));

    result += rest.slice(0, opener.index);
    if (value === undefined || branch === undefined) {
      result += rest.slice(opener.index, end + 1);
    } else {
      const counted = replaceTopLevelHash(branch, formatCount(numberLocale, value));
      result += selectPlurals(counted, params, grammar, numberLocale);
    }
    rest = rest.slice(end + 1);
  }
}

/** Fills the "#" signs of a branch; those inside further braces belong to a nested block. */
export function replaceTopLevelHash(branch: string, count: string): string {
  let depth = 0;
  let result = '';
  for (const char of branch) {
    if (char === '{') depth++;
    if (char === '}') depth--;
    result += char === '#' && depth === 0 ? count : char;
  }
  return result;
}

/** Where the brace that opens at `start` closes, or -1. */
function closingBrace(text: string, start: number): number {
  let depth = 0;
  for (let i = start; i < text.length; i++) {
    if (text[i] === '{') depth++;
    if (text[i] === '}' && --depth === 0) return i;
  }
  return -1;
}

/** The branches by selector; undefined unless they fill the whole body and one of them is `other`. */
function parseBranches(body: string): Map<string, string> | undefined {
  const branches = new Map<string, string>();
  let rest = body.trim();
  while (rest !== '') {
    const selector = /^([^\s{]+)\s*\{/.exec(rest);
    const end = selector ? closingBrace(rest, selector[0].length - 1) : -1;
    if (!selector?.[1] || end < 0) return undefined;
    branches.set(selector[1], rest.slice(selector[0].length, end));
    rest = rest.slice(end + 1).trimStart();
  }
  return branches.has('other') ? branches : undefined;
}

function numberIn(value: MessageParams[string]): number | undefined {
  const numeric = typeof value === 'string' && /^-?\d+(\.\d+)?$/.test(value.trim()) ? Number(value) : value;
  return typeof numeric === 'number' && Number.isFinite(numeric) ? numeric : undefined;
}

function fillPlaceholders(message: string, values: MessageParams): string {
  return message.replace(/\{(\w+)\}/g, (written, name: string) => String(entryOf(values, name) ?? written));
}
