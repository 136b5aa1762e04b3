import { LIST_AD_EVERY, LIST_AD_FIRST_ROW } from '../../ads/placements';
import { browseGridMetrics } from '../../lists/gridMetrics';
import { HOME_GUTTER, posterGridMetrics } from '../../titles/cards/posterGrid';
import type { ExplorePage } from '../../titles/discovery/discoveryTypes';
import { appendNewCards, nextExploreOffset } from '../../titles/discovery/facetLabels';
import {
  decodeCatalogFacets,
  isCatalogExploreSort,
  type CatalogFacetState,
} from '../../titles/discovery/facets';
import type { CatalogCard } from '../../titles/types';

/** Below its rows, home goes on with the catalogue itself, page by page. */

export const HOME_TAIL_PAGE_SIZE = 24;

export type HomeTail = {
  cards: CatalogCard[];
  offset: number;
  /** So many cards came with the first page; they are kept for the next visit. */
  firstPageCount: number;
  ended: boolean;
};

export const EMPTY_TAIL: HomeTail = { cards: [], offset: 0, firstPageCount: 0, ended: false };

export function keptTail(cards: CatalogCard[] = []): HomeTail {
  return {
    cards,
    offset: cards.length > 0 ? HOME_TAIL_PAGE_SIZE : 0,
    firstPageCount: cards.length,
    ended: false,
  };
}

export function withTailPage(tail: HomeTail, page: ExplorePage): HomeTail {
  const results = page.results ?? [];
  return {
    cards: appendNewCards(tail.cards, results),
    offset: nextExploreOffset(page),
    firstPageCount: page.offset === 0 ? new Set(results.map(({ id }) => id)).size : tail.firstPageCount,
    ended: page.hasMore === false,
  };
}

/** What a tail path asks the catalogue for. Its endpoint, offset and limit don't matter: home pages by itself. */
export function tailExploreParams(path: string): { facets?: CatalogFacetState; sort?: string } {
  const start = path.indexOf('?');
  if (start < 0) return {};
  const query = new URLSearchParams(path.slice(start + 1));
  const sort = query.get('sort');
  return { facets: decodeCatalogFacets(query), ...(isCatalogExploreSort(sort) && { sort }) };
}

export type HomeTailLayout = {
  poster: boolean;
  columns: number;
  tileWidth: number;
  columnGap: number;
  rowGap: number;
  gutter: number;
};

export function homeTailLayout(width: number, poster: boolean): HomeTailLayout {
  if (poster) return { poster, ...posterGridMetrics(width) };
  const { columns, tileWidth, columnGap, rowGap } = browseGridMetrics(width, false, HOME_GUTTER);
  // Cards in one column are a list, whose rows touch.
  return { poster, columns, tileWidth, columnGap, rowGap: columns > 1 ? rowGap : 0, gutter: HOME_GUTTER };
}

export function homeTailEntryKey(first: number): string {
  return `__tail__:${first}`;
}

/** One place for an ad among the tail's rows: it may go above any of them. */
export type HomeTailAdCandidate = { key: string; firsts: number[] };
export type HomeTailAdSlot = { key: string; index: number };

const wholeRow = (columns: number) => Math.max(1, columns);
const adKey = (columns: number, window: number) => `tail:${columns}:${window}`;

/** The first row that starts at or after the card at which an ad is due. */
function windowStart(window: number, columns: number): number {
  return Math.ceil((LIST_AD_FIRST_ROW + LIST_AD_EVERY * window) / columns) * columns;
}

export function homeTailAdCandidates(count: number, columns: number): HomeTailAdCandidate[] {
  const step = wholeRow(columns);
  const candidates: HomeTailAdCandidate[] = [];
  for (let window = 0; windowStart(window, step) < count; window += 1) {
    const firsts = [];
    const end = Math.min(count, windowStart(window + 1, step));
    for (let first = windowStart(window, step); first < end; first += step) firsts.push(first);
    candidates.push({ key: adKey(step, window), firsts });
  }
  return candidates;
}

export function homeTailAdSlot(first: number, columns: number): HomeTailAdSlot | null {
  const step = wholeRow(columns);
  if (first < windowStart(0, step)) return null;
  let window = 0;
  while (first >= windowStart(window + 1, step)) window += 1;
  return { key: adKey(step, window), index: (first - windowStart(window, step)) / step };
}
