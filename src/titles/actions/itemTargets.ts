import type { CatalogRef } from '../../core/catalogRefs';
import type { LocaleCode } from '../../i18n/locales';
import { portraitArtFor } from '../captions';
import { cardKindLabel } from '../cards/CardMetaLine';
import type { LibraryOverlay } from '../marks/overlayApi';
import type { CatalogCard } from '../types';
import type { ItemSummary } from './itemActionSheet';

/** The title that an action sheet opens on. */
export type ItemActionTarget = {
  catalogRef: CatalogRef;
  kind: string;
  summary: ItemSummary;
  /** False: it can't be handed off yet. */
  hasFile?: boolean;
  /** The member's marks. Null when nobody knows them; left out, the sheet reads them. */
  overlay?: LibraryOverlay | null;
  onOverlayPatch?: (patch: Partial<LibraryOverlay>) => void;
  onSheetVisibilityChange?: (visible: boolean) => void;
};

export function kindYearMeta(kindLabel: string, year: number | null | undefined): string {
  return year === null || year === undefined ? kindLabel : `${kindLabel} · ${year}`;
}

export function itemSummaryForCard(card: CatalogCard, locale: LocaleCode): ItemSummary {
  const poster = portraitArtFor(card);
  return {
    title: (card.type === 'SEASON' && card.seriesTitle) || card.title,
    meta: kindYearMeta(cardKindLabel(card, locale), card.year),
    poster,
    posterUrl: poster?.url ?? null,
    canonicalPath: card.canonicalPath,
    year: card.year ?? null,
    episode:
      card.type === 'EPISODE'
        ? {
            seriesTitle: card.seriesTitle ?? null,
            seasonNumber: card.seasonNumber ?? null,
            episodeNumber: card.episodeNumber ?? null,
          }
        : null,
  };
}

export function itemTargetForCard(
  card: CatalogCard,
  locale: LocaleCode,
  extra?: Partial<ItemActionTarget>,
): ItemActionTarget {
  return {
    catalogRef: card.id,
    kind: card.type,
    summary: itemSummaryForCard(card, locale),
    hasFile: card.hasFile ?? undefined,
    ...extra,
  };
}
