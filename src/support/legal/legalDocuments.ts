/*
 * Writes the legal documents of both firms when the module loads and looks them up by set name and
 * document key. Each writer gets a firm and returns a heading and a body, which `written` wraps
 * with key, version and language. The results are frozen, as all callers share the same objects.
 */
import { LUMORA_LEGAL_SET, MAKERS_SET, OMBRIN_SET, type LegalSet } from '../../core/app/appIdentity';
import { entryOf } from '../../core/narrow';
import type { LocaleCode } from '../../i18n/locales';
import { childSafety } from './documents/childSafety';
import { contentPolicy } from './documents/contentPolicy';
import { deleteAccount } from './documents/deleteAccount';
import { OSKAVEL, TAVORINA, type Firm } from './documents/firm';
import { help } from './documents/help';
import { privacy } from './documents/privacy';
import { terms } from './documents/terms';

/** The body's lines: `## ` a section, `### ` a heading in it, `- ` a point of a list, anything else a paragraph. */
export type LegalText = Readonly<{ heading: string; body: string }>;

export type LegalDocument = Readonly<{
  product: string;
  documentKey: string;
  versionLabel: string;
  /** Members have to accept this version anew. */
  materialChange: boolean;
  locales: Readonly<Partial<Record<LocaleCode, LegalText>>>;
}>;

/**
 * The keys double as `documentKey` and as the names that `lumoraDocument` accepts, so they must
 * match exactly.
 */
const WRITERS: Readonly<Record<string, (firm: Firm) => LegalText>> = {
  privacy,
  terms,
  'content-policy': contentPolicy,
  'delete-account': deleteAccount,
  support: help,
  'child-safety': childSafety,
};

/**
 * The set's one `termsLabel` becomes the version of every document, not just of the terms.
 * Changing it gives all of them a new version at once.
 */
function written({ termsLabel }: LegalSet, firm: Firm): Readonly<Record<string, LegalDocument>> {
  const documents = Object.entries(WRITERS).map(([documentKey, write]) => {
    const locales = Object.freeze({ en: Object.freeze(write(firm)) });
    const document = {
      product: 'lumora',
      documentKey,
      versionLabel: termsLabel,
      materialChange: true,
      locales,
    };
    return [documentKey, Object.freeze(document)] as const;
  });
  return Object.freeze(Object.fromEntries(documents));
}

const SETS: Readonly<Record<string, Readonly<Record<string, LegalDocument>>>> = Object.freeze({
  [MAKERS_SET.name]: written(MAKERS_SET, TAVORINA),
  [OMBRIN_SET.name]: written(OMBRIN_SET, OSKAVEL),
});

export function documentsForSet(setName: string): Readonly<Record<string, LegalDocument>> | undefined {
  return entryOf(SETS, setName);
}

/** The documents of the firm that operates this build. */
export const LUMORA_DOCUMENTS = documentsForSet(LUMORA_LEGAL_SET.name) ?? {};

export function lumoraDocument(key: string | null | undefined): LegalDocument | null {
  // An empty or absent key skips the lookup, and an unknown one ends as null too.
  return (key && entryOf(LUMORA_DOCUMENTS, key)) || null;
}
