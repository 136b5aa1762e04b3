import { HOME_APP_SERAVIN_TO, type HomeApp } from '../core/app/homeApps';
import type { ContinueWatchingEntry, HomeRow, PersonalHomeRow } from './feed/homeRecords';

/** What differs between the home apps of the family, and the small rules that shape the page. */

export type HomeViewport = 'compact' | 'regular' | 'wide';

export const HOME_ROW_KEY_PICKED_FOR_YOU = 'picked-for-you';
export const HOME_ROW_KEY_HIGHLY_RATED = 'highly-rated';
export const HOME_ROW_KEY_TOP_TEN = 'top-ten';
export const HOME_ROW_KEY_RELEASED_THIS_WEEK = 'released-this-week';
export const HOME_ROW_KEY_POPULAR_NOW = 'popular-now';

export const CATALOG_ROUTES_DISABLED_CODE = 'CATALOG_ROUTES_DISABLED';

export function isSpotlightRenderable(row: Pick<HomeRow, 'kind' | 'items'>, app: HomeApp): boolean {
  return row.kind === 'SPOTLIGHT' && app === HOME_APP_SERAVIN_TO && row.items.length > 0;
}

export function shouldRenderSpotlight(
  row: Pick<HomeRow, 'kind' | 'items'>,
  app: HomeApp,
  featuredBandEnabled: boolean,
): boolean {
  return featuredBandEnabled && isSpotlightRenderable(row, app);
}

export function viewportForWidth(width: number): HomeViewport {
  if (!Number.isFinite(width)) return 'regular';
  if (width < 768) return 'compact';
  return width < 1280 ? 'regular' : 'wide';
}

export type HomeCompositionQuery = {
  app: HomeApp;
  viewport: HomeViewport;
  rowSetVersion?: string;
  cursor?: string;
};

export function buildHomeCompositionQuery({
  app,
  viewport,
  rowSetVersion,
  cursor,
}: {
  app: HomeApp;
  viewport: HomeViewport;
  rowSetVersion?: string | null;
  cursor?: string | null;
}): HomeCompositionQuery {
  return { app, viewport, ...(rowSetVersion && { rowSetVersion }), ...(cursor && { cursor }) };
}

export type HomeRowPageQuery = { app: HomeApp; cursor?: string };

export function buildHomeRowPageQuery({
  app,
  cursor,
}: {
  app: HomeApp;
  cursor?: string | null;
}): HomeRowPageQuery {
  return { app, ...(cursor && { cursor }) };
}

export function rowNeedsPaging({ itemCap, items }: Pick<HomeRow, 'itemCap' | 'items'>): boolean {
  return itemCap > 0 && items.length >= itemCap;
}

type Titled = Pick<HomeRow, 'title' | 'mobileTitle'>;

export function homeRowShortTitle({ mobileTitle }: Titled): string | null {
  return mobileTitle?.trim() ? mobileTitle : null;
}

export function homeRowTitle(row: Titled): string {
  return homeRowShortTitle(row) ?? row.title;
}

export function shouldRestartOnPlanChange(
  current: string | null | undefined,
  incoming: string | null | undefined,
): boolean {
  return Boolean(current) && Boolean(incoming) && current !== incoming;
}

export function retainFirstChunkValue<T>(previous: T, incoming: T | null | undefined): T {
  return incoming ?? previous;
}

/** The card that the spotlight opens on: every device with the same composition shows the same one. */
export function spotlightStartIndex(items: readonly unknown[], seed: string | null | undefined): number {
  if (items.length === 0 || !seed) return 0;
  let hash = 2166136261;
  for (let at = 0; at < seed.length; at += 1) hash = Math.imul(hash ^ seed.charCodeAt(at), 16777619);
  return (hash >>> 0) % items.length;
}

const API_PREFIX = '/api/v1';

/** The path of the read that continues the page, relative to the API's base. */
export function tailRequestPath(tail: string | null | undefined): string | null {
  if (!tail) return null;
  return tail.startsWith(`${API_PREFIX}/`) ? tail.slice(API_PREFIX.length) : tail;
}

/** Where "see all" leads, without the locale; null where the app has no such page. */
export function seeAllToClientRoute(path: string | null | undefined): string | null {
  if (!path) return null;
  const start = path.indexOf('?');
  const route = tailRequestPath(start < 0 ? path : path.slice(0, start));
  if (route === '/catalog/explore') return `/explore${start < 0 ? '' : path.slice(start)}`;
  return route === '/library/watchlist' ? '/library' : null;
}

export function isCatalogPrelaunch(errorCode: string | null | undefined): boolean {
  return errorCode === CATALOG_ROUTES_DISABLED_CODE;
}

/** A row with what the member's library says about it; null for a public row. */
export type HomeRowEntry = { row: HomeRow; personal: PersonalHomeRow | null };

const hasSomething = ({ items, continueWatching, seeAll }: PersonalHomeRow) =>
  items.length > 0 || (continueWatching?.length ?? 0) > 0 || Boolean(seeAll);

/** The member's rows in their places. One with nothing to show leaves no empty heading behind. */
export function reconcilePersonalRows(
  rows: readonly HomeRow[],
  personalRows: readonly PersonalHomeRow[],
  personalisationEnabled = true,
): HomeRowEntry[] {
  const byKey = new Map(personalisationEnabled ? personalRows.map((row) => [row.rowKey, row]) : []);
  return rows.flatMap((row): HomeRowEntry[] => {
    if (!row.personal) return [{ row, personal: null }];
    const personal = byKey.get(row.rowKey);
    return personal && hasSomething(personal) ? [{ row, personal }] : [];
  });
}

export function isPickedForYouFilled(entries: readonly HomeRowEntry[]): boolean {
  return entries.some(
    ({ row, personal }) => row.rowKey === HOME_ROW_KEY_PICKED_FOR_YOU && (personal?.items.length ?? 0) > 0,
  );
}

/** The member's own picks take the place of the highly rated titles. */
export function applyRowThreeRule(entries: readonly HomeRowEntry[]): HomeRowEntry[] {
  const picked = isPickedForYouFilled(entries);
  return entries.filter(({ row }) => !picked || row.rowKey !== HOME_ROW_KEY_HIGHLY_RATED);
}

export function applyPopularNowOverride(
  entries: readonly HomeRowEntry[],
  personalRows: readonly PersonalHomeRow[],
  personalisationEnabled = true,
): HomeRowEntry[] {
  const own =
    personalisationEnabled && personalRows.find(({ rowKey }) => rowKey === HOME_ROW_KEY_POPULAR_NOW);
  if (!own) return [...entries];
  return entries.flatMap((entry) => {
    if (entry.row.rowKey !== HOME_ROW_KEY_POPULAR_NOW || entry.row.personal) return [entry];
    return own.items.length > 0 ? [{ row: entry.row, personal: own }] : [];
  });
}

type Identified = { id?: string | null };

/** Every card on the page once, in the order of the page: the library is asked for their marks. */
export function collectOverlayIds(
  entries: readonly HomeRowEntry[],
  idOf: (item: Identified) => string | null | undefined,
  cardOfEntry: (entry: ContinueWatchingEntry & Identified) => Identified = (entry) => entry,
): string[] {
  const ids = entries.flatMap(({ row, personal }) => [
    ...(personal?.items ?? row.items).map(idOf),
    ...(personal?.continueWatching ?? []).map((entry) => idOf(cardOfEntry(entry))),
  ]);
  return [...new Set(ids.filter((id): id is string => Boolean(id)))];
}
