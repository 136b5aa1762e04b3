import { collectionFrom } from '../../collections/collectionAnswers';
import { apiConditional, apiGet } from '../../core/api/apiClient';
import type { HomeApp } from '../../core/app/homeApps';
import { flag, ifAbsent, list, listOf, number, or, shaped, text, type Reader } from '../../core/narrow';
import type { LocaleCode } from '../../i18n/locales';
import { cardFrom, type ReadOptions } from '../../titles/answers';
import { buildHomeCompositionQuery, buildHomeRowPageQuery } from '../homeRules';
import type {
  ContinueWatchingEntry,
  HomeComposition,
  HomeItem,
  HomeRow,
  LibraryHome,
  PersonalHomeRow,
} from './homeRecords';

export type HomeCopy = { signUpBandBodyKey: string };

export const HOME_COPY: Record<HomeApp, HomeCopy> = {
  'seravin-to': { signUpBandBodyKey: 'home.signUpBand.body' },
  lumora: { signUpBandBodyKey: 'home.signUpBand.bodyLumora' },
  tavorina: { signUpBandBodyKey: 'home.signUpBand.bodyLumora' },
};

const plainRowFrom = shaped<HomeRow>(
  {
    rowKey: text,
    kind: or(text, ''),
    title: or(text, ''),
    // Their form depends on the row's kind.
    items: ifAbsent(
      listOf((item) => item as HomeItem),
      [],
    ),
    itemCap: or(number, 0),
  },
  { mobileTitle: text, subtitle: text, personal: flag, seeAll: text },
);

/** Collections stand in the place of titles where the row's kind says so. */
const itemFrom = (kind: string) => (kind === 'COLLECTION' ? (collectionFrom as Reader<unknown>) : cardFrom);

const rowFrom: Reader<HomeRow> = (value) => {
  const row = plainRowFrom(value);
  return row && { ...row, items: list(row.items, itemFrom(row.kind) as Reader<HomeItem>) };
};

const compositionFrom = shaped<HomeComposition>(
  {
    rows: ifAbsent(listOf(rowFrom), []),
    nextCursor: or(text, null),
    rowSetVersion: or(text, null),
    tail: or(text, null),
    spotlightSeed: or(text, null),
  },
  {},
);

const libraryHomeFrom = shaped<LibraryHome>(
  {
    rows: ifAbsent(
      listOf(
        shaped<PersonalHomeRow>(
          { rowKey: text, items: ifAbsent(listOf(cardFrom), []) },
          {
            continueWatching: listOf(shaped<ContinueWatchingEntry>({ card: cardFrom }, {})),
            seeAll: text,
            reason: text,
          },
        ),
      ),
      [],
    ),
    personalisationEnabled: or(flag, false),
  },
  {},
);

function composition(body: unknown): HomeComposition {
  const plan = compositionFrom(body);
  if (!plan) throw new TypeError('home answered something unreadable');
  return plan;
}

function pathWith(path: string, query: Record<string, string>, locale: LocaleCode): string {
  return `${path}?${new URLSearchParams({ ...query, locale })}`;
}

type CompositionQuery = Parameters<typeof buildHomeCompositionQuery>[0];

function compositionPath(query: CompositionQuery, locale: LocaleCode): string {
  return pathWith('/catalog/home', buildHomeCompositionQuery(query), locale);
}

export async function fetchHomeComposition(
  query: CompositionQuery,
  locale: LocaleCode,
  { signal }: ReadOptions = {},
): Promise<HomeComposition> {
  const options = { signal, locale, auth: false, expectBody: true };
  return composition(await apiGet(compositionPath(query, locale), options));
}

export async function fetchHomeCompositionConditional(
  query: CompositionQuery,
  locale: LocaleCode,
  { signal, etag }: ReadOptions & { etag?: string | null } = {},
): Promise<{ status: 304 } | { status: 200; data: HomeComposition; etag: string | null }> {
  const options = { signal, locale, auth: false, etag };
  const answer = await apiConditional(compositionPath(query, locale), options);
  return answer.status === 304 ? answer : { ...answer, data: composition(answer.data) };
}

export function fetchHomeRowPage(
  { rowKey, ...query }: Parameters<typeof buildHomeRowPageQuery>[0] & { rowKey: string },
  locale: LocaleCode,
  { signal }: ReadOptions = {},
): Promise<unknown> {
  const row = `/catalog/home/rows/${encodeURIComponent(rowKey)}`;
  const path = pathWith(row, buildHomeRowPageQuery(query), locale);
  return apiGet(path, { signal, locale, auth: false, expectBody: true });
}

export async function fetchLibraryHome(
  locale: LocaleCode,
  { signal, app }: ReadOptions & { app?: HomeApp } = {},
): Promise<LibraryHome> {
  const path = app ? `/library/home?${new URLSearchParams({ app })}` : '/library/home';
  const answer = libraryHomeFrom(await apiGet(path, { signal, locale, expectBody: true }));
  if (!answer) throw new TypeError('the library answered something unreadable');
  return answer;
}
