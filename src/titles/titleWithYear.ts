/*
 * Adds the year to a title through the translated pattern for the card types listed here, and
 * hands the titles of other types back unchanged.
 */
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import type { CatalogCard } from './types';

const TYPES_WITH_YEAR: readonly CatalogCard['type'][] = [
  'MOVIE',
  'TV_MOVIE',
  'SHORT',
  'SERIES',
  'MINI_SERIES',
];
const ENDS_IN_YEAR = /\([0-9]{4}\)\s*$/;

export function titleWithYear(
  locale: LocaleCode,
  title: string,
  { type, year }: Pick<CatalogCard, 'type' | 'year'>,
): string {
  return TYPES_WITH_YEAR.includes(type) ? titleWithGivenYear(locale, title, year) : title;
}

export function titleWithGivenYear(
  locale: LocaleCode,
  title: string,
  year: number | null | undefined,
): string {
  // A title such as "Dune (2021)" already ends in a year, so it stays as it is and doesn't get a
  // second one.
  if (!title.trim() || !Number.isFinite(year) || ENDS_IN_YEAR.test(title)) return title;
  return t(locale, 'library.collections.titleWithYear', { title, year: String(year) });
}
