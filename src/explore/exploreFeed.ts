import { errorMessage, rateLimitWait } from '../core/errors';
import { logger } from '../core/logger';
import { createPages, NO_PAGES, type Pages } from '../core/state/pages';
import { createStore, patchStore } from '../core/state/store';
import type { LocaleCode } from '../i18n/locales';
import { CATALOG_EXPLORE_LIMIT_DEFAULT, exploreCatalog } from '../titles/discovery/discovery';
import type { ExplorePage } from '../titles/discovery/discoveryTypes';
import {
  appendNewCards,
  EXPLORE_EMPTY_WINDOW_RUN,
  nextExploreOffset,
  withKnownCards,
} from '../titles/discovery/facetLabels';
import {
  CATALOG_EXPLORE_FACETS,
  encodeCatalogFacets,
  isEmptyFacetState,
  withoutDroppedValues,
  type CatalogExploreSort,
  type CatalogFacetState,
} from '../titles/discovery/facets';
import { createPageCache } from './pageCache';

/** What the explore screen shows and how it changes: by filters, by sorts, by the route, and window after window. */

export type ExploreSelection = { facets: CatalogFacetState; sort: CatalogExploreSort | null };

/** Holds the last answer with the results of all windows so far; its filter values serve until the next one. */
export type ExploreState = ExploreSelection &
  Pages<ExplorePage> & {
    /** The filters as the open drawer has them; null while it is closed. */
    draft: CatalogFacetState | null;
    /** Counts the selections: each starts at the top of the list. */
    turn: number;
    /** Who came for a filter reads its name; after a visit elsewhere, the shortcuts are back in its place. */
    isNamed: boolean;
  };

export type ExploreFeed = ReturnType<typeof createExploreFeed>;

type ExplorePlace = ExploreSelection & { locale: LocaleCode; pinnedGenre?: string };

/** How the feed tells of what isn't part of the page. */
type ExploreEvents = {
  onRateLimited: (seconds: number) => void;
  onAnswer: () => void;
  /** The page stays as it was. */
  onRefreshFailed: (message: string) => void;
  /** The person chose another selection, which the address should name. */
  onSelect: (selection: ExploreSelection) => void;
};

export const exploreFirstPages = createPageCache<ExplorePage>({ id: 'tavorin.explore' });

export function facetText(facets: CatalogFacetState): string {
  return encodeCatalogFacets(facets, CATALOG_EXPLORE_FACETS).toString();
}

/** Equal for selections that mean the same. */
function selectionKey({ facets, sort }: ExploreSelection): string {
  return `${facetText(facets)}|${sort ?? ''}`;
}

