import { apiGet, type ApiRequestOptions } from '../core/api/apiClient';
import { fields, list, number, text } from '../core/narrow';
import type { NumberedPage } from '../core/paging';
import { COLLECTION_PRIVACY_OPTIONS, type CollectionCopy, type CollectionRecord } from './records';

export const COLLECTIONS_PATH = '/library/collections';
export const COLLECTIONS_MINE_PATH = '/library/collections/mine';
export const COLLECTIONS_COPY_PATH = '/library/collections/copy';

export function collectionsContainingPath(ref: string): string {
  return `${COLLECTIONS_PATH}/containing/${encodeURIComponent(ref)}`;
}

export function myCollectionsContainingPath(ref: string): string {
  return `${COLLECTIONS_MINE_PATH}/containing/${encodeURIComponent(ref)}`;
}

/** The public collections that hold a title. */
export async function fetchCollectionsContainingTitle(
  ref: string,
  options: ApiRequestOptions = {},
): Promise<NumberedPage<CollectionRecord>> {
  return collectionPage(await apiGet(collectionsContainingPath(ref), { ...options, expectBody: true }));
}

/** The member's own that do, whoever may see them. */
export async function fetchMyCollectionsContainingTitle(
  ref: string,
  options: ApiRequestOptions = {},
): Promise<NumberedPage<CollectionRecord>> {
  return collectionPage(await apiGet(myCollectionsContainingPath(ref), { ...options, expectBody: true }));
}

export async function fetchCollectionCopy(options: ApiRequestOptions = {}): Promise<CollectionCopy> {
  const body = fields(await apiGet(COLLECTIONS_COPY_PATH, options));
  const labels = fields(body?.privacyLabels);
  const privacyLabels: CollectionCopy['privacyLabels'] = {};
  for (const privacy of COLLECTION_PRIVACY_OPTIONS) {
    const entry = fields(labels?.[privacy]);
    const label = text(entry?.label);
    if (label) privacyLabels[privacy] = { label, summary: text(entry?.summary) ?? '' };
  }
  return {
    publicMinimumMembers: number(body?.publicMinimumMembers) ?? 0,
    noteMaxLength: number(body?.noteMaxLength) ?? 0,
    privacyLabels,
    emptyStateOwner: text(body?.emptyStateOwner) ?? '',
    emptyStateVisitor: text(body?.emptyStateVisitor) ?? '',
  };
}

function collectionPage(body: unknown): NumberedPage<CollectionRecord> {
  const page = fields(body);
  const items = list(page?.items, collectionFrom);
  return {
    items,
    page: number(page?.page) ?? 0,
    totalPages: number(page?.totalPages) ?? 1,
    totalElements: number(page?.totalElements) ?? items.length,
  };
}

/** What can't be named or opened is no collection to the app. */
export function collectionFrom(value: unknown): CollectionRecord | undefined {
  return isCollection(value) ? value : undefined;
}

function isCollection(value: unknown): value is CollectionRecord {
  const entry = fields(value);
  return text(entry?.id) !== undefined && typeof entry?.title === 'string';
}
