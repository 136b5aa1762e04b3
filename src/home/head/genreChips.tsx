/*
 * Supplies the chip lists as plain data, filters the catalogue's genres for them, and works out
 * with one small request which year a chip may name. The lists and genre filters touch no state,
 * while the year passes through a stored record. The hook draws first from that record, then its
 * effect calls the resolver, which reads the record again and sends the probe only when it can't
 * be used. A probe that fails stores nothing, so the next call asks again.
 */
import { useEffect, useState } from 'react';

import { apiGet } from '../../core/api/apiClient';
import { logger } from '../../core/logger';
import { fields, number, parsedJson } from '../../core/narrow';
import { appendCatalogFacets, CATALOG_EXPLORE_FACETS } from '../../titles/discovery/facets';
import type { CatalogGenre } from '../../titles/types';
import { homeStorage, keepForNextVisit, type HomeKeyValueStorage } from '../feed/homeStorage';

/** The shortcuts at the top of home: kinds, sorts, genres, and the year that the catalogue has enough films of. */

export type HomeChip = {
  id: string;
  labelKey: string;
  /** In URL form: the values of a facet joined by commas. */
  facets: Readonly<Record<string, string>>;
  sort?: 'newest' | 'rating';
};

const MOVIES: HomeChip = { id: 'movies', labelKey: 'nav.movies', facets: { type: 'MOVIE' } };
const SERIES: HomeChip = { id: 'series', labelKey: 'nav.tvShows', facets: { type: 'SERIES,MINI_SERIES' } };

export const HOME_FIXED_CHIPS: readonly HomeChip[] = [
  MOVIES,
  SERIES,
  { id: 'docs', labelKey: 'home.chips.documentaries', facets: { genre: 'documentary' } },
  { id: 'new', labelKey: 'home.chips.new', facets: {}, sort: 'newest' },
];
/**
 * Comes to `['documentary']`: chips without a genre add nothing. A fixed chip has to name a single
 * genre for this to work, because values joined by commas would stay one string and match no slug.
 */
export const HOME_CHIP_EXCLUDED_GENRES: readonly string[] = HOME_FIXED_CHIPS.flatMap(
  ({ facets }) => facets.genre ?? [],
);

export const NATIVE_HOME_LEADING_CHIPS: readonly HomeChip[] = [MOVIES, SERIES];
export const NATIVE_HOME_SORT_CHIPS: readonly HomeChip[] = [
  { id: 'newly-added', labelKey: 'home.chips.newlyAdded', facets: {}, sort: 'newest' },
  { id: 'top-rated', labelKey: 'home.chips.topRated', facets: {}, sort: 'rating' },
];
export const NATIVE_HOME_GENRE_ORDER: readonly string[] = [
  'comedy',
  'action',
  'horror',
  'thriller',
  'romance',
  'drama',
  'animation',
];

/**
 * A genre without a count is taken to be empty and gets no chip.
 */
const holdsTitles = ({ titleCount = 0 }: CatalogGenre) => titleCount > 0;

/**
 * Puts the genres of the fixed order first and the others after them, as they came in. With drama
 * (3), war (2), comedy (5) and horror (0) the result is comedy, drama, war: horror is empty, and
 * ordered slugs that aren't found flatten away. Unlike `homeGenreChips`, this one leaves
 * documentary in.
 */
export function nativeHomeGenreChips(genres: readonly CatalogGenre[]): CatalogGenre[] {
  const filled = genres.filter(holdsTitles);
  return [
    ...NATIVE_HOME_GENRE_ORDER.flatMap((slug) => filled.find((genre) => genre.slug === slug) ?? []),
    ...filled.filter(({ slug }) => !NATIVE_HOME_GENRE_ORDER.includes(slug)),
  ];
}

export function homeGenreChips(genres: readonly CatalogGenre[]): CatalogGenre[] {
  return genres.filter((genre) => holdsTitles(genre) && !HOME_CHIP_EXCLUDED_GENRES.includes(genre.slug));
}

