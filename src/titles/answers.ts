import { catalogKindFromRef } from '../core/catalogRefs';
import { flag, listOf, number, or, shaped, text, type Reader } from '../core/narrow';
import type { ImageRecord, ImageRung } from '../design/images/imageRecord';
import type { CatalogCard, CatalogCardType, CatalogGenre } from './types';

export type ReadOptions = { signal?: AbortSignal };

export const cardType: Reader<CatalogCardType> = (value) => (text(value) ?? 'MOVIE') as CatalogCardType;

export const imageFrom = shaped<ImageRecord>(
  { url: text, width: or(number, null), height: or(number, null) },
  { srcset: listOf(shaped<ImageRung>({ url: text, width: number }, {})), thumbhash: text },
);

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

/** A card without its address stands where its kind and reference say. */
export function cardFrom(value: unknown): CatalogCard | undefined {
  const card = readCard(value);
  if (!card || card.canonicalPath) return card;
  const kind = catalogKindFromRef(card.id);
  return kind ? { ...card, canonicalPath: `/${kind}/${card.id}` } : undefined;
}
