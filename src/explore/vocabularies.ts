import { useEffect, useState } from 'react';

import { logger } from '../core/logger';
import type { LocaleCode } from '../i18n/locales';
import { listCatalogGenres, listCatalogMoods } from '../titles/discovery/discovery';
import type { CatalogMoods } from '../titles/discovery/discoveryTypes';
import type { CatalogGenre } from '../titles/types';

/** The genres and moods by their names in a language. Null until they are known, none when they can't be read. */

export type Mood = CatalogMoods['moods'][number];

export function useGenres(locale: LocaleCode): readonly CatalogGenre[] | null {
  return useVocabulary(locale, readGenres, genresUnavailable);
}

export function useMoods(locale: LocaleCode): readonly Mood[] | null {
  return useVocabulary(locale, readMoods, moodsUnavailable);
}

type ReadTerms<T> = (locale: LocaleCode, signal: AbortSignal) => Promise<readonly T[]>;

const readGenres: ReadTerms<CatalogGenre> = async (locale, signal) =>
  (await listCatalogGenres(locale, { signal })).genres ?? [];
const readMoods: ReadTerms<Mood> = async (locale, signal) =>
  (await listCatalogMoods(locale, { signal })).moods ?? [];

const genresUnavailable = (error: unknown) =>
  logger.warn('CatalogSearch', 'genre chips unavailable', { error });
const moodsUnavailable = (error: unknown) => logger.warn('Explore', 'mood vocabulary unavailable', { error });

function useVocabulary<T>(locale: LocaleCode, read: ReadTerms<T>, complain: (error: unknown) => void) {
  const [known, setKnown] = useState<{ locale: LocaleCode; terms: readonly T[] } | null>(null);
  useEffect(() => {
    const token = new AbortController();
    read(locale, token.signal).then(
      (terms) => token.signal.aborted || setKnown({ locale, terms }),
      (error) => {
        if (token.signal.aborted) return;
        complain(error);
        setKnown({ locale, terms: [] });
      },
    );
    return () => token.abort();
  }, [locale, read, complain]);
  return known?.locale === locale ? known.terms : null;
}
