import { fields, list, number } from '../narrow';

/** A list page by number, the first being 0. */
export type NumberedPage<T> = { items: T[]; page: number; totalPages: number; totalElements: number };

export function pageFrom<T>(body: unknown, read: (entry: unknown) => T | undefined): NumberedPage<T> {
  const page = fields(body);
  const items = list(page?.items, read);
  return {
    items,
    page: number(page?.page) ?? 0,
    totalPages: number(page?.totalPages) ?? 1,
    totalElements: number(page?.totalElements) ?? items.length,
  };
}

export function hasMoreLibraryPages(page: unknown, totalPages: unknown): boolean {
  return Number.isFinite(page) && Number.isFinite(totalPages) && Number(page) + 1 < Number(totalPages);
}
