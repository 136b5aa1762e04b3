import type { CatalogCard } from './types';

/** Whether the title has no file to hand over yet. A card that doesn't say counts as available. */
export function isNotAvailableYet(card: Pick<CatalogCard, 'hasFile'> | null | undefined): boolean {
  return card?.hasFile === false;
}

const DOWNLOADABLE_TYPES = ['MOVIE', 'TV_MOVIE', 'SHORT', 'EPISODE'];

/** Whether a card of this type stands for one file, rather than for what lies below it. */
export function isDownloadableCardType(type: string | null | undefined): boolean {
  return DOWNLOADABLE_TYPES.includes(type ?? '');
}
