import { CATALOG_EXPLORE_LIMIT_DEFAULT, exploreCatalog } from '../catalogue/discovery';
import type { ExplorePage } from '../catalogue/discoveryTypes';
import {
  CATALOG_EXPLORE_FACETS,
  encodeCatalogFacets,
  isEmptyFacetState,
  withoutDroppedValues,
  type CatalogExploreSort,
  type CatalogFacetState,
} from '../catalogue/facets';
import { ApiError, errorMessage } from '../core/errors';
import { logger } from '../core/logger';
import { createStore } from '../core/store';
import type { LocaleCode } from '../i18n/locales';
import { appendNewCards, EXPLORE_EMPTY_WINDOW_RUN, nextExploreOffset } from './facetLabels';
import { createPageCache } from './pageCache';

/** What the explore screen shows and how it changes: by filters, by sorts, by the route, and window after window. */

const DEFAULT_RETRY_AFTER_S = 60;

export type ExploreSelection = { facets: CatalogFacetState; sort: CatalogExploreSort | null };

export type ExploreState = ExploreSelection & {
  phase: 'loading' | 'ready' | 'error';
  /** The last answer, with the results of all windows so far. Its filter values serve until the next one. */
  page: ExplorePage | null;
  /** The page is still that of the selection before. */
  replacing: boolean;
  refreshing: boolean;
  loadingMore: boolean;
  error: string | null;
  /** Why the next window is missing; nothing more is read until the person asks for it. */
  moreError: string | null;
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

const UNREAD = {
  replacing: false,
  refreshing: false,
  loadingMore: false,
  error: null,
  moreError: null,
} as const satisfies Partial<ExploreState>;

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
    ...UNREAD,
    ...first,
    phase: firstPaint ? 'ready' : 'loading',
    page: firstPaint,
    draft: null,
    turn: 0,
    isNamed: !isEmptyFacetState(first.facets),
  });
  const patch = (change: Partial<ExploreState>) => store.set({ ...store.get(), ...change });

  /** The one read that is under way. */
  let reading: AbortController | null = null;
  let readingFirst = false;
  /** The reader came to the list's end while its first window was being renewed. */
  let moreOwed = false;

  function beginRead(isFirst: boolean): AbortSignal {
    reading?.abort();
    reading = new AbortController();
    readingFirst = isFirst;
    moreOwed = false;
    return reading.signal;
  }

  function readWindow(offset: number, signal: AbortSignal): Promise<ExplorePage> {
    const { facets, sort } = store.get();
    const limit = CATALOG_EXPLORE_LIMIT_DEFAULT;
    return exploreCatalog({ facets, sort, offset, limit }, locale, { signal });
  }

  function noteFailure(error: unknown): string {
    logger.warn('CatalogExplore', 'explore read failed', { error });
    if (error instanceof ApiError && error.isRateLimited)
      events.onRateLimited(error.retryAfter ?? DEFAULT_RETRY_AFTER_S);
    return errorMessage(error, locale);
  }

  async function readFirst(): Promise<void> {
    const signal = beginRead(true);
    const { phase, page, replacing } = store.get();
    const keepsPage = phase === 'ready' && !replacing && Boolean(page?.results.length);
    try {
      const answer = await readWindow(0, signal);
      if (signal.aborted) return;
      takeFirst(answer);
    } catch (error) {
      if (signal.aborted) return;
      const message = noteFailure(error);
      patch({ refreshing: false, replacing: false });
      if (keepsPage) events.onRefreshFailed(message);
      else patch({ phase: 'error', error: message });
    }
    if (signal.aborted) return;
    readingFirst = false;
    if (moreOwed) loadMore();
  }

  function takeFirst(answer: ExplorePage): void {
    const { facets, sort, draft } = store.get();
    const dropped = (answer.droppedValues ?? []).filter(
      ({ facet, value }) => facet !== 'genre' || value !== pinnedGenre,
    );
    const kept = withoutDroppedValues(facets, dropped);
    storePage({ facets, sort }, answer);
    if (facetText(kept) !== facetText(facets))
      storePage({ facets: kept, sort }, { ...answer, droppedValues: [], droppedValuesNotice: null });
    patch({
      facets: kept,
      draft: draft && withoutDroppedValues(draft, dropped),
      page: { ...answer, results: appendNewCards([], answer.results) },
      phase: 'ready',
      replacing: false,
      refreshing: false,
      moreError: null,
    });
    events.onAnswer();
  }

  async function readMore(page: ExplorePage): Promise<void> {
    const signal = beginRead(false);
    patch({ loadingMore: true, moreError: null });
    let grown = page;
    try {
      for (let emptyRun = 0; emptyRun < EXPLORE_EMPTY_WINDOW_RUN && grown.hasMore; emptyRun += 1) {
        const answer = await readWindow(nextExploreOffset(grown), signal);
        if (signal.aborted) return;
        const results = appendNewCards(page.results, answer.results);
        grown = { ...answer, results, droppedValuesNotice: page.droppedValuesNotice };
        if (results.length > page.results.length) break;
      }
      patch({ page: grown, loadingMore: false });
      events.onAnswer();
    } catch (error) {
      if (signal.aborted) return;
      patch({ page: grown, loadingMore: false, moreError: noteFailure(error) });
    }
  }

  function loadMore(): void {
    const { phase, page, replacing, refreshing, loadingMore, moreError } = store.get();
    if (phase !== 'ready' || !page?.hasMore || replacing || refreshing || loadingMore) return;
    if (moreError !== null) return;
    if (readingFirst) moreOwed = true;
    else void readMore(page);
  }

  /** Turns to another selection. A warm turn leaves the old results in sight until the new ones are there. */
  function turnTo(selection: ExploreSelection, { warm = false } = {}): void {
    const { phase, page, turn } = store.get();
    const stored = storedPage(selection);
    const replacing = warm && !stored && phase === 'ready' && Boolean(page?.results.length);
    patch({
      ...UNREAD,
      ...selection,
      page: stored ?? page,
      phase: stored || replacing ? 'ready' : 'loading',
      replacing,
      turn: turn + 1,
    });
    void readFirst();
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
    open: () => void readFirst(),
    close: () => reading?.abort(),
    changeLocale(next: LocaleCode): void {
      if (next === locale) return;
      locale = next;
      patch({ ...UNREAD, page: null, phase: 'loading' });
      void readFirst();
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
    loadMore,
    retryMore(): void {
      const { page } = store.get();
      if (page) void readMore(page);
    },
    pull(): void {
      patch({ refreshing: true, loadingMore: false, moreError: null });
      void readFirst();
    },
    retry(): void {
      patch({ phase: 'loading', error: null });
      void readFirst();
    },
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

export function sortInForce({ sort, page }: Pick<ExploreState, 'sort' | 'page'>): string {
  return sort ?? page?.sort ?? 'newest';
}

/** The cards in sight: a page that waits for its first answer shows none. */
export function shownResults({ phase, page }: Pick<ExploreState, 'phase' | 'page'>) {
  return phase === 'ready' && page ? page.results : [];
}