/** So many films a year must have before its chip names it; until then the chip names the year before. */
export const HOME_CHIP_YEAR_MIN_FILMS = 50;
export const HOME_CHIP_YEAR_MAX_AGE_MS = 24 * 60 * 60_000;

const YEAR_KEY = 'home.chipYear.v1';

export type HomeChipYear = {
  /**
   * Null both before the answer and after a failed probe; `settled` tells the two apart.
   */
  year: number | null;
  /** The catalogue has answered: without a year there is no chip. */
  settled: boolean;
};

/**
 * Asks for one film at offset 49, which is the fiftieth. A single result therefore proves that the
 * year has at least 50 films, without reading the other 49.
 */
export function homeChipYearProbePath(year: number): string {
  const query = new URLSearchParams();
  appendCatalogFacets(query, { type: ['MOVIE'], year: [String(year)] }, CATALOG_EXPLORE_FACETS);
  query.set('locale', 'en');
  query.set('offset', String(HOME_CHIP_YEAR_MIN_FILMS - 1));
  query.set('limit', '1');
  return `/catalog/explore?${query}`;
}

export function cachedHomeChipYear(now: Date, storage: HomeKeyValueStorage): number | null {
  const record = fields(parsedJson(readRecord(storage)));
  const year = number(record?.year);
  const askedFor = number(record?.askedFor);
  const checkedAt = number(record?.checkedAt);
  // The year it was when the probe ran has to match, not the year found. A record kept on 31
  // December is dropped on 1 January, though it is only hours old.
  if (year === undefined || askedFor !== now.getFullYear() || checkedAt === undefined) return null;
  const age = now.getTime() - checkedAt;
  // A negative age means that the device's clock was set back, and the record can't be dated any
  // more. Exactly one day old still counts.
  return age >= 0 && age <= HOME_CHIP_YEAR_MAX_AGE_MS ? year : null;
}

function readRecord(storage: HomeKeyValueStorage): string | null {
  try {
    return storage.read(YEAR_KEY);
  } catch {
    return null; // unreadable is as good as absent: the catalogue is asked again
  }
}

export async function resolveHomeChipYear(now: Date, storage: HomeKeyValueStorage): Promise<number | null> {
  const known = cachedHomeChipYear(now, storage);
  if (known !== null) return known;
  const askedFor = now.getFullYear();
  try {
    const path = homeChipYearProbePath(askedFor);
    const answer = fields(await apiGet(path, { auth: false, locale: 'en', expectBody: true }));
    // Thrown into the catch below, so a malformed answer counts as a failure and isn't stored as
    // "too few films".
    if (!Array.isArray(answer?.results)) throw new TypeError('the year probe answered without results');
    // Asked in 2026, one result gives 2026 and an empty list gives 2025.
    const year = answer.results.length > 0 ? askedFor : askedFor - 1;
    keepForNextVisit(storage, YEAR_KEY, { year, askedFor, checkedAt: now.getTime() });
    return year;
  } catch (error) {
    logger.warn('HomeChipYear', 'year probe failed; no year chip', { error });
    return null;
  }
}

export function useHomeChipYear(storage: HomeKeyValueStorage = homeStorage): HomeChipYear {
  // The function form reads storage for the first render only. A usable record settles the state
  // at once, so the chip is there from the first drawing.
  const [state, setState] = useState<HomeChipYear>(() => {
    const year = cachedHomeChipYear(new Date(), storage);
    return { year, settled: year !== null };
  });
  useEffect(() => {
    let current = true;
    void resolveHomeChipYear(new Date(), storage).then((year) => {
      // An answer that arrives after unmounting or a change of storage is dropped. Returning the
      // same object when nothing changed spares a render, and a failed probe still settles, with
      // no year.
      if (current)
        setState((known) => (known.settled && known.year === year ? known : { year, settled: true }));
    });
    return () => {
      current = false;
    };
  }, [storage]);
  return state;
}
