import { errorMessage, rateLimitWait } from '../../core/errors';
import { logger } from '../../core/logger';
import { createPages, NO_PAGES, type Pages } from '../../core/state/pages';
import { createStore, patchStore } from '../../core/state/store';
import type { LocaleCode } from '../../i18n/locales';
import {
  CATALOG_SEARCH_PERSON_PAGE_SIZE,
  CATALOG_SEARCH_TITLE_PAGE_SIZE,
  isSendableSearchQuery,
  searchCatalog,
} from '../../titles/discovery/discovery';
import type { CatalogHitGroup, CatalogSearchPage } from '../../titles/discovery/discoveryTypes';
import { searchRows, typesOf, type SearchChip, type ShownSearch } from './searchRows';

/** What the search screen shows while somebody types, waits, scrolls and tries again. */

export const SEARCH_DEBOUNCE_MS = 250;
export const DEGRADED_RETRY_MS = 1500;

export type SearchState = Pages<ShownSearch> & {
  /** What the results are for; the field may be ahead of it. */
  query: string;
  /** The query came from typing: a quick search that settles for what it finds by letters. */
  keystroke: boolean;
  /** The words are meant as they are written. */
  exact: boolean;
  chip: SearchChip;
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
    ...NO_PAGES,
    ...(!isSendableSearchQuery(start.query) && NOTHING_ASKED),
    query: start.query.trim(),
    keystroke: false,
    exact: false,
    chip: 'all',
    turn: 0,
  });
  const patch = (change: Partial<SearchState>) => patchStore(store, change);

  let typing: ReturnType<typeof setTimeout> | undefined;

  const pages = createPages<ShownSearch, CatalogSearchPage>(store, {
    read(held, signal) {
      const offsets = held && nextOffsets(held.page, store.get().chip);
      return offsets ? search(signal, offsets, held.page.semantic) : searchFromStart(signal);
    },
    join(held, answer) {
      if (held) return { ...held, page: answer.degraded ? answer : grown(held.page, answer) };
      const { query, keystroke, exact } = store.get();
      return { page: answer, query, keystroke, exact, leadTitles: answer.titles.results.length };
    },
    hasMore: ({ page }) => !page.degraded && nextOffsets(page, store.get().chip) !== null,
    onPage({ page }, reading) {
      noteDegraded(page);
      if (reading === 'first') patch({ turn: store.get().turn + 1 });
      events.onRateLimitOver();
    },
    fail(error, reading) {
      logger.warn('CatalogSearch', 'search failed', { error });
      const seconds = rateLimitWait(error);
      if (seconds !== null) events.onRateLimited(seconds);
      else events.onRateLimitOver();
      const message = errorMessage(error, locale);
      if (reading !== 'first' && shownSearch(store.get())) return { moreError: message };
      // What lies dimmed below belongs to another query.
      return { phase: 'error', error: message };
    },
  });

  function search(
    signal: AbortSignal,
    { titles, people } = { titles: 0, people: 0 },
    semantic?: CatalogSearchPage['semantic'],
  ): Promise<CatalogSearchPage> {
    const { query, keystroke, exact, chip } = store.get();
    return searchCatalog(
      {
        q: query,
        facets: { type: [...typesOf(chip)] },
        titleOffset: titles,
        titleLimit: CATALOG_SEARCH_TITLE_PAGE_SIZE,
        personOffset: people,
        personLimit: CATALOG_SEARCH_PERSON_PAGE_SIZE,
        autocorrect: !exact,
        keystroke,
        semantic: keystroke ? false : semantic,
      },
      locale,
      { signal },
    );
  }

  /** A search in reduced mode has little to show: it gets a second chance before it is shown. */
  async function searchTwice(signal: AbortSignal): Promise<CatalogSearchPage> {
    const answer = await search(signal);
    if (!answer.degraded) return answer;
    await new Promise((resolve) => setTimeout(resolve, DEGRADED_RETRY_MS));
    return signal.aborted ? answer : search(signal);
  }

  async function searchFromStart(signal: AbortSignal): Promise<CatalogSearchPage> {
    const answer = await searchTwice(signal);
    if (signal.aborted || !store.get().keystroke || answer.degraded || !foundNothing(answer)) return answer;
    // Letters alone found nothing: the full search also looks for what was meant.
    patch({ keystroke: false });
    return searchTwice(signal);
  }

  function commit(query: string, { keystroke = false, exact = false } = {}): void {
    clearTimeout(typing);
    const shown = shownSearch(store.get());
    // Only results stay in sight: that nothing was found would be wrong of the new words.
    const staysWarm = shown !== null && searchRows(shown, store.get().chip).length > 0;
    patch({ query, keystroke, exact });
    if (isSendableSearchQuery(query)) return pages.ask({ staysWarm });
    pages.stop();
    patch(NOTHING_ASKED);
  }

  const commitText = (query: string, options?: { exact: boolean }) => {
    text.set(query);
    commit(query.trim(), options);
  };

  return {
    store,
    text,
    open: pages.start,
    close(): void {
      pages.stop();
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
    loadMore: pages.loadMore,
    retryMore: pages.retryMore,
    pull: pages.pull,
    retry: pages.retry,
  };
}

/** The suggestions stand in place of results. */
const NOTHING_ASKED = { ...NO_PAGES, phase: 'ready', reading: null } as const;

export function shownSearch({ phase, held }: Pick<SearchState, 'phase' | 'held'>): ShownSearch | null {
  return phase === 'ready' ? held : null;
}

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
