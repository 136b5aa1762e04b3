import { API_BASE_URL, apiWithResponse } from '../core/api/apiClient';
import { catalogKindFromRef, type CatalogKind, type CatalogRef, toBareCatalogRef } from '../core/catalogRefs';
import { isAbortError, NetworkError } from '../core/errors';
import { logger } from '../core/logger';
import { fields, parsedJson, text, type Reader } from '../core/narrow';
import type { LocaleCode } from '../i18n/locales';
import type { ReadOptions } from './answers';
import { type CatalogLinkSet, parseCatalogLinkSet } from './linkHeader';
import {
  catalogCreditsPath,
  catalogEpisodesPath,
  type CatalogEpisodesQuery,
  catalogPersonFilmographyPath,
  catalogSeasonsPath,
} from './listingPaths';
import {
  creditsFrom,
  episodesFrom,
  filmographyFrom,
  personRecordFrom,
  seasonsFrom,
  titleRecordFrom,
} from './recordAnswers';
import type {
  CatalogCard,
  CatalogEpisodeRecord,
  CatalogPersonRecord,
  CatalogSeasonRecord,
  CatalogTitleRecord,
} from './types';

export const CATALOG_API_BASE_URL = API_BASE_URL;

export type CatalogReadResult<T> =
  | {
      kind: 'ok';
      data: T;
      links: CatalogLinkSet;
      contentLocation: string | null;
      /** The fields that came in another language than the one asked for. */
      fieldFallback: Record<string, true>;
    }
  | { kind: 'missing' }
  | { kind: 'gone'; title: string | null };

export type CatalogRecordByKind = {
  movie: CatalogTitleRecord;
  series: CatalogTitleRecord;
  season: CatalogSeasonRecord;
  episode: CatalogEpisodeRecord;
  person: CatalogPersonRecord;
};

const RECORD_SEGMENT: Record<CatalogKind, string> = {
  movie: 'title',
  series: 'title',
  season: 'season',
  episode: 'episode',
  person: 'person',
};

const RECORD_READERS: { [K in CatalogKind]: Reader<CatalogRecordByKind[K]> } = {
  movie: titleRecordFrom,
  series: titleRecordFrom,
  season: titleRecordFrom,
  episode: titleRecordFrom,
  person: personRecordFrom,
};

export async function fetchCatalogRecord<K extends CatalogKind>(
  kind: K,
  ref: string,
  locale: LocaleCode,
  options?: ReadOptions,
): Promise<CatalogReadResult<CatalogRecordByKind[K]>> {
  const query = `?locale=${encodeURIComponent(locale)}`;
  return read(ref, locale, RECORD_READERS[kind], options, (bare) => [
    `/catalog/${RECORD_SEGMENT[kind]}/${encodeURIComponent(bare)}${query}`,
  ]);
}

export function fetchCatalogPerson(ref: string, locale: LocaleCode, options?: ReadOptions) {
  return fetchCatalogRecord('person', ref, locale, options);
}

export function fetchCatalogSeasons(ref: string, locale: LocaleCode, options?: ReadOptions) {
  return read(ref, locale, seasonsFrom, options, (bare) => [catalogSeasonsPath(bare, { locale })]);
}

export function fetchCatalogEpisodes(
  ref: string,
  locale: LocaleCode,
  query: Omit<CatalogEpisodesQuery, 'locale'> = {},
  options?: ReadOptions,
) {
  return read(ref, locale, episodesFrom, options, (bare) => {
    const { size } = query;
    // A page that broke on its way is often too long for the way: the second try asks for half.
    const smaller = size && size > 1 ? Math.floor(size / 2) : size;
    return [size, smaller].map((pageSize) => catalogEpisodesPath(bare, { locale, ...query, size: pageSize }));
  });
}

export function fetchCatalogCredits(
  ref: string,
  locale: LocaleCode,
  query: { department?: string | null; cursor?: string | null; size?: number } = {},
  options?: ReadOptions,
) {
  return read(ref, locale, creditsFrom, options, (bare) => [catalogCreditsPath(bare, { locale, ...query })]);
}

export function fetchCatalogPersonFilmography(
  ref: string,
  locale: LocaleCode,
  query: { sort?: string | null; cursor?: string | null; size?: number } = {},
  options?: ReadOptions,
) {
  return read(ref, locale, filmographyFrom, options, (bare) => [
    catalogPersonFilmographyPath(bare, { locale, ...query }),
  ]);
}

/** The cards of those references that name a title and can be read; the others are left out. */
export async function resolveCatalogCards(
  refs: readonly string[],
  locale: LocaleCode,
  options?: ReadOptions,
): Promise<{ ref: string; card: CatalogCard }[]> {
  const entries = await Promise.all(
    refs.map(async (ref) => {
      const kind = catalogKindForPublicId(ref);
      if (kind === null) return [];
      try {
        const result = await fetchCatalogRecord(kind, ref, locale, options);
        return result.kind === 'ok' ? [{ ref, card: result.data.summary.card }] : [];
      } catch (error) {
        if (isAbortError(error)) throw error;
        return [];
      }
    }),
  );
  return entries.flat();
}

export function catalogKindForPublicId(ref: string): Exclude<CatalogKind, 'person'> | null {
  const kind = catalogKindFromRef(ref);
  return kind === 'person' ? null : kind;
}

/** Reads the first path, and the last one once more when the answer couldn't be understood. */
async function read<T extends object>(
  ref: string,
  locale: LocaleCode,
  from: Reader<T>,
  { signal }: ReadOptions = {},
  pathsOf: (bare: CatalogRef) => string[],
): Promise<CatalogReadResult<T>> {
  const bare = toBareCatalogRef(ref);
  if (bare === null) return { kind: 'missing' };
  const paths = pathsOf(bare);
  const path = paths[0] ?? '';
  const secondPath = paths.at(-1) ?? path;
  const answer =
    (await readOnce(path, locale, from, signal)) ?? (await readOnce(secondPath, locale, from, signal));
  if (answer) return answer;
  const [withoutQuery] = secondPath.split('?', 1);
  throw new NetworkError(`Catalog read returned an unparseable body twice: ${withoutQuery}`);
}

/** Null when the answer says ok and its main part can't be read. */
async function readOnce<T extends object>(
  path: string,
  locale: LocaleCode,
  from: Reader<T>,
  signal: AbortSignal | undefined,
): Promise<CatalogReadResult<T> | null> {
  const { data: body, response } = await apiWithResponse(path, { signal, locale, auth: false });
  if (response.status === 404) return { kind: 'missing' };
  if (response.status === 410) return { kind: 'gone', title: titleOfRemoved(body) };
  if (!response.ok) throw new Error(`Catalog record read failed: ${response.status} ${path}`);
  const data = from(body);
  if (data === undefined) return null;
  return {
    kind: 'ok',
    data,
    links: parseCatalogLinkSet(response.headers.get('Link')),
    contentLocation: response.headers.get('Content-Location'),
    fieldFallback: parseFieldFallback(response.headers.get('X-Tavorin-Field-Fallback')),
  };
}

function titleOfRemoved(body: unknown): string | null {
  const title = text(fields(fields(body)?.metadata)?.title);
  return title?.trim() ? title : null;
}

function parseFieldFallback(header: string | null): Record<string, true> {
  const value = parsedJson(header);
  if (header && value === undefined) logger.debug('catalog', 'could not parse the field-fallback header');
  const foreign = Object.entries(fields(value) ?? {}).filter(([, isForeign]) => isForeign === true);
  return Object.fromEntries(foreign.map(([field]) => [field, true as const]));
}
