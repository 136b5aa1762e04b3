/*
 * Sends the catalogue's discovery requests, from search to genres, and turns each body into a
 * typed answer. Each function builds its query and hands it, with a reader for the body, to
 * discover, which makes the request without auth and rejects when the reader finds nothing usable.
 * Genres take a longer path: callers for one language share a single read kept in a map, and a
 * caller's signal ends that caller's wait but not the request.
 */
import { apiGet } from '../../core/api/apiClient';
import type { Reader } from '../../core/narrow';
import type { LocaleCode } from '../../i18n/locales';
import type { ReadOptions } from '../answers';
import {
  explorePageFrom,
  genresFrom,
  moodsFrom,
  searchPageFrom,
  suggestionsFrom,
  surpriseFrom,
} from './discoveryAnswers';
import type { CatalogGenres } from './discoveryTypes';
import {
  appendCatalogFacets,
  CATALOG_EXPLORE_FACETS,
  CATALOG_SEARCH_FACETS,
  CATALOG_SURPRISE_FACETS,
  type CatalogFacetState,
} from './facets';

export const CATALOG_SEARCH_QUERY_MIN_LENGTH = 2;
export const CATALOG_SEARCH_QUERY_MAX_LENGTH = 200;
export const CATALOG_TYPEAHEAD_QUERY_MAX_LENGTH = 100;
export const CATALOG_EXPLORE_LIMIT_DEFAULT = 24;
export const CATALOG_EXPLORE_LIMIT_MAX = 60;
export const CATALOG_SEARCH_TITLE_PAGE_SIZE = 20;
export const CATALOG_SEARCH_PERSON_PAGE_SIZE = 10;

export type CatalogSearchQuery = {
  q: string;
  facets?: CatalogFacetState;
  titleOffset?: number;
  titleLimit?: number;
  personOffset?: number;
  personLimit?: number;
  /** The person is still typing. */
  keystroke?: boolean;
  /**
   * Three states: true and false are both sent, while null or undefined leaves the choice out of
   * the request.
   */
  semantic?: boolean | null;
  autocorrect?: boolean;
};

export type ExploreParams = {
  facets?: CatalogFacetState;
  sort?: string | null;
  offset?: number;
  limit?: number;
};
export type SurpriseParams = { facets?: CatalogFacetState; exclude?: readonly string[] };

/**
 * Both bounds are inclusive and apply to the trimmed text. searchCatalog does not make this test
 * itself, so a caller has to ask here first.
 */
export function isSendableSearchQuery(q: string, max: number = CATALOG_SEARCH_QUERY_MAX_LENGTH): boolean {
  const { length } = q.trim();
  return length >= CATALOG_SEARCH_QUERY_MIN_LENGTH && length <= max;
}

export function searchCatalog(query: CatalogSearchQuery, locale: LocaleCode, options?: ReadOptions) {
  const params = new URLSearchParams({ q: query.q.trim(), locale });
  appendCatalogFacets(params, query.facets ?? {}, CATALOG_SEARCH_FACETS);
  setNumbers(params, {
    titleOffset: query.titleOffset,
    titleLimit: query.titleLimit,
    personOffset: query.personOffset,
    personLimit: query.personLimit,
  });
  if (query.keystroke) params.set('keystroke', 'true');
  if (typeof query.semantic === 'boolean') params.set('semantic', String(query.semantic));
  // Only false is sent; true gives the same address as leaving the option out.
  if (query.autocorrect === false) params.set('autocorrect', 'false');
  return discover('/catalog/search', searchPageFrom, params, locale, options);
}

export function suggestCatalogSearch(q: string, locale: LocaleCode, limit?: number, options?: ReadOptions) {
  const params = new URLSearchParams({ q: q.trim(), locale });
  setNumbers(params, { limit });
  return discover('/catalog/search/suggest', suggestionsFrom, params, locale, options);
}

/** As sent: nothing reads it yet. */
export function fetchTrendingSearches(locale: LocaleCode, options?: ReadOptions): Promise<unknown> {
  // This reader hands the body through as it came, so discover refuses it only when it is
  // undefined. The empty parameters leave the path without a question mark, and the locale travels
  // in the request options.
  return discover('/catalog/search/trending', (value) => value, new URLSearchParams(), locale, options);
}

