import { fields, ifAbsent, listOf, number, type Reader } from '../narrow';

/** A list page by number, the first being 0. */
export type NumberedPage<T> = { items: T[]; page: number; totalPages: number; totalElements: number };

export function pageFrom<T>(body: unknown = {}, read: Reader<T>): NumberedPage<T> {
  const items = entriesFrom(body, 'items', read);
  const page = fields(body);
  return {
    items,
    page: number(page?.page) ?? 0,
    totalPages: number(page?.totalPages) ?? 1,
    totalElements: number(page?.totalElements) ?? items.length,
  };
}

/** What a page lists under this name. A page without it is empty; one that can't be read must not pass for that. */
export function entriesFrom<T>(body: unknown, name: string, read: Reader<T>): T[] {
  const page = fields(body);
  const entries = page && ifAbsent(listOf(read), [])(page[name]);
  if (!entries) throw new TypeError('the page of a list is unreadable');
  return entries;
}

export function hasMoreLibraryPages(page: unknown, totalPages: unknown): boolean {
  return Number.isFinite(page) && Number.isFinite(totalPages) && Number(page) + 1 < Number(totalPages);
}