export function createExploreFeed(
  { locale: firstLocale, pinnedGenre, ...start }: ExplorePlace,
  events: ExploreEvents,
) {
  let locale = firstLocale;
  const pinned = (facets: CatalogFacetState) =>
    pinnedGenre === undefined ? facets : { ...facets, genre: [pinnedGenre] };
  const storedPage = (selection: ExploreSelection) =>
    exploreFirstPages.read(`${locale}|${selectionKey(selection)}`)?.value ?? null;
  const storePage = (selection: ExploreSelection, page: ExplorePage) =>
    exploreFirstPages.write(`${locale}|${selectionKey(selection)}`, page);

  const first: ExploreSelection = { facets: pinned(start.facets), sort: start.sort };
  const firstPaint = storedPage(first);
  const store = createStore<ExploreState>({
    ...NO_PAGES,
    ...(firstPaint && { phase: 'ready', held: firstPaint, reading: 'check' }),
    ...first,
    draft: null,
    turn: 0,
    isNamed: !isEmptyFacetState(first.facets),
  });
  const patch = (change: Partial<ExploreState>) => patchStore(store, change);

  const pages = createPages<ExplorePage, ExplorePage>(store, {
    read(held, signal) {
      const { facets, sort } = store.get();
      const offset = held ? nextExploreOffset(held) : 0;
      return exploreCatalog({ facets, sort, offset, limit: CATALOG_EXPLORE_LIMIT_DEFAULT }, locale, {
        signal,
      });
    },
    join(held, answer) {
      if (!held) {
        const known = store.get().held?.results ?? [];
        return { ...answer, results: appendNewCards([], withKnownCards(known, answer.results)) };
      }
      const { droppedValuesNotice } = held;
      return { ...answer, droppedValuesNotice, results: appendNewCards(held.results, answer.results) };
    },
    hasMore: ({ hasMore }) => hasMore,
    readsOn: (before, { results }, run) =>
      results.length === before?.results.length && run < EXPLORE_EMPTY_WINDOW_RUN,
    onPage(page, reading) {
      if (reading !== 'more') takeBackDropped(page);
      events.onAnswer();
    },
    fail(error, reading) {
      logger.warn('CatalogExplore', 'explore read failed', { error });
      const seconds = rateLimitWait(error);
      if (seconds !== null) events.onRateLimited(seconds);
      const message = errorMessage(error, locale);
      if (reading === 'more') return { moreError: message };
      if (reading === 'first' || shownResults(store.get()).length === 0)
        return { phase: 'error', error: message };
      events.onRefreshFailed(message);
      return {};
    },
  });

  /** Keeps a first page for later visits, under the selection without the values that the catalogue doesn't know. */
  function takeBackDropped(page: ExplorePage): void {
    const { facets, sort, draft } = store.get();
    const dropped = (page.droppedValues ?? []).filter(
      ({ facet, value }) => facet !== 'genre' || value !== pinnedGenre,
    );
    const kept = withoutDroppedValues(facets, dropped);
    storePage({ facets, sort }, page);
    if (facetText(kept) === facetText(facets)) return;
    storePage({ facets: kept, sort }, { ...page, droppedValues: [], droppedValuesNotice: null });
    patch({ facets: kept, draft: draft && withoutDroppedValues(draft, dropped) });
  }

  /** Turns to another selection. A warm turn leaves the old results in sight until the new ones are there. */
  function turnTo(selection: ExploreSelection, { warm = false } = {}): void {
    const now = store.get();
    patch({ ...selection, turn: now.turn + 1 });
    pages.ask({ kept: storedPage(selection), staysWarm: warm && shownResults(now).length > 0 });
  }

  function applyFacets(next: CatalogFacetState, { warm = false } = {}): void {
    const { facets: applied, sort } = store.get();
    const facets = pinned(next);
    if (facetText(facets) === facetText(applied)) return;
    turnTo({ facets, sort }, { warm });
    events.onSelect({ facets, sort });
  }

  let lastRoute = selectionKey(start);

  return {
    store,
    open: pages.start,
    close: pages.stop,
    changeLocale(next: LocaleCode): void {
      if (next === locale) return;
      locale = next;
      patch({ held: null });
      pages.ask();
    },
    /**
     * Follows the address when it changes, and only then: a value that the catalogue dropped stays in it, and would
     * come back for ever.
     */
    followRoute(route: ExploreSelection): void {
      const key = selectionKey(route);
      if (key === lastRoute) return;
      lastRoute = key;
      if (pinnedGenre !== undefined || key === selectionKey(store.get())) return;
      turnTo(route);
      patch({ isNamed: !isEmptyFacetState(route.facets) });
    },
    leaveTab: () => patch({ isNamed: pinnedGenre !== undefined }),
    applyFacets: (next: CatalogFacetState) => applyFacets(next),
    clearFacets: () => applyFacets({}),
    chooseSort(sort: CatalogExploreSort): void {
      const { facets } = store.get();
      if (sort === sortInForce(store.get())) return;
      turnTo({ facets, sort });
      events.onSelect({ facets, sort });
    },
    loadMore: pages.loadMore,
    retryMore: pages.retryMore,
    pull: pages.pull,
    retry: pages.retry,
    backToFirstPage(): void {
      const { facets, sort } = store.get();
      turnTo({ facets, sort });
    },
    openDrawer: () => patch({ draft: store.get().facets }),
    changeDraft: (draft: CatalogFacetState) => patch({ draft: pinned(draft) }),
    clearDraft: () => patch({ draft: pinned({}) }),
    /** Every way of closing the drawer applies what was chosen in it. */
    closeDrawer(): void {
      const { draft } = store.get();
      patch({ draft: null });
      if (draft) applyFacets(draft, { warm: true });
    },
    discardDraft: () => patch({ draft: null }),
  };
}

export function sortInForce({ sort, held }: Pick<ExploreState, 'sort' | 'held'>): string {
  return sort ?? held?.sort ?? 'newest';
}

/** The cards in sight: a page that waits for its first answer shows none. */
export function shownResults({ phase, held }: Pick<ExploreState, 'phase' | 'held'>) {
  return phase === 'ready' && held ? held.results : [];
}
