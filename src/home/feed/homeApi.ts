import { apiConditional, apiGet } from '../../core/api/apiClient';
import type { HomeApp } from '../../core/app/homeApps';
import { list } from '../../core/narrow';
import type { LocaleCode } from '../../i18n/locales';
import { isCatalogAnswer, type ReadOptions } from '../../titles/answers';
import type { CatalogCard } from '../../titles/types';
import type { HomeCompositionQuery, HomeRowPageQuery } from '../homeRules';

/** A row's entry: a title's card, or a collection where the row's kind is "COLLECTION". */
export type HomeItem = CatalogCard;

export type HomeRow = {
  rowKey: string;
  /** "SPOTLIGHT", "COLLECTION" or "RANKED"; anything else is an ordinary rail. */
  kind: string;
  title: string;
  mobileTitle?: string | null;
  subtitle?: string | null;
  items: HomeItem[];
  /** 0 or less: no cap. */
  itemCap: number;
  /** What the row shows is the member's own. */
  personal?: boolean;
  seeAll?: string | null;
};

export type HomeComposition = {
  rows: HomeRow[];
  nextCursor: string | null;
  rowSetVersion: string | null;
  tail: string | null;
  spotlightSeed: string | null;
};

export type ContinueWatchingEntry = { card: CatalogCard };

export type PersonalHomeRow = {
  rowKey: string;
  items: CatalogCard[];
  continueWatching?: ContinueWatchingEntry[];
  seeAll?: string | null;
  reason?: string | null;
};

export type LibraryHome = { rows: PersonalHomeRow[]; personalisationEnabled: boolean };

export type HomeCopy = { signUpBandBodyKey: string };

export const HOME_COPY: Record<HomeApp, HomeCopy> = {
  'seravin-to': { signUpBandBodyKey: 'home.signUpBand.body' },
  lumora: { signUpBandBodyKey: 'home.signUpBand.bodyLumora' },
  tavorina: { signUpBandBodyKey: 'home.signUpBand.bodyLumora' },
};

type Answer<T> = { [Field in keyof T]?: T[Field] | null };

/** One row without a list of items is left out instead of costing the page. */
function withItems<T extends { items: unknown }>(row: unknown): T | undefined {
  return isCatalogAnswer<T>(row) && Array.isArray(row.items) ? row : undefined;
}

function composition(body: unknown): HomeComposition {
  if (!isCatalogAnswer<Answer<HomeComposition>>(body))
    throw new TypeError('home answered something unreadable');
  return {
    rows: list(body.rows, withItems<HomeRow>),
    nextCursor: body.nextCursor ?? null,
    rowSetVersion: body.rowSetVersion ?? null,
    tail: body.tail ?? null,
    spotlightSeed: body.spotlightSeed ?? null,
  };
}

function pathWith(path: string, query: Record<string, string>, locale: LocaleCode): string {
  return `${path}?${new URLSearchParams({ ...query, locale })}`;
}

export async function fetchHomeComposition(
  query: HomeCompositionQuery,
  locale: LocaleCode,
  { signal }: ReadOptions = {},
): Promise<HomeComposition> {
  const options = { signal, locale, auth: false, expectBody: true };
  return composition(await apiGet(pathWith('/catalog/home', query, locale), options));
}

export async function fetchHomeCompositionConditional(
  query: HomeCompositionQuery,
  locale: LocaleCode,
  { signal, etag }: ReadOptions & { etag?: string | null } = {},
): Promise<{ status: 304 } | { status: 200; data: HomeComposition; etag: string | null }> {
  const options = { signal, locale, auth: false, etag };
  const answer = await apiConditional(pathWith('/catalog/home', query, locale), options);
  return answer.status === 304 ? answer : { ...answer, data: composition(answer.data) };
}

export function fetchHomeRowPage(
  { rowKey, ...query }: HomeRowPageQuery & { rowKey: string },
  locale: LocaleCode,
  { signal }: ReadOptions = {},
): Promise<unknown> {
  const path = pathWith(`/catalog/home/rows/${encodeURIComponent(rowKey)}`, query, locale);
  return apiGet(path, { signal, locale, auth: false, expectBody: true });
}

export async function fetchLibraryHome(
  locale: LocaleCode,
  { signal, app }: ReadOptions & { app?: HomeApp } = {},
): Promise<LibraryHome> {
  const path = app ? `/library/home?${new URLSearchParams({ app })}` : '/library/home';
  const body = await apiGet(path, { signal, locale, expectBody: true });
  if (!isCatalogAnswer<Answer<LibraryHome>>(body))
    throw new TypeError('the library answered something unreadable');
  return {
    rows: list(body.rows, withItems<PersonalHomeRow>),
    personalisationEnabled: body.personalisationEnabled ?? false,
  };
}
