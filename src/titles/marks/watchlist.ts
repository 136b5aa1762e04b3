/*
 * Reads and edits the member's watchlist: page by page, one title at a time, or many in a single
 * request. Single writes go through `written` and bulk edits through their sorted results, and
 * both tell `titleMarked` where a title now stands. Reading a page tells no event but notes its
 * titles as seen, without overruling what is already known of them.
 */
import { apiDelete, apiGet, apiPost, apiPut, type ApiRequestOptions } from '../../core/api/apiClient';
import { withQuery } from '../../core/api/query';
import type { CatalogRef } from '../../core/catalogRefs';
import { fields, flag, oneOf } from '../../core/narrow';
import { pageFrom, type NumberedPage } from '../../core/state/paging';
import { assertSendableBulk } from './contractError';
import {
  bulkResultsFrom,
  pageParams,
  sortBulkResults,
  type LibraryBulkOutcome,
  type LibraryBulkResult,
} from './libraryApi';
import { entryFrom, type LibraryEntry } from './libraryEntry';
import { marksSeen, noteMarks, titleMarked } from './titleMarked';

export const WATCHLIST_PATH = '/library/watchlist';
export const WATCHLIST_BULK_PATH = `${WATCHLIST_PATH}/bulk`;
export const WATCHLIST_UNAVAILABLE_PATH = `${WATCHLIST_PATH}/unavailable`;

/**
 * The type below is derived from this list. A sort added here counts as global unless it's also
 * named as page-scoped.
 */
export const WATCHLIST_SORTS = ['addedAt', 'releaseDate', 'title', 'score'] as const;
export type WatchlistSort = (typeof WATCHLIST_SORTS)[number];
export const WATCHLIST_SORT_DEFAULT: WatchlistSort = 'addedAt';
/** The backend orders these only within each page that it answers. */
export const WATCHLIST_SORTS_ARE_PAGE_SCOPED: readonly WatchlistSort[] = ['releaseDate', 'title', 'score'];

export const WATCHLIST_TYPES = ['MOVIE', 'SERIES'] as const;
export type WatchlistType = (typeof WATCHLIST_TYPES)[number];
export const WATCHLIST_UNSAVABLE_KINDS: readonly string[] = ['SEASON', 'EPISODE'];

export const MAX_WATCHLIST_BULK_IDS = 120;
export const MAX_WATCHLIST_ID_LENGTH = 36;
export const MAX_WATCHLIST_SOURCE_LENGTH = 32;
/** The backend sees to this by itself. */
export const WATCHLIST_MAX_ITEMS = 10_000;

export type WatchlistWriteResult = {
  inWatchlist: boolean;
  /** False when the title was in that state already. */
  changed: boolean;
};

type WatchlistQuery = { sort?: WatchlistSort; type?: WatchlistType; page?: number; size?: number };

export function isWatchlistSort(value: unknown): value is WatchlistSort {
  return oneOf(WATCHLIST_SORTS, value) !== undefined;
}

/**
 * Global means that the order holds across pages, which leaves `addedAt` alone among the four
 * sorts.
 */
export function isWatchlistSortGlobal(sort: WatchlistSort): boolean {
  return !WATCHLIST_SORTS_ARE_PAGE_SCOPED.includes(sort);
}

/**
 * Compared in upper case, so 'episode' is refused like 'EPISODE'. A missing or empty kind is
 * refused, and other kinds pass.
 */
export function isWatchlistSavableKind(kind: string | null | undefined): boolean {
  return Boolean(kind) && !WATCHLIST_UNSAVABLE_KINDS.includes(String(kind).toUpperCase());
}

export function watchlistItemPath(ref: CatalogRef): string {
  return `${WATCHLIST_PATH}/${encodeURIComponent(ref)}`;
}

/** The label that tells the backend where a title was saved. */
export function clampWatchlistSource(source: string | null | undefined): string | undefined {
  // Trimmed before it's cut, so leading spaces don't use up the 32 characters. A blank label
  // becomes undefined, and the bulk body then leaves it out.
  return source?.trim().slice(0, MAX_WATCHLIST_SOURCE_LENGTH) || undefined;
}

