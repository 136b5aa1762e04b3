import { oneOf } from '../core/narrow';

export const COLLECTION_SORTS = ['trending', 'newest', 'mostSaved'] as const;
export type CollectionSort = (typeof COLLECTION_SORTS)[number];
export const COLLECTION_SORT_DEFAULT: CollectionSort = 'trending';

export function isCollectionSort(value: string | null | undefined): value is CollectionSort {
  return oneOf(COLLECTION_SORTS, value) !== undefined;
}

type EmptyBrowsing = {
  hasQuery: boolean;
  /** Somebody is signed in. */
  member: boolean;
  hasMine?: boolean | null;
  /** Missing while nobody knows. */
  anyPublic?: boolean | null;
  trending: boolean;
};

/** What to say and to offer where browsing found nothing. */
export function collectionsBrowseEmptyState({
  hasQuery,
  member,
  hasMine,
  anyPublic,
  trending,
}: EmptyBrowsing): {
  bodyKey: string;
  showNewest: boolean;
  showMine: boolean;
} {
  if (hasQuery) return { bodyKey: 'library.collections.searchEmpty', showNewest: false, showMine: false };
  const showMine = member && hasMine !== false;
  return trending && anyPublic !== false
    ? { bodyKey: 'library.collections.trendingEmpty', showNewest: true, showMine }
    : { bodyKey: 'library.collections.browseEmptyPublic', showNewest: false, showMine };
}

const EDITOR_ORIGINS = ['library', 'collections', 'browse'] as const;

/** The list from which the editor was opened. */
export function parseCollectionEditorOrigin(value: unknown): (typeof EDITOR_ORIGINS)[number] | null {
  return oneOf(EDITOR_ORIGINS, value) ?? null;
}
