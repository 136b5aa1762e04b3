import type { AppId } from '../../core/app/appId';
import type { CatalogRef } from '../../core/catalogRefs';
import { ApiError, errorMessage } from '../../core/errors';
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
