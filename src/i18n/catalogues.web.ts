import { useEffect, useState } from 'react';

import { logger } from '../core/logger';
import { createStore, useStore } from '../core/state/store';
import type { MessageTree } from './catalogues';
import { en } from './catalogues/en';
import { SUPPORTED_LOCALES, type LocaleCode } from './locales';

/** A language whose texts aren't here: lookup finds nothing and takes the English text. */
const silent: MessageTree = {};

/** Each language is a script of its own, so that a start loads the one in use beside the fallback of all. */
const scripts: Partial<Record<LocaleCode, () => Promise<MessageTree>>> = {
  es: async () => (await import('./catalogues/es')).es,
  ar: async () => (await import('./catalogues/ar')).ar,
  de: async () => (await import('./catalogues/de')).de,
  fr: async () => (await import('./catalogues/fr')).fr,
  pt: async () => (await import('./catalogues/pt')).pt,
  it: async () => (await import('./catalogues/it')).it,
  tr: async () => (await import('./catalogues/tr')).tr,
  ru: async () => (await import('./catalogues/ru')).ru,
  hi: async () => (await import('./catalogues/hi')).hi,
  ja: async () => (await import('./catalogues/ja')).ja,
  ko: async () => (await import('./catalogues/ko')).ko,
  'pt-PT': async () => (await import('./catalogues/pt-PT')).ptPT,
  th: async () => (await import('./catalogues/th')).th,
  vi: async () => (await import('./catalogues/vi')).vi,
  zh: async () => (await import('./catalogues/zh')).zh,
  'zh-TW': async () => (await import('./catalogues/zh-TW')).zhTW,
};

export const messages: Record<LocaleCode, MessageTree> = {
  en,
  zh: silent,
  'zh-TW': silent,
  es: silent,
  pt: silent,
  'pt-PT': silent,
  hi: silent,
  ar: silent,
  ru: silent,
  ja: silent,
  de: silent,
  ko: silent,
  fr: silent,
  tr: silent,
  it: silent,
  vi: silent,
  th: silent,
};

const here = createStore<ReadonlySet<LocaleCode>>(new Set());

export async function fetchCatalogue(locale: LocaleCode): Promise<void> {
  const script = scripts[locale];
  if (!script || here.get().has(locale)) return;
  try {
    messages[locale] = await script();
    here.set(new Set(here.get()).add(locale));
  } catch (error) {
    logger.warn('i18n', 'the texts of a language did not come; English stands in', { locale, error });
  }
}

/** Whether the language can speak by now: in its own words, or in English once its texts failed to come. */
export function useCatalogue(locale: LocaleCode): boolean {
  const languages = useStore(here);
  const speaks = scripts[locale] === undefined || languages.has(locale);
  const [asked, setAsked] = useState<LocaleCode>();
  useEffect(() => {
    if (speaks) return;
    let current = true;
    void fetchCatalogue(locale).then(() => current && setAsked(locale));
    return () => void (current = false);
  }, [locale, speaks]);
  return speaks || asked === locale;
}

/** Once a reader looks at the list of languages: then whichever they take speaks at once. */
export async function fetchOtherCatalogues(): Promise<void> {
  await Promise.all(SUPPORTED_LOCALES.map(fetchCatalogue));
}
