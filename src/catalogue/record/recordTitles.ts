/*
 * Names a title page twice, once for its heading and once for sharing. The shared name is built on
 * the heading, with the parent series put before it for an episode that has one.
 */
import { factLine } from '../../design/factLine';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { recordDisplayTitle } from '../../titles/captions';
import type { TitlePageKind, TitlePageRecord } from './recordLoader';

export function recordScreenTitle(locale: LocaleCode, kind: TitlePageKind, record: TitlePageRecord): string {
  const { card } = record.summary;
  if (kind === 'season') return recordDisplayTitle(locale, record);
  const { seasonNumber: season, episodeNumber: episode } = card;
  // A season number of 0, as for specials, still passes the typeof checks; if either number is
  // missing, the plain card title is returned.
  if (kind !== 'episode' || typeof season !== 'number' || typeof episode !== 'number') return card.title;
  return factLine([t(locale, 'catalog.unit.episodeCodeSpaced', { season, episode }), card.title]);
}

/** An episode is shared under its series' name too. */
export function recordShareName(locale: LocaleCode, kind: TitlePageKind, record: TitlePageRecord): string {
  const title = recordScreenTitle(locale, kind, record);
  const series = kind === 'episode' && 'parentSeries' in record ? record.parentSeries?.title : null;
  return series ? factLine([series, title]) : title;
}
