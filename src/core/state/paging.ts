import { fields, ifAbsent, listOf, number, type Reader } from '../narrow';

/** A list page by number, the first being 0. */
export type NumberedPage<T> = { items: T[]; page: number; totalPages: number; totalElements: number };

/** No answer at all is an empty page; one that can't be read must not pass for it. */
export function pageFrom<T>(body: unknown = {}, read: Reader<T>): NumberedPage<T> {
  const page = fields(body);
  const items = page && ifAbsent(listOf(read), [])(page.items);
  if (!items) throw new TypeError('the page of a list is unreadable');
  return {
    items,
    page: number(page.page) ?? 0,
    totalPages: number(page.totalPages) ?? 1,
    totalElements: number(page.totalElements) ?? items.length,
  };
}

export function hasMoreLibraryPages(page: unknown, totalPages: unknown): boolean {
  return Number.isFinite(page) && Number.isFinite(totalPages) && Number(page) + 1 < Number(totalPages);
}