export function exploreCatalog(params: ExploreParams, locale: LocaleCode = 'en', options?: ReadOptions) {
  const query = new URLSearchParams();
  appendCatalogFacets(query, params.facets ?? {}, CATALOG_EXPLORE_FACETS);
  if (params.sort) query.set('sort', params.sort);
  query.set('locale', locale);
  setNumbers(query, { offset: params.offset, limit: params.limit });
  return discover('/catalog/explore', explorePageFrom, query, locale, options);
}

export function surpriseCatalog(params: SurpriseParams, locale: LocaleCode = 'en', options?: ReadOptions) {
  const query = new URLSearchParams();
  appendCatalogFacets(query, params.facets ?? {}, CATALOG_SURPRISE_FACETS);
  // An empty list sends no parameter at all. The ids are joined with commas into one value, so an
  // id must not contain a comma itself.
  if (params.exclude?.length) query.set('exclude', params.exclude.join(','));
  query.set('locale', locale);
  return discover('/catalog/surprise', surpriseFrom, query, locale, options);
}

export function listCatalogMoods(locale: LocaleCode, options?: ReadOptions) {
  return discover('/catalog/moods', moodsFrom, new URLSearchParams({ locale }), locale, options);
}

/** One shared read for each language, for the life of the process; only a useful answer is kept. */
const genreReads = new Map<LocaleCode, Promise<CatalogGenres>>();

export function listCatalogGenres(locale: LocaleCode, { signal }: ReadOptions = {}): Promise<CatalogGenres> {
  const shared = genreReads.get(locale) ?? startGenreRead(locale);
  // The signal is used for the waiting alone and is not passed to the read, since cancelling the
  // request would fail it for everyone who shares it. Without a signal the caller gets the shared
  // promise itself.
  return signal ? untilAborted(shared, signal) : shared;
}

function startGenreRead(locale: LocaleCode): Promise<CatalogGenres> {
  // Without anyone's token: the read serves every caller.
  const started = discover('/catalog/genres', genresFrom, new URLSearchParams({ locale }), locale);
  // Stored before the answer arrives, so callers that come in the meantime join this request and
  // do not start their own.
  genreReads.set(locale, started);
  const forget = () => {
    // Compared by identity, so that a read removes its own entry and not another one standing in
    // its place.
    if (genreReads.get(locale) === started) genreReads.delete(locale);
  };
  // An empty list or a failure clears the entry, and the next call asks again; those already
  // waiting still get that result. Giving forget as the rejection handler also settles this side
  // chain, so a failure does not surface here as an unhandled rejection.
  started.then(({ genres }) => {
    if (genres.length === 0) forget();
  }, forget);
  return started;
}

/** The caller leaves when its token is cancelled; the shared read goes on. */
function untilAborted<T>(shared: Promise<T>, signal: AbortSignal): Promise<T> {
  return new Promise((resolve, reject) => {
    // The error carries the name that fetch gives a cancelled request, so callers can recognise
    // both in the same way.
    const leave = () => {
      const aborted = new Error('Aborted');
      aborted.name = 'AbortError';
      reject(aborted);
    };
    // A signal that is already aborted fires no further event, so it has to be tested before
    // listening.
    if (signal.aborted) leave();
    else signal.addEventListener('abort', leave, { once: true });
    // A promise settles once, so an answer that comes after leaving changes nothing. The listener
    // is removed in the end because one signal may outlive many reads.
    shared.then(resolve, reject).finally(() => signal.removeEventListener('abort', leave));
  });
}

function setNumbers(params: URLSearchParams, numbers: Record<string, number | undefined>): void {
  for (const [name, value] of Object.entries(numbers)) {
    // Tested against undefined and not for truth, because 0 is a real offset and has to be sent.
    if (value !== undefined) params.set(name, String(value));
  }
}

async function discover<T>(
  path: string,
  from: Reader<T>,
  params: URLSearchParams,
  locale: LocaleCode,
  { signal }: ReadOptions = {},
): Promise<T> {
  const query = params.toString();
  const body = await apiGet(query ? `${path}?${query}` : path, {
    signal,
    locale,
    auth: false,
    expectBody: true,
  });
  const answer = from(body);
  // Readers report an unusable body as undefined; throwing here means callers get a typed answer
  // or a rejection, and need no check of their own. A null answer would pass.
  if (answer === undefined) throw new TypeError(`${path} answered something unreadable`);
  return answer;
}
