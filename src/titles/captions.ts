import { factLine } from '../design/factLine';
import type { ImageRecord } from '../design/images/imageRecord';
import type { LocaleCode } from '../i18n/locales';
import { t as translate } from '../i18n/translate';
import { catalogSeasonDisplayTitleKey } from './listings';
import type { CatalogCard, CatalogCardType, CatalogTitleRecord } from './types';

export const EPISODE_COUNT_KEY = 'catalog.unit.episodes';
export const SEASON_COUNT_KEY = 'catalog.unit.seasons';
export const SEASON_NUMBER_KEY = 'catalog.unit.seasonNumber';
export const SEASON_RANGE_KEY = 'catalog.unit.seasonRange';
export const SEASON_CARD_ARIA_KEY = 'catalog.card.aria.season';

/** The card types that have seasons and episodes below them. */
export const SERIESISH_CARD_TYPES: readonly CatalogCardType[] = ['SERIES', 'MINI_SERIES', 'SPECIAL'];

/** The lookup of texts, bound to a language by the caller. */
type Lookup = (key: string, params?: Record<string, string | number>) => string;

export function formatEpisodeCount(count: number, t: Lookup): string {
  return t(EPISODE_COUNT_KEY, { count });
}

export function formatSeasonCount(count: number, t: Lookup): string {
  return t(SEASON_COUNT_KEY, { count });
}

export function isSeriesishCardType(type: string | null | undefined): boolean {
  return SERIESISH_CARD_TYPES.some((seriesish) => seriesish === type);
}

/** `first` counts the direct children: a series' seasons, a season's episodes. */
export function formatChildCounts(
  type: string,
  first: number | null | undefined,
  second: number | null | undefined,
  t: Lookup,
): string[] {
  const text = (count: number | null | undefined, format: typeof formatSeasonCount) =>
    typeof count === 'number' ? [format(count, t)] : [];
  return isSeriesishCardType(type)
    ? [...text(first, formatSeasonCount), ...text(second, formatEpisodeCount)]
    : text(first, formatEpisodeCount);
}

export function seasonCardCaption(
  card: Pick<CatalogCard, 'type' | 'seriesTitle' | 'seasonNumber' | 'seasonNumberTo'>,
  t: Lookup,
): { title: string; season: string; ariaLabel: string } | null {
  const { seasonNumber: from, seasonNumberTo: to } = card;
  const title = card.seriesTitle?.trim();
  if (card.type !== 'SEASON' || !title || typeof from !== 'number') return null;
  const isRange = typeof to === 'number' && to > from;
  const season = isRange ? t(SEASON_RANGE_KEY, { from, to }) : t(SEASON_NUMBER_KEY, { season: from });
  return { title, season, ariaLabel: t(SEASON_CARD_ARIA_KEY, { title, season }) };
}

const withUrl = (image: ImageRecord | null | undefined) => (image?.url ? image : null);

export function portraitArtFor(card: Pick<CatalogCard, 'poster' | 'seriesPoster'>): ImageRecord | null {
  return withUrl(card.poster) ?? withUrl(card.seriesPoster);
}

/** Landscape art that names its title. */
export function backdropArtFor(
  card: Pick<CatalogCard, 'backdrop' | 'backdropTitled' | 'seriesBackdrop'>,
): ImageRecord | null {
  return (card.backdropTitled === true ? withUrl(card.backdrop) : null) ?? withUrl(card.seriesBackdrop);
}

type TitledCard = Pick<CatalogCard, 'type' | 'title' | 'seriesTitle' | 'seasonNumber' | 'episodeNumber'>;

const seriesTitleOfEpisode = (card: TitledCard) =>
  card.type === 'EPISODE' ? card.seriesTitle?.trim() || null : null;

export function episodeListTitle(card: TitledCard): string {
  return seriesTitleOfEpisode(card) ?? card.title;
}

export function episodeDisplayTitle(card: TitledCard, locale: LocaleCode): string {
  const series = seriesTitleOfEpisode(card);
  if (series === null) return card.title;
  const { seasonNumber: season, episodeNumber: episode } = card;
  if (typeof season !== 'number' || typeof episode !== 'number') return series;
  return factLine([series, translate(locale, 'catalog.unit.episodeCode', { season, episode })]);
}

export function recordDisplayTitle(
  locale: LocaleCode,
  record: { summary: Pick<CatalogTitleRecord['summary'], 'card'>; parentSeries?: { title: string } | null },
): string {
  const { card } = record.summary;
  if (card.type !== 'SEASON') return card.title;
  const title = catalogSeasonDisplayTitleKey(record.parentSeries?.title, card.seasonNumber);
  return title ? translate(locale, title.key, title.params) : card.title;
}
