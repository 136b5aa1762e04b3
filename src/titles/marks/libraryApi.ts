import type { AppId } from '../../core/app/appId';
import type { CatalogRef } from '../../core/catalogRefs';
import { ApiError, errorMessage } from '../../core/errors';
import { hasId, list } from '../../core/narrow';
import { hasMoreLibraryPages } from '../../core/state/paging';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { LIBRARY_CONTRACT_ERROR_NAME } from './contractError';

export const LIBRARY_PAGE_SIZE_DEFAULT = 20;
export const LIBRARY_PAGE_SIZE_MIN = 1;
export const LIBRARY_PAGE_SIZE_MAX = 50;

/** What became of one title of a write that names many. */
export type LibraryBulkResult = {
  id: CatalogRef;
  ok: boolean;
  inWatchlist?: boolean;
  /** Of a collection's titles. */
  member?: boolean;
  changed?: boolean;
  reason?: string | null;
};

export type LibraryBulkOutcome = {
  added: CatalogRef[];
  removed: CatalogRef[];
  unchanged: CatalogRef[];
  failed: { id: CatalogRef; reason: string | null }[];
  membership: Map<CatalogRef, boolean>;
};

export function bulkResultsFrom(results: unknown): LibraryBulkResult[] {
  return list(results, (entry) => (hasId<LibraryBulkResult>(entry) ? entry : undefined));
}

/** Tells apart what became of each title. `stateOf` says where it is now: in the list, or not. */
export function sortBulkResults(
  results: readonly LibraryBulkResult[],
  stateOf: (result: LibraryBulkResult) => boolean | undefined,
): LibraryBulkOutcome {
  const outcome: LibraryBulkOutcome = {
    added: [],
    removed: [],
    unchanged: [],
    failed: [],
    membership: new Map(),
  };
  for (const result of results) {
    const { id, ok, changed, reason } = result;
    if (!ok) {
      outcome.failed.push({ id, reason: reason ?? null });
      continue;
    }
    const isIn = stateOf(result);
    if (typeof isIn === 'boolean') outcome.membership.set(id, isIn);
    if (changed === false) outcome.unchanged.push(id);
    else if (isIn === true) outcome.added.push(id);
    else if (isIn === false) outcome.removed.push(id);
  }
  return outcome;
}

/** Whether a home app keeps a library for each member. Where it doesn't, nothing offers to save or to hide a title. */
export function hasPersonalLibrary(app: AppId): boolean {
  return app !== 'tavorina';
}

export function clampLibraryPageIndex(page: number | null | undefined): number {
  return Number.isFinite(page) ? Math.max(0, Math.trunc(Number(page))) : 0;
}

export function clampLibraryPageSize(size: number | null | undefined): number {
  if (!Number.isFinite(size)) return LIBRARY_PAGE_SIZE_DEFAULT;
  return Math.min(LIBRARY_PAGE_SIZE_MAX, Math.max(LIBRARY_PAGE_SIZE_MIN, Math.trunc(Number(size))));
}

/** What a list is asked for: nothing where the caller leaves the choice to the backend. */
export function pageParams({ page, size }: { page?: number; size?: number }) {
  return {
    page: page === undefined ? undefined : clampLibraryPageIndex(page),
    size: size === undefined ? undefined : clampLibraryPageSize(size),
  };
}

export function isTruncatedLibraryList(shown: number, total: number): boolean {
  return Number.isFinite(shown) && Number.isFinite(total) && shown < total;
}

/** A page in the middle of a list that came with rows missing. */
export function isShortLibraryPage(count: number, size: number, page: number, totalPages: number): boolean {
  return isTruncatedLibraryList(count, size) && hasMoreLibraryPages(page, totalPages);
}

/** The text to show for a write that failed. */
export function libraryWriteMessage(error: unknown, locale: LocaleCode): string {
  if (!(error instanceof ApiError)) {
    const wasRefusedHere = error instanceof Error && error.name === LIBRARY_CONTRACT_ERROR_NAME;
    return wasRefusedHere ? t(locale, 'library.common.requestRefused') : errorMessage(error, locale);
  }
  if (error.isRateLimited) {
    const retry = t(locale, 'library.common.retryAfter', { seconds: error.retryAfter });
    return [error.message.trim(), retry].filter(Boolean).join(' ');
  }
  const base = errorMessage(error, locale);
  const complaints = error.errors.map(({ message }) => String(message ?? '').trim());
  return [base, ...complaints.filter((complaint) => complaint && complaint !== base)].join(' ');
}
