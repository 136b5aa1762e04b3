/*
 * Hands out the texts of a language on a phone, where nothing has to be fetched. An entry of
 * `messages` is a getter that requires its module when it is read; later reads get the same module
 * from the cache. The two fetch functions and the hook keep the names and signatures of their
 * counterparts in `catalogues.web.ts`, which do load scripts, so a caller is written the same way
 * for both platforms.
 */
import type { LocaleCode } from './locales';

/**
 * A name leads to a text or to a deeper group, so a reader has to check for a string before
 * showing what it found.
 */
export type MessageTree = { readonly [name: string]: string | MessageTree };

/** Each catalogue's module runs at its first lookup, so that a start pays only for the language in use. */
export const messages: Readonly<Record<LocaleCode, MessageTree>> = {
  // The `require` has to stay inside the getter: an import at the top would run the module at
  // start. The `typeof import` annotation restores the type and loads nothing itself. Spreading
  // `messages` or taking its values reads every getter, and so runs every catalogue.
  get en(): MessageTree {
    const { en }: typeof import('./catalogues/en') = require('./catalogues/en');
    return en;
  },
  get zh(): MessageTree {
    const { zh }: typeof import('./catalogues/zh') = require('./catalogues/zh');
    return zh;
  },
  get 'zh-TW'(): MessageTree {
    const { zhTW }: typeof import('./catalogues/zh-TW') = require('./catalogues/zh-TW');
    return zhTW;
  },
  get es(): MessageTree {
    const { es }: typeof import('./catalogues/es') = require('./catalogues/es');
    return es;
  },
  get pt(): MessageTree {
    const { pt }: typeof import('./catalogues/pt') = require('./catalogues/pt');
    return pt;
  },
  get 'pt-PT'(): MessageTree {
    const { ptPT }: typeof import('./catalogues/pt-PT') = require('./catalogues/pt-PT');
    return ptPT;
  },
  get hi(): MessageTree {
    const { hi }: typeof import('./catalogues/hi') = require('./catalogues/hi');
    return hi;
  },
  get ar(): MessageTree {
    const { ar }: typeof import('./catalogues/ar') = require('./catalogues/ar');
    return ar;
  },
  get ru(): MessageTree {
    const { ru }: typeof import('./catalogues/ru') = require('./catalogues/ru');
    return ru;
  },
  get ja(): MessageTree {
    const { ja }: typeof import('./catalogues/ja') = require('./catalogues/ja');
    return ja;
  },
  get de(): MessageTree {
    const { de }: typeof import('./catalogues/de') = require('./catalogues/de');
    return de;
  },
  get ko(): MessageTree {
    const { ko }: typeof import('./catalogues/ko') = require('./catalogues/ko');
    return ko;
  },
  get fr(): MessageTree {
    const { fr }: typeof import('./catalogues/fr') = require('./catalogues/fr');
    return fr;
  },
  get tr(): MessageTree {
    const { tr }: typeof import('./catalogues/tr') = require('./catalogues/tr');
    return tr;
  },
  get it(): MessageTree {
    const { it }: typeof import('./catalogues/it') = require('./catalogues/it');
    return it;
  },
  get vi(): MessageTree {
    const { vi }: typeof import('./catalogues/vi') = require('./catalogues/vi');
    return vi;
  },
  get th(): MessageTree {
    const { th }: typeof import('./catalogues/th') = require('./catalogues/th');
    return th;
  },
};

/** A phone has every language on board. */
export async function fetchCatalogue(_locale: LocaleCode): Promise<void> {}
export async function fetchOtherCatalogues(): Promise<void> {}

/**
 * Ready at the first render; the web's hook can answer false while a script is loading.
 */
export function useCatalogue(_locale: LocaleCode): boolean {
  return true;
}
