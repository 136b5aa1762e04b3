/*
 * Builds the names under which a title page is displayed and shared. The share name starts from
 * the screen title and may put the series in front.
 */
import { CARD_META } from '../design/tables/metrics';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { recordDisplayTitle } from './captions';
import type { TitlePageKind, TitlePageRecord } from './recordLoader';

const joined = (...parts: string[]) => parts.join(` ${CARD_META.separator} `);

/**
 * Zero counts as a number, so an episode in season 0 keeps its code. If either number is missing,
 * the card's title stands alone.
 */
export function recordScreenTitle(locale: LocaleCode, kind: TitlePageKind, record: TitlePageRecord): string {
  const { card } = record.summary;
  if (kind === 'season') return recordDisplayTitle(locale, record);
  const { seasonNumber: season, episodeNumber: episode } = card;
  if (kind !== 'episode' || typeof season !== 'number' || typeof episode !== 'number') return card.title;
  return joined(t(locale, 'catalog.unit.episodeCodeSpaced', { season, episode }), card.title);
}

/** An episode is shared under its series' name too. */
export function recordShareName(locale: LocaleCode, kind: TitlePageKind, record: TitlePageRecord): string {
  // For an episode with a known series, the result reads series, code, title, with a separator
  // between them. A missing series title leaves the screen title unchanged.
  const title = recordScreenTitle(locale, kind, record);
  const series = kind === 'episode' && 'parentSeries' in record ? record.parentSeries?.title : null;
  return series ? joined(series, title) : title;
}
