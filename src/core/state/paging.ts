/** A list page by number, the first being 0. */
export type NumberedPage<T> = { items: T[]; page: number; totalPages: number; totalElements: number };

export function hasMoreLibraryPages(page: unknown, totalPages: unknown): boolean {
  return Number.isFinite(page) && Number.isFinite(totalPages) && Number(page) + 1 < Number(totalPages);
}
