import type { CatalogRef } from '../core/catalogRefs';
import type { ImageRecord } from '../design/images/imageRecord';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { portraitArtFor } from '../titles/captions';
import type { CatalogSuggestion } from '../titles/discovery/discoveryTypes';
import { collectionTitleLabel } from '../titles/titleLabel';
import { suggestionPoster } from './picker/titleSearch';
import type { CollectionMember } from './records';

/** How a form names and shows a title of which it holds only the reference. */
export type KnownTitle = { label: string; posterUrl: string | null; poster: ImageRecord | null };
export type KnownTitles = ReadonlyMap<CatalogRef, KnownTitle>;

export function titleFromMember({ card }: CollectionMember, locale: LocaleCode): KnownTitle {
  return known(locale, card?.title, card?.year, card ? portraitArtFor(card) : null);
}

export function titleFromSuggestion(suggestion: CatalogSuggestion, locale: LocaleCode): KnownTitle {
  return known(locale, suggestion.label, suggestion.year, suggestionPoster(suggestion));
}

function known(
  locale: LocaleCode,
  title: string | undefined,
  year: number | null | undefined,
  poster: ImageRecord | null,
): KnownTitle {
  const label = collectionTitleLabel((key, params) => t(locale, key, params), title, year);
  return { label, poster, posterUrl: poster?.url ?? null };
}

export function posterOf(titles: KnownTitles, ref: CatalogRef): ImageRecord | null {
  const title = titles.get(ref);
  const plain = title?.posterUrl ? { url: title.posterUrl, width: null, height: null } : null;
  return title?.poster ?? plain;
}

export function labelsOf(titles: KnownTitles): Map<CatalogRef, string> {
  return new Map([...titles].map(([ref, { label }]) => [ref, label]));
}
