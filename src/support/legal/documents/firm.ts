/*
 * Gathers what the legal documents have in common: the details of two firms, the addresses to
 * write to, and the closing sections. The values are put together once, when the module loads, and
 * the documents only insert them.
 */
import { MAKERS_SET, OMBRIN_SET } from '../../../core/app/appIdentity';
import { settings } from '../../../core/app/settings';
import { supportAddress } from '../../../core/routes/doors';

/** Who operates an edition of the app, in the words that its documents use. */
export type Firm = {
  name: string;
  form: string;
  registration: string;
  address: string;
  country: string;
  law: string;
  courts: string;
  storage: string;
  noticePostal: string;
};

/**
 * The spread stands last, so a key that the settings also held would win over the one above it.
 */
export const TAVORINA: Firm = {
  name: 'Tavorina',
  noticePostal: MAKERS_SET.noticePostal,
  ...settings.legal.maker,
};

export const OSKAVEL: Firm = {
  name: 'OSKAVEL',
  noticePostal: OMBRIN_SET.noticePostal,
  ...settings.legal.ombrin,
};

export const SUPPORT = supportAddress('lumora');
export const RIGHTS = settings.rightsAddresses.lumora;

/** How every document ends. */
export const LANGUAGE = `## Language

The English text of this document is the one that counts. Translations are there to help you read it.`;

/**
 * Brings its own “## ” line, so a document sets it off with an empty line and adds no heading.
 */
export const CHANGES = `## Changes

The version in force is the one published here. Each published version carries a version label, which stands under the title.`;
