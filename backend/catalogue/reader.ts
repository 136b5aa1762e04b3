import type { Context, MiddlewareHandler } from 'hono';

import { isBareCatalogPublicId, type CatalogRef } from '../../src/core/catalogRefs';
import { SUPPORTED_LOCALES, type LocaleCode } from '../../src/i18n/locales';
import { signedInMember } from '../members';
import type { Words } from '../data/model';
import { Refusal } from '../refusal';

/** Who reads: their language, and the origin under which they reach the pictures. */
export type Reader = { locale: LocaleCode; origin: string };

/** For what is the same for everybody. A session on such a request is the app's mistake. */
export const anonymous: MiddlewareHandler = async (c, next) => {
  if (signedInMember(c)) throw new Refusal(400, 'This request goes without the session');
  await next();
};

export function readerOf(c: Context): Reader {
  const asked = c.req.query('locale');
  const locale = SUPPORTED_LOCALES.find((code) => code === asked);
  if (!locale) throw new Refusal(400, 'locale must be one of the app’s languages');
  const header = c.req.header('Accept-Language');
  if (header !== undefined && SUPPORTED_LOCALES.some((code) => code === header) && header !== locale) {
    throw new Refusal(400, 'locale and Accept-Language must name the same language');
  }
  return { locale, origin: originOf(c) };
}

export function originOf(c: Context): string {
  return new URL(c.req.url).origin;
}

export function refOf(c: Context): CatalogRef {
  const ref = c.req.param('ref') ?? '';
  if (!isBareCatalogPublicId(ref)) throw new Refusal(400, 'The reference must be a bare public id');
  return ref;
}

/** A whole number from the query, within its bounds; the default where it is absent. */
export function wholeNumber(c: Context, name: string, { min = 0, max = Infinity, or }: Bounds): number {
  const given = c.req.query(name);
  if (given === undefined) return or;
  const value = Number(given);
  if (!/^\d+$/.test(given) || value < min || value > max) {
    throw new Refusal(400, `${name} must be a whole number from ${min} to ${max}`);
  }
  return value;
}

type Bounds = { min?: number; max?: number; or: number };

const LANGUAGES_OF_TEXTS = ['en', 'de', 'es', 'ar'] as const;

/** The text in the reader's language, else in English. */
export function said(words: Words, locale: LocaleCode): string {
  const language = LANGUAGES_OF_TEXTS.find((known) => known === locale);
  return (language && words[language]) || words.en;
}

export function isSaidIn(words: Words | undefined, locale: LocaleCode): boolean {
  return (
    words === undefined || LANGUAGES_OF_TEXTS.some((known) => known === locale && words[known] !== undefined)
  );
}
