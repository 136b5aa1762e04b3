import { ApiError, errorMessage, rateLimitWait } from '../../core/errors';
import { logger } from '../../core/logger';
import { createStore, patchStore } from '../../core/state/store';
import { exploreCatalog, listCatalogGenres } from '../../titles/discovery/discovery';
import { EXPLORE_EMPTY_WINDOW_RUN } from '../../titles/discovery/facetLabels';
import type { CatalogCard, CatalogGenre } from '../../titles/types';
import {
  isCatalogPrelaunch,
  retainFirstChunkValue,
  shouldRestartOnPlanChange,
  tailRequestPath,
} from '../homeRules';
import {
  EMPTY_TAIL,
  HOME_TAIL_PAGE_SIZE,
  keptTail,
  tailExploreParams,
  withTailPage,
  type HomeTail,
} from './exploreTail';
import { takeHomeAhead } from './homeAhead';
import { fetchHomeComposition, fetchHomeCompositionConditional } from './homeApi';
import type { HomeComposition, HomeRow } from './homeRecords';
import {
  HOME_VIEWPORT,
  homePlanKeyFor,
  homePlanStore,
  isHomePlanFresh,
  revalidateFirstChunk,
  type HomePlace,
  type HomePlan,
} from './planStore';

/** What home shows and how it grows: from the last visit's plan, through the backend's answers, to the tail. */

export const HOME_AUTOFILL_MIN_ROWS = 3;
export const HOME_AUTOFILL_MAX_READS = 3;

export type HomeFeedState = {
  phase: 'loading' | 'ready' | 'error';
  /** The plan that the rows belong to: after a change of language, still the old one's. */
  shownKey: string | null;
  rows: HomeRow[];
  genres: CatalogGenre[];
  rowSetVersion: string | null;
  /** The chunk still to read; null when all rows are in. */
  cursor: string | null;
  firstChunkRowCount: number | null;
  spotlightSeed: string | null;
  etag: string | null;
  /** 0: never. */
  fetchedAt: number;
  tailPath: string | null;
  tail: HomeTail;
  error: { message: string; prelaunch: boolean } | null;
  /** Why the next page is missing; nothing more is read until the person asks for it. */
  pageError: string | null;
  pulling: boolean;
  /** Loads that the person asked for, and those that came with a return to the screen. */
  reloads: number;
  refreshes: number;
};

export type HomeFeed = ReturnType<typeof createHomeFeed>;

const NOTHING: HomeFeedState = {
  phase: 'loading',
  shownKey: null,
  rows: [],
  genres: [],
  rowSetVersion: null,
  cursor: null,
  firstChunkRowCount: null,
  spotlightSeed: null,
  etag: null,
  fetchedAt: 0,
  tailPath: null,
  tail: EMPTY_TAIL,
  error: null,
  pageError: null,
  pulling: false,
  reloads: 0,
  refreshes: 0,
};

/** What the next visit gets to see, besides the tail's first page. */
const KEPT = [
  'rows',
  'genres',
  'rowSetVersion',
  'cursor',
  'spotlightSeed',
  'fetchedAt',
  'tailPath',
] as const satisfies readonly (keyof HomeFeedState)[];

const firstTailCard = ({ tail }: HomeFeedState) => tail.cards[0];

function fromPlan(key: string, plan: HomePlan) {
  return {
    phase: 'ready',
    shownKey: key,
    rows: plan.rows,
    genres: plan.genres,
    rowSetVersion: plan.rowSetVersion,
    cursor: plan.nextCursor,
    firstChunkRowCount: plan.firstChunkRowCount,
    spotlightSeed: plan.spotlightSeed,
    etag: plan.etag,
    fetchedAt: plan.fetchedAt,
    tailPath: plan.tail,
    tail: keptTail(plan.tailCards),
    error: null,
    pageError: null,
  } as const;
}

const planKey = ({ app, locale }: HomePlace) => homePlanKeyFor({ app, locale, viewport: HOME_VIEWPORT });

