import {
  CATALOG_SEARCH_PERSON_PAGE_SIZE,
  CATALOG_SEARCH_TITLE_PAGE_SIZE,
  isSendableSearchQuery,
  searchCatalog,
} from '../../catalogue/discovery';
import type { CatalogHitGroup, CatalogSearchPage } from '../../catalogue/discoveryTypes';
import { ApiError, errorMessage } from '../../core/errors';
import { logger } from '../../core/logger';
import { createStore } from '../../core/store';
import type { LocaleCode } from '../../i18n/locales';
import { searchRows, typesOf, type SearchChip, type ShownSearch } from './searchRows';

/** What the search screen shows while somebody types, waits, scrolls and tries again. */

export const SEARCH_DEBOUNCE_MS = 250;
export const DEGRADED_RETRY_MS = 1500;

const DEFAULT_RETRY_AFTER_S = 60;

export type SearchState = {
  /** What the results are for; the field may be ahead of it. */
  query: string;
  /** The query came from typing: a quick search that settles for what it finds by letters. */
  keystroke: boolean;
  /** The words are meant as they are written. */
  exact: boolean;
  chip: SearchChip;
  phase: 'loading' | 'ready' | 'error';
  shown: ShownSearch | null;
  /** A new search is loading over the results of the one before. */
  warm: boolean;
  refreshing: boolean;
  loadingMore: boolean;
  error: string | null;
  /** Why the page isn't longer, or newer. */
  moreError: string | null;
  /** Counts the answers that are read from their top. */
  turn: number;
};

export type SearchFeed = ReturnType<typeof createSearchFeed>;

type SearchEvents = { onRateLimited: (seconds: number) => void; onRateLimitOver: () => void };

export function createSearchFeed(start: { locale: LocaleCode; query: string }, events: SearchEvents) {
  let { locale } = start;
  /** What stands in the field. */
  const text = createStore(start.query);
  const store = createStore<SearchState>({
    query: start.query.trim(),
    keystroke: false,
    exact: false,
    chip: 'all',
    phase: isSendableSearchQuery(start.query) ? 'loading' : 'ready',
    shown: null,
    ...SETTLED,
    turn: 0,
  });
  const patch = (change: Partial<SearchState>) => store.set({ ...store.get(), ...change });

  let reading: AbortController | null = null;
  let typing: ReturnType<typeof setTimeout> | undefined;
  /** The read that the person may ask for again. */
  let lastRead = readFirst;

  function beginRead(read: () => Promise<void>): AbortSignal {
    lastRead = read;
    reading?.abort();
    reading = new AbortController();
    return reading.signal;
  }

  function ask(offsets: { titles: number; people: number }, signal: AbortSignal): Promise<CatalogSearchPage> {
    const { query, keystroke, exact, chip, shown } = store.get();
    const isLater = offsets.titles > 0 || offsets.people > 0;
    return searchCatalog(
      {
        q: query,
        facets: { type: [...typesOf(chip)] },
        titleOffset: offsets.titles,
        titleLimit: CATALOG_SEARCH_TITLE_PAGE_SIZE,
        personOffset: offsets.people,
        personLimit: CATALOG_SEARCH_PERSON_PAGE_SIZE,
        autocorrect: !exact,
        keystroke,
        semantic: keystroke ? false : isLater ? shown?.page.semantic : undefined,
      },
      locale,
      { signal },
    );
  }

  /** A search in reduced mode has little to show: it gets a second chance before it is shown. */
  async function askFirst(signal: AbortSignal): Promise<CatalogSearchPage> {
    const answer = await ask({ titles: 0, people: 0 }, signal);
    if (!answer.degraded) return answer;
    await new Promise((resolve) => setTimeout(resolve, DEGRADED_RETRY_MS));
    return signal.aborted ? answer : ask({ titles: 0, people: 0 }, signal);
  }

  async function readFirst(): Promise<void> {
    const signal = beginRead(readFirst);
    try {
      let answer = await askFirst(signal);
      if (signal.aborted) return;
      if (store.get().keystroke && !answer.degraded && foundNothing(answer)) {
        // Letters alone found nothing: the full search also looks for what was meant.
        patch({ keystroke: false });
        answer = await askFirst(signal);
        if (signal.aborted) return;
      }
      noteDegraded(answer);
      const { query, keystroke, exact, turn, refreshing } = store.get();
      patch({
        ...SETTLED,
        phase: 'ready',
        shown: { page: answer, query, keystroke, exact, leadTitles: answer.titles.results.length },
        turn: refreshing ? turn : turn + 1,
      });
      events.onRateLimitOver();
    } catch (error) {
      if (signal.aborted) return;
      const message = noteFailure(error);
      const { shown, warm } = store.get();
      if (shown && !warm) patch({ ...SETTLED, moreError: message });
      // What lies dimmed below belongs to another query: it goes, or the next search would take it for its own.
      else patch({ ...SETTLED, shown: null, phase: 'error', error: message });
    }
  }

  async function readMore(): Promise<void> {
    const { shown, chip } = store.get();
    const offsets = shown && nextOffsets(shown.page, chip);
    if (!shown || !offsets) return;
    const signal = beginRead(readMore);
    patch({ loadingMore: true, moreError: null });
    try {
      const answer = await ask(offsets, signal);
      if (signal.aborted) return;
      noteDegraded(answer);
      const page = answer.degraded ? answer : grown(shown.page, answer);
      patch({ ...SETTLED, shown: { ...shown, page } });
      events.onRateLimitOver();
    } catch (error) {
      if (!signal.aborted) patch({ ...SETTLED, moreError: noteFailure(error) });
    }
  }

  function noteFailure(error: unknown): string {
    logger.warn('CatalogSearch', 'search failed', { error });
    if (error instanceof ApiError && error.isRateLimited)
      events.onRateLimited(error.retryAfter ?? DEFAULT_RETRY_AFTER_S);
    else events.onRateLimitOver();
    return errorMessage(error, locale);
  }

  function commit(query: string, { keystroke = false, exact = false } = {}): void {
    clearTimeout(typing);
    const sendable = isSendableSearchQuery(query);
    const { shown, chip } = store.get();
    // Only results stay in sight: that nothing was found would be wrong of the new words.
    const warm = sendable && shown !== null && searchRows(shown, chip).length > 0;
    patch({
      ...SETTLED,
      query,
      keystroke,
      exact,
      warm,
      shown: warm ? shown : null,
      phase: sendable && !warm ? 'loading' : 'ready',
    });
    if (sendable) void readFirst();
    else reading?.abort();
  }

  const commitText = (query: string, options?: { exact: boolean }) => {
    text.set(query);
    commit(query.trim(), options);
  };

  return {
    store,
    text,
    open(): void {
      if (isSendableSearchQuery(store.get().query)) void readFirst();
    },
    close(): void {
      reading?.abort();
      clearTimeout(typing);
    },
    changeLocale(next: LocaleCode): void {
      if (next === locale) return;
      locale = next;
      const { query, keystroke, exact } = store.get();
      commit(query, { keystroke, exact });
    },
    type(next: string): void {
      text.set(next);
      clearTimeout(typing);
      const typed = next.trim();
      const { query } = store.get();
      const target = isSendableSearchQuery(typed) ? typed : '';
      if (typed === query || target === query) return;
      typing = setTimeout(() => commit(target, { keystroke: true }), SEARCH_DEBOUNCE_MS);
    },
    /** Searches for a whole phrase, and shows it in the field. */
    search: (phrase: string) => commitText(phrase),
    searchExactly: (phrase: string) => commitText(phrase, { exact: true }),
    choose(chip: SearchChip): void {
      const { chip: current, query, keystroke, exact, turn } = store.get();
      if (chip === current) return;
      patch({ chip });
      if (typesOf(chip) === typesOf(current)) patch({ turn: turn + 1 });
      else commit(query, { keystroke, exact });
    },
    loadMore(): void {
      const { phase, shown, warm, refreshing, loadingMore, moreError } = store.get();
      if (phase !== 'ready' || !shown || shown.page.degraded || warm || refreshing || loadingMore) return;
      if (moreError === null) void readMore();
    },
    pull(): void {
      patch({ refreshing: true, loadingMore: false, moreError: null });
      void readFirst();
    },
    retry(): void {
      patch({ phase: 'loading', error: null });
      void readFirst();
    },
    retryMore(): void {
      patch({ moreError: null, loadingMore: true });
      void lastRead();
    },
  };
}

