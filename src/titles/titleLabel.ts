import type { MessageParams } from '../i18n/messageFormat';

/** A title as collections, shared links and requests name it. */
export function collectionTitleLabel(
  t: (key: string, params?: MessageParams) => string,
  title: string | null | undefined,
  year: number | null | undefined,
): string {
  const name = title?.trim();
  if (!name) return t('library.collections.titleUnavailable');
  // A text, since a year is written without the marks that group a number's digits.
  return Number.isFinite(year)
    ? t('library.collections.titleWithYear', { title: name, year: String(year) })
    : name;
}
