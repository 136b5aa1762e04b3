import { useRead, type Read } from '../core/state/useRead';
import { useSharedRetry } from '../design/sharedRetry';
import type { LocaleCode } from '../i18n/locales';
import { listCatalogGenres, listCatalogMoods } from '../titles/discovery/discovery';
import type { CatalogMoods } from '../titles/discovery/discoveryTypes';
import type { CatalogGenre } from '../titles/types';

/** The genres and moods by their names in a language. Null until they are known, none when they can't be read. */

export type Mood = CatalogMoods['moods'][number];

export function useGenres(
  locale: LocaleCode,
  /** Somebody misses them: they are read again when the connection returns. */
  { isAwaited = false } = {},
): readonly CatalogGenre[] | null {
  const read = async (signal: AbortSignal) => (await listCatalogGenres(locale, { signal })).genres ?? [];
  const warning = { namespace: 'CatalogSearch', message: 'genre chips unavailable' };
  const genres = useRead(locale, read, { warning });
  useSharedRetry(isAwaited && genres.phase === 'error' ? genres.retry : undefined);
  return termsOf(genres);
}

export function useMoods(locale: LocaleCode): readonly Mood[] | null {
  const read = async (signal: AbortSignal) => (await listCatalogMoods(locale, { signal })).moods ?? [];
  const warning = { namespace: 'Explore', message: 'mood vocabulary unavailable' };
  return termsOf(useRead(locale, read, { warning }));
}

function termsOf<T>({ phase, value }: Read<readonly T[]>): readonly T[] | null {
  return phase === 'error' ? [] : value;
}
