/*
 * Reads and changes the member's list of titles kept out of suggestions. Reading goes through the
 * shared paging and entry parsers. The two writes address one title by its path and pass the
 * answer to `written`, which settles the resulting state and announces it through `titleMarked`,
 * so a mark is told only after the request has succeeded.
 */
import { apiDelete, apiGet, apiPut, type ApiRequestOptions } from '../../core/api/apiClient';
import { withQuery } from '../../core/api/query';
import type { CatalogRef } from '../../core/catalogRefs';
import { fields, flag } from '../../core/narrow';
import { pageFrom, type NumberedPage } from '../../core/state/paging';
import { pageParams } from './libraryApi';
import { entryFrom, type LibraryEntry } from './libraryEntry';
import { titleMarked } from './titleMarked';

export const NOT_INTERESTED_PATH = '/library/not-interested';
export const NOT_INTERESTED_RESTRICTS_KIND = false;
export const NOT_INTERESTED_HAS_SORT = false;

/** The backend sees to these by itself. */
export const NOT_INTERESTED_MAX_ITEMS = 5000;
export const NOT_INTERESTED_FULL_STATUS = 409;

export type NotInterestedWriteResult = { notInterested: boolean };

export function notInterestedItemPath(ref: CatalogRef): string {
  return `${NOT_INTERESTED_PATH}/${encodeURIComponent(ref)}`;
}

export async function fetchNotInterested(
  paging: { page?: number; size?: number } = {},
  options: ApiRequestOptions = {},
): Promise<NumberedPage<LibraryEntry>> {
  // Given values are clamped first, so a size of 80 is asked for as 50.
  const path = withQuery(NOT_INTERESTED_PATH, pageParams(paging));
  // `expectBody` comes after the spread, so the caller's options can't turn it off.
  return pageFrom(await apiGet(path, { ...options, expectBody: true }), entryFrom);
}

/** Keeps a title out of what the app suggests. */
export async function dismissTitle(
  ref: CatalogRef,
  options: ApiRequestOptions = {},
): Promise<NotInterestedWriteResult> {
  return written(
    ref,
    await apiPut(notInterestedItemPath(ref), undefined, { ...options, expectBody: true }),
    true,
  );
}

export async function undismissTitle(
  ref: CatalogRef,
  options: ApiRequestOptions = {},
): Promise<NotInterestedWriteResult> {
  return written(ref, await apiDelete(notInterestedItemPath(ref), { ...options, expectBody: true }), false);
}

/** An answer that leaves the new state out did what it was asked. */
function written(ref: CatalogRef, answer: unknown, asked: boolean): NotInterestedWriteResult {
  // With `??` a false that `flag` passes on is kept, even after a dismissal. With `||` it would
  // turn into `asked`.
  const result = { notInterested: flag(fields(answer)?.notInterested) ?? asked };
  titleMarked.tell(ref, result);
  return result;
}