export function createHomeFeed(start: HomePlace, onRateLimited: (seconds: number) => void) {
  let place = start;
  let key = planKey(start);
  const firstPaint = homePlanStore.readForFirstPaint(key);
  const store = createStore<HomeFeedState>(
    firstPaint ? { ...NOTHING, ...fromPlan(key, firstPaint) } : NOTHING,
  );

  const patch = (change: Partial<HomeFeedState>) => patchStore(store, change);

  /** The one composition read and the one page read that are under way. */
  let load: AbortController | null = null;
  let page: AbortController | null = null;
  let lastCursor: string | null = null;
  let pageOwed = false;
  let fills = 0;
  let mayFill = !firstPaint || isHomePlanFresh(firstPaint);
  let kept = store.get();

  function noteRateLimit(error: unknown): void {
    const seconds = rateLimitWait(error);
    if (seconds !== null) onRateLimited(seconds);
  }

  /** What the page read brings would belong to a plan that is being replaced. */
  function dropPage(): void {
    if (page) pageOwed = true;
    page?.abort();
    page = null;
    lastCursor = null;
  }

  async function readGenres({ signal }: AbortController, { locale }: HomePlace): Promise<void> {
    try {
      const { genres } = await listCatalogGenres(locale, { signal });
      if (!signal.aborted) patch({ genres });
    } catch (error) {
      if (!signal.aborted) logger.warn('Home', 'genre chips unavailable', { error });
    }
  }

  async function read(pulled: boolean): Promise<void> {
    load?.abort();
    const ahead = takeHomeAhead(key);
    const stored = homePlanStore.readForFirstPaint(key);
    const { shownKey, reloads, etag } = store.get();
    const isShown = shownKey === key;
    if (reloads === 0 && stored && isShown && isHomePlanFresh(stored)) {
      // Back in a language that was left for a moment: its genres and its peace come back too.
      patch({ phase: 'ready', error: null, genres: stored.genres });
      return;
    }

    const token = new AbortController();
    load = token;
    dropPage();
    // The old language's genres would be stored with the new plan.
    if (!isShown) patch({ genres: NOTHING.genres });
    void readGenres(token, place);
    try {
      const answer = await (ahead ??
        fetchHomeCompositionConditional({ app: place.app, viewport: HOME_VIEWPORT }, place.locale, {
          signal: token.signal,
          etag: stored && isShown ? etag : null,
        }));
      if (token.signal.aborted) return;
      if (answer.status === 304) confirm(pulled);
      else replace(answer.data, answer.etag, stored, pulled);
    } catch (error) {
      if (token.signal.aborted) return;
      fail(error);
    }
    mayFill = true;
    patch({ pulling: false });
    // The list asks again only when its data changed: a page that was dropped for this read has to be made up for.
    if (pageOwed) void readNextPage();
  }

  function confirm(pulled: boolean): void {
    if (pulled) dropPage();
    const { tail } = store.get();
    patch({
      phase: 'ready',
      shownKey: key,
      fetchedAt: Date.now(),
      tail: pulled ? EMPTY_TAIL : { ...tail, ended: false },
      error: null,
      pageError: null,
    });
  }

  function replace(
    fresh: HomeComposition,
    etag: string | null,
    stored: HomePlan | null,
    pulled: boolean,
  ): void {
    dropPage();
    const shown = store.get();
    const isShown = shown.shownKey === key;
    const sameTail = isShown && shown.tailPath === fresh.tail;
    // Pages may have come since the load began: what is on screen knows of them.
    const before = isShown ? { ...shown, nextCursor: shown.cursor } : stored;
    const first = before ? revalidateFirstChunk(before, fresh) : fresh;
    patch({
      phase: 'ready',
      shownKey: key,
      rows: first.rows,
      rowSetVersion: fresh.rowSetVersion,
      cursor: first.nextCursor,
      firstChunkRowCount: fresh.rows.length,
      etag,
      fetchedAt: Date.now(),
      tailPath: retainFirstChunkValue(shown.tailPath, fresh.tail),
      spotlightSeed: retainFirstChunkValue(shown.spotlightSeed, fresh.spotlightSeed),
      tail: sameTail && !pulled ? { ...shown.tail, ended: false } : EMPTY_TAIL,
      error: null,
      pageError: null,
    });
  }

  function fail(error: unknown): void {
    logger.warn('Home', 'composition read failed', { error });
    noteRateLimit(error);
    const prelaunch = error instanceof ApiError && isCatalogPrelaunch(error.errorCode);
    const { shownKey, rows } = store.get();
    if (prelaunch) {
      dropPage();
      patch({ rows: [], cursor: null, tail: EMPTY_TAIL, tailPath: null, shownKey: null });
    } else if (shownKey === key && rows.length > 0) {
      patch({ phase: 'ready', error: null });
      return;
    } else {
      const stale = homePlanStore.readStale(key);
      if (stale) {
        dropPage();
        patch(fromPlan(key, stale));
        return;
      }
    }
    patch({ phase: 'error', error: { message: errorMessage(error, place.locale), prelaunch } });
  }

  async function readNextPage(): Promise<void> {
    const { shownKey, cursor, pageError } = store.get();
    if (page || pageError !== null || shownKey !== key) return;
    pageOwed = false;
    const token = new AbortController();
    page = token;
    try {
      if (cursor === null) await readTail(token);
      else if (cursor !== lastCursor) await readChunk(cursor, token);
    } catch (error) {
      if (token.signal.aborted) return;
      logger.warn('HomeScreen', 'home read failed', { error });
      noteRateLimit(error);
      patch({ pageError: errorMessage(error, place.locale) });
    } finally {
      if (page === token) page = null;
    }
  }

  async function readChunk(cursor: string, { signal }: AbortController): Promise<void> {
    const { rowSetVersion } = store.get();
    const query = { app: place.app, viewport: HOME_VIEWPORT, rowSetVersion, cursor };
    const chunk = await fetchHomeComposition(query, place.locale, { signal });
    if (signal.aborted) return;
    lastCursor = cursor;
    const { rows, tailPath, firstChunkRowCount } = store.get();
    const restarts = shouldRestartOnPlanChange(rowSetVersion, chunk.rowSetVersion);
    const known = new Set(rows.map(({ rowKey }) => rowKey));
    patch({
      rows: restarts ? chunk.rows : [...rows, ...chunk.rows.filter(({ rowKey }) => !known.has(rowKey))],
      firstChunkRowCount: restarts ? null : firstChunkRowCount,
      rowSetVersion: chunk.rowSetVersion,
      cursor: chunk.nextCursor,
      tailPath: retainFirstChunkValue(tailPath, chunk.tail),
    });
  }

  /** Reads on through empty pages, but only so many in one go. */
  async function readTail({ signal }: AbortController): Promise<void> {
    const path = tailRequestPath(store.get().tailPath);
    for (let pages = 0; path && !store.get().tail.ended && pages < EXPLORE_EMPTY_WINDOW_RUN; pages += 1) {
      const { tail } = store.get();
      const params = { ...tailExploreParams(path), offset: tail.offset, limit: HOME_TAIL_PAGE_SIZE };
      const answer = await exploreCatalog(params, place.locale, { signal });
      if (signal.aborted) return;
      patch({ tail: withTailPage(tail, answer) });
      if (answer.results?.length > 0) return;
    }
  }

  /** Of a tail that nobody has come to since a pull, the last first page is still the best there is. */
  function firstTailPage({ tail, tailPath }: HomeFeedState): CatalogCard[] | undefined {
    const last = tail.offset === 0 ? homePlanStore.readStale(key) : null;
    return last?.tail === tailPath ? last.tailCards : tail.cards.slice(0, tail.firstPageCount);
  }

  return {
    store,
    /** Runs when the screen opens and when its app or language changes. */
    open(next: HomePlace): void {
      place = next;
      key = planKey(next);
      void read(false);
    },
    check(): void {
      patch({ refreshes: store.get().refreshes + 1 });
      void read(false);
    },
    pull(): void {
      patch({ pulling: true, reloads: store.get().reloads + 1 });
      void read(true);
    },
    retry(): void {
      patch({ phase: 'loading', error: null, reloads: store.get().reloads + 1 });
      void read(false);
    },
    readNextPage: () => void readNextPage(),
    retryPage(): void {
      patch({ pageError: null });
      void readNextPage();
    },
    /** A first chunk that fills no screen pulls in a few more at once; the others come as the list ends. */
    fill(rowsWithContent: number): void {
      const { phase, cursor } = store.get();
      if (phase !== 'ready' || !mayFill) return;
      if (rowsWithContent >= HOME_AUTOFILL_MIN_ROWS) fills = 0;
      else if (cursor !== null && fills < HOME_AUTOFILL_MAX_READS && !page) {
        fills += 1;
        void readNextPage();
      }
    },
    /** Keeps the page as it stands for the next visit. */
    keep(): void {
      const now = store.get();
      if (now.phase !== 'ready' || now.fetchedAt === 0 || now.shownKey !== key) return;
      // Each further page of the tail would write the whole plan again, in the middle of scrolling.
      const sameTail = firstTailCard(now) === firstTailCard(kept);
      if (sameTail && KEPT.every((field) => now[field] === kept[field])) return;
      kept = now;
      homePlanStore.write(key, {
        rows: now.rows,
        genres: now.genres,
        tail: now.tailPath,
        spotlightSeed: now.spotlightSeed,
        rowSetVersion: now.rowSetVersion,
        nextCursor: now.cursor,
        firstChunkRowCount: now.firstChunkRowCount,
        fetchedAt: now.fetchedAt,
        etag: now.etag,
        tailCards: firstTailPage(now),
      });
    },
    close(): void {
      load?.abort();
      dropPage();
    },
  };
}
