import type { CatalogRef } from '../../core/catalogRefs';
import type { ImageRecord } from '../../design/images/imageRecord';
import type { CatalogCard, CatalogCardType, CatalogGenre } from '../types';
import type { DroppedFacetValue } from './facets';

/** `label` is null where the client words the value itself. */
export type ExploreFacetValue = {
  value: string;
  label?: string | null;
  available: boolean;
  selected: boolean;
};

export type ExplorePage = {
  results: CatalogCard[];
  offset: number;
  limit: number;
  hasMore: boolean;
  sort?: string | null;
  facets: Record<string, ExploreFacetValue[]>;
  /** Selected values that the catalogue no longer knows, and ignored. */
  droppedValues?: DroppedFacetValue[];
  droppedValuesNotice?: string | null;
  /** Why an empty page is empty: "CATALOG_EMPTY_FOR_TYPE", "STALE_FACET_VALUE" or another code. */
  coldState?: string | null;
  coldStateMessage?: string | null;
  /** The facet without which there would be results; "rating" stands for the minimum rating. */
  relaxFacet?: string | null;
};

export type CatalogTitleHit = {
  publicId: CatalogRef;
  type: CatalogCardType;
  title: string;
  seriesTitle?: string | null;
  seasonNumber?: number | null;
  episodeNumber?: number | null;
  year?: number | null;
  /** On a scale of 10. */
  score?: number | null;
  poster?: ImageRecord | null;
  canonicalPath?: string | null;
  hasFile?: boolean;
  /** The other title that the query matched. */
  matchedAka?: string | null;
};

export type CatalogPersonHitTitle = {
  publicId: CatalogRef;
  title: string;
  type: CatalogCardType;
  canonicalPath?: string | null;
};

export type CatalogPersonHit = {
  publicId: CatalogRef;
  name: string;
  photo?: ImageRecord | null;
  knownForDepartment?: string | null;
  matchedAka?: string | null;
  creditCount: number;
  filmography?: CatalogPersonHitTitle[];
  canonicalPath?: string | null;
};

export type CatalogHitGroup<T> = { results: T[]; total: number; offset: number };

export type CatalogSearchPage = {
  titles: CatalogHitGroup<CatalogTitleHit>;
  people: CatalogHitGroup<CatalogPersonHit>;
  /** A person whom the query names outright. */
  topPerson?: CatalogPersonHit | null;
  /** What was searched in place of the query. */
  correctedQuery?: string | null;
  /** The search mode; later pages of the same query send it back. */
  semantic?: boolean | null;
  degraded: boolean;
  degradedMessage?: string | null;
  suggestions?: { publicId: CatalogRef; title: string; canonicalPath?: string | null }[];
  /** Matches without the filters, when the filters emptied the answer. */
  unfilteredTotal?: number | null;
};

export type CatalogSuggestion = {
  /** "title" for titles of the catalogue. */
  kind: string;
  publicId: CatalogRef;
  label: string;
  year?: number | null;
  poster?: ImageRecord | null;
};

export type CatalogSuggestions = { suggestions: CatalogSuggestion[]; degraded: boolean };
export type CatalogMoods = { moods: { id: string; label: string }[] };
export type CatalogGenres = { genres: CatalogGenre[] };

export type CatalogSurprise = {
  result: CatalogCard | null;
  message?: string | null;
  droppedValues?: DroppedFacetValue[];
  /** Every candidate was excluded, so the draw started over. */
  poolExhausted: boolean;
};
