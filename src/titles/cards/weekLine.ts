import { factLine } from '../../design/factLine';
import { dateFormatter } from '../../i18n/formatters';
import { isolated } from '../../i18n/isolated';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CatalogCard } from '../types';

/** Building a formatter is slow on a phone, and each card of a list asks for it. */
const formatters = new Map<LocaleCode, Intl.DateTimeFormat | null>();

export function weekDateFormatter(locale: LocaleCode): Intl.DateTimeFormat | null {
  const known = formatters.get(locale);
  if (known !== undefined) return known;
  let formatter: Intl.DateTimeFormat | null = null;
  try {
    formatter = dateFormatter(locale, { day: 'numeric', month: 'short', timeZone: 'UTC' });
  } catch {
    // A phone without this language's dates shows none.
  }
  formatters.set(locale, formatter);
  return formatter;
}

export function weekDateLabel(isoDate: unknown, locale: LocaleCode): string | null {
  const date = typeof isoDate === 'string' && isoDate !== '' ? new Date(isoDate) : null;
  if (date === null || Number.isNaN(date.getTime())) return null;
  return weekDateFormatter(locale)?.format(date) ?? null;
}

/** When the home screen got the card and how many episodes came since; null when neither is known. */
export function weekLineText(
  card: Pick<CatalogCard, 'homePublishedAt' | 'homeNewEpisodeCount'>,
  locale: LocaleCode,
): string | null {
  const count = card.homeNewEpisodeCount;
  const hasNew = typeof count === 'number' && Number.isFinite(count) && count >= 1;
  const parts = [
    weekDateLabel(card.homePublishedAt, locale),
    hasNew ? t(locale, 'catalog.unit.newEpisodes', { count }) : null,
  ].filter((part) => part !== null);
  if (parts.length < 2) return parts[0] ?? null;
  return factLine(parts.map(isolated));
}
