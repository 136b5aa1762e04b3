import { currentAcceptLanguage } from '../core/api/apiClient';
import { catalogKindFromRef } from '../core/catalogRefs';
import { fields, flag, listOf, number, or, shaped, text, type Reader } from '../core/narrow';
import { imageFrom } from '../design/images/imageRecord';
import { t } from '../i18n/translate';
import type { CatalogCard, CatalogCardType, CatalogGenre } from './types';

export type ReadOptions = { signal?: AbortSignal };

export const cardType: Reader<CatalogCardType> = (value) => (text(value) ?? 'MOVIE') as CatalogCardType;

export const genreFrom = shaped<CatalogGenre>({ slug: text, name: text }, { titleCount: number });

const readCard = shaped<CatalogCard>(
  {
    id: text,
    type: cardType,
    title: text,
    genres: or(listOf(genreFrom), []),
    canonicalPath: or(text, ''),
  },
  {
    seriesTitle: text,
    year: number,
    score: number,
    maxScore: number,
    scoreSource: text,
    seasonNumber: number,
    seasonNumberTo: number,
    episodeNumber: number,
    episodeCount: number,
    runtimeMinutes: number,
    airDate: text,
    poster: imageFrom,
    seriesPoster: imageFrom,
    backdrop: imageFrom,
    backdropTitled: flag,
    seriesBackdrop: imageFrom,
    plainBackdrop: imageFrom,
    still: imageFrom,
    logo: imageFrom,
    synopsis: text,
    hasFile: flag,
    homePublishedAt: text,
    homeNewEpisodeCount: number,
  },
);

/** An episode may have nothing but its number, which stands beside the title anyway: it goes by what it is. */
export function withTitle(value: unknown): unknown {
  const sent = fields(value);
  if (sent?.type !== 'EPISODE' || text(sent.title)) return value;
  return { ...sent, title: t(currentAcceptLanguage(), 'catalog.availability.subjectKind.EPISODE') };
}

/** A card without its address stands where its kind and reference say. */
export function cardFrom(value: unknown): CatalogCard | undefined {
  const card = readCard(withTitle(value));
  if (!card || card.canonicalPath) return card;
  const kind = catalogKindFromRef(card.id);
  return kind ? { ...card, canonicalPath: `/${kind}/${card.id}` } : undefined;
}
