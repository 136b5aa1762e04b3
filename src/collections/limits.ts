export const COLLECTION_TITLE_MAX = 48;
export const COLLECTION_DESCRIPTION_MAX = 140;
export const COLLECTION_MAX_MEMBERS = 1000;
/** Titles picked at once, before they are filed. */
export const MAX_STAGED_TITLES = 120;
export const MAX_COLLECTION_BULK_IDS = 120;
export const MAX_COLLECTION_ID_LENGTH = 36;
export const COLLECTION_MAX_REORDER_IDS = 1000;
export const COLLECTION_QUERY_MAX = 200;

/** The backend sees to these by itself. */
export const COLLECTIONS_MAX_PER_USER = 500;
export const COLLECTION_NOTE_BINDING_MAX = 4000;
export const COLLECTION_NOTE_SERVICE_DEFAULT = 280;
export const COLLECTION_SUGGESTIONS_DAILY_LIMIT = 120;
export const COLLECTION_SUGGESTIONS_PER_DAY_PER_USER = 20;
export const COLLECTION_FORK_IS_ALWAYS_PRIVATE = true;

/** A number of things. Whatever is no such number counts as none. */
export function countOf(value: number | null | undefined): number {
  return Number.isFinite(value) ? Math.max(0, Math.floor(Number(value))) : 0;
}

export function limitOr(fallback: number, value: number | null | undefined): number {
  return countOf(value) || fallback;
}

/** Why the backend would refuse a whole list for this title's sake. */
export function collectionIdRefusal(id: string | null | undefined): 'blank' | 'too-long' | null {
  if (!id?.trim()) return 'blank';
  return id.length > MAX_COLLECTION_ID_LENGTH ? 'too-long' : null;
}

export function clampCollectionQuery(query: string | null | undefined): string | undefined {
  return query?.trim().slice(0, COLLECTION_QUERY_MAX) || undefined;
}