export async function fetchWatchlist(
  { sort, type, ...paging }: WatchlistQuery = {},
  options: ApiRequestOptions = {},
): Promise<NumberedPage<LibraryEntry>> {
  const path = withQuery(WATCHLIST_PATH, { sort, type, ...pageParams(paging) });
  // Being on the page normally means being in the watchlist. A title removed while the page was on
  // its way has false noted already, and `??` lets that stand where `||` would make it true.
  const page = pageFrom(await apiGet(path, { ...options, expectBody: true }), entryFrom);
  // What was done meanwhile is newer than the page.
  for (const { id } of page.items) noteMarks(id, { inWatchlist: marksSeen(id).inWatchlist ?? true });
  // Returned as read: a title removed meanwhile is still among the items, and just its noted mark
  // tells the difference.
  return page;
}

export async function addToWatchlist(
  ref: CatalogRef,
  source?: string | null,
  options: ApiRequestOptions = {},
): Promise<WatchlistWriteResult> {
  const path = withQuery(watchlistItemPath(ref), { source: clampWatchlistSource(source) });
  // The answer is awaited first, so a rejected request never reaches `written` and no screen is
  // told.
  return written(ref, await apiPut(path, undefined, { ...options, expectBody: true }), true);
}

export async function removeFromWatchlist(
  ref: CatalogRef,
  options: ApiRequestOptions = {},
): Promise<WatchlistWriteResult> {
  return written(ref, await apiDelete(watchlistItemPath(ref), { ...options, expectBody: true }), false);
}

/** An answer that leaves the new state out did what it was asked. */
function written(ref: CatalogRef, answer: unknown, asked: boolean): WatchlistWriteResult {
  const { inWatchlist, changed } = fields(answer) ?? {};
  // The two fall back differently. A missing state is taken to be the one asked for, whereas
  // `changed` must be literally true, so a missing one counts as no change.
  const result = { inWatchlist: flag(inWatchlist) ?? asked, changed: changed === true };
  titleMarked.tell(ref, { inWatchlist: result.inWatchlist });
  return result;
}

/** Adds and removes many titles in one request. */
export async function bulkEditWatchlist(
  {
    add = [],
    remove = [],
    source,
  }: { add?: readonly CatalogRef[]; remove?: readonly CatalogRef[]; source?: string | null },
  options: ApiRequestOptions = {},
): Promise<{ results: LibraryBulkResult[] }> {
  // Throws before the body is built, so an oversized list or a blank id costs no request.
  assertSendableWatchlistBulk(add, remove);
  const label = clampWatchlistSource(source);
  // Spreading false or undefined adds no key, so empty parts are left out altogether. One title to
  // add and nothing else gives `{ add: [ref] }`.
  const body = {
    ...(add.length > 0 && { add }),
    ...(remove.length > 0 && { remove }),
    ...(label && { source: label }),
  };
  const answer = fields(await apiPost(WATCHLIST_BULK_PATH, body, { ...options, expectBody: true }));
  const results = bulkResultsFrom(answer?.results);
  // Goes by membership rather than by `added` and `removed`, so unchanged titles are told too.
  // Failed ones, and those whose state the answer leaves out, aren't in the map and keep their
  // marks.
  for (const [ref, inWatchlist] of readWatchlistBulkResult(results).membership) {
    titleMarked.tell(ref, { inWatchlist });
  }
  return { results };
}

export function assertSendableWatchlistBulk(
  add: readonly CatalogRef[] = [],
  remove: readonly CatalogRef[] = [],
): void {
  // The limits hold for each list by itself: 120 titles to add and 120 to remove may go together.
  const limits = { most: MAX_WATCHLIST_BULK_IDS, maxLength: MAX_WATCHLIST_ID_LENGTH };
  assertSendableBulk('watchlist bulk', { add, remove }, limits);
}

/**
 * A title that succeeded without saying `inWatchlist`, and isn't reported as unchanged, ends up in
 * none of the lists.
 */
export function readWatchlistBulkResult(results: readonly LibraryBulkResult[]): LibraryBulkOutcome {
  return sortBulkResults(results, ({ inWatchlist }) => inWatchlist);
}

/** Takes what is no longer available out of the whole list, not only out of the pages read so far. */
export async function clearUnavailableWatchlistEntries(options: ApiRequestOptions = {}): Promise<void> {
  // No titles are named in return and no event is told, so a screen sees what remains by fetching
  // the list again.
  await apiDelete(WATCHLIST_UNAVAILABLE_PATH, options);
}
