import type { CatalogRef } from '../core/catalogRefs';

export const COLLECTIONS_PATH = '/library/collections';
export const COLLECTIONS_MINE_PATH = '/library/collections/mine';
export const COLLECTIONS_SAVED_PATH = '/library/collections/saved';
export const COLLECTIONS_COPY_PATH = '/library/collections/copy';

export function collectionPath(id: string): string {
  return `${COLLECTIONS_PATH}/${encodeURIComponent(id)}`;
}

export function collectionMemberPath(id: string, ref: CatalogRef): string {
  return `${collectionPath(id)}/members/${encodeURIComponent(ref)}`;
}

export function collectionMembersBulkPath(id: string): string {
  return `${collectionPath(id)}/members/bulk`;
}

export function collectionOrderPath(id: string): string {
  return `${collectionPath(id)}/order`;
}

export function collectionSavePath(id: string): string {
  return `${collectionPath(id)}/save`;
}

export function collectionForkPath(id: string): string {
  return `${collectionPath(id)}/fork`;
}

export function collectionSuggestionsPath(id: string): string {
  return `${collectionPath(id)}/suggestions`;
}

export function collectionSuggestionDecisionPath(
  id: string,
  suggestionId: string,
  decision: 'accept' | 'dismiss',
): string {
  return `${collectionSuggestionsPath(id)}/${encodeURIComponent(suggestionId)}/${decision}`;
}

export function collectionPlayAllPath(id: string): string {
  return `${collectionPath(id)}/play-all`;
}

export function collectionsContainingPath(ref: CatalogRef): string {
  return `${COLLECTIONS_PATH}/containing/${encodeURIComponent(ref)}`;
}

export function myCollectionsContainingPath(ref: CatalogRef): string {
  return `${COLLECTIONS_MINE_PATH}/containing/${encodeURIComponent(ref)}`;
}
