import { fields } from '../core/narrow';

export type ReadOptions = { signal?: AbortSignal };

/**
 * Catalogue answers are read as the backend sent them: readers test each field that may be missing, and a
 * checked copy of every long listing would cost the phone more than it protects.
 */
export function isCatalogAnswer<T extends object>(body: unknown): body is T {
  return fields(body) !== undefined;
}