const SETTLED = {
  warm: false,
  refreshing: false,
  loadingMore: false,
  error: null,
  moreError: null,
} as const satisfies Partial<SearchState>;

let degradedReported = false;

function noteDegraded({ degraded }: CatalogSearchPage): void {
  if (!degraded || degradedReported) return;
  degradedReported = true;
  logger.error('CatalogSearch', 'search degraded (after one retry)', {}, { userImpact: 'shown' });
}

function foundNothing({ titles, people }: CatalogSearchPage): boolean {
  return titles.total === 0 && people.total === 0;
}

/** Where the next page starts, in the group that the chip pages through; null at its end. */
export function nextOffsets(
  { titles, people }: CatalogSearchPage,
  chip: SearchChip,
): { titles: number; people: number } | null {
  const offsets = { titles: titles.offset, people: people.offset };
  const [group, size] =
    chip === 'people'
      ? (['people', CATALOG_SEARCH_PERSON_PAGE_SIZE] as const)
      : (['titles', CATALOG_SEARCH_TITLE_PAGE_SIZE] as const);
  const { results, total, offset } = chip === 'people' ? people : titles;
  if (results.length >= total || offset + size >= total) return null;
  return { ...offsets, [group]: offset + size };
}

/** Every answer carries both groups, but only one of them has moved on. */
export function grown(page: CatalogSearchPage, answer: CatalogSearchPage): CatalogSearchPage {
  return {
    ...page,
    titles: grownGroup(page.titles, answer.titles),
    people: grownGroup(page.people, answer.people),
  };
}

function grownGroup<T extends { publicId: string }>(
  held: CatalogHitGroup<T>,
  next: CatalogHitGroup<T>,
): CatalogHitGroup<T> {
  if (next.offset <= held.offset) return held;
  const known = new Set(held.results.map(({ publicId }) => publicId));
  return {
    ...next,
    results: [...held.results, ...next.results.filter(({ publicId }) => !known.has(publicId))],
  };
}
