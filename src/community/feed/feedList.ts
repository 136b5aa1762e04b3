import { errorMessage, rateLimitWait } from '../../core/errors';
import { logger } from '../../core/logger';
import { createPages, NO_PAGES, type CheckOptions, type PageRead, type Pages } from '../../core/state/pages';
import { createStore, patchStore } from '../../core/state/store';
import type { LocaleCode } from '../../i18n/locales';
import { appendUniqueRows } from '../../lists/paged/pagedListEngine';
import { hasMoreCommunityPages, shouldRereadAfterRefusedCursor } from '../model/client/paging';
import { fetchCommunityFeed, fetchCommunityThread } from '../model/client/reads';
import type { CommunityFeedPage, CommunityPost } from '../model/records/posts';
import { communityFeedFilterQuery } from '../model/rules/feedFilterAddress';
import type { CommunityFeedFilters } from '../model/rules/feedFilters';
import {
  communityFeedListsNewPostFirst,
  unarrivedCommunityPins,
  withPinnedCommunityItems,
} from '../model/rules/feedPosts';
import type { PostChange } from '../postChanges';

/** The posts of all pages so far, and what the last page said beside its own. */
type Held = { posts: CommunityPost[]; lastPage: CommunityFeedPage };

export type FeedState = Pages<Held> & {
  /** The member's new posts, which stand on top until the backend lists them. */
  pins: CommunityPost[];
};

/** What the list needs to know of its screen, and tells it. */
export type FeedHost = {
  filters: CommunityFeedFilters;
  locale: LocaleCode;
  onRateLimited: (seconds: number) => void;
  /** The posts stay as they were. */
  onRefreshFailed: (message: string) => void;
};

const LOG = 'CommunityFeed';
const idOf = ({ id }: CommunityPost) => id;

/** The list of the community's feed. */
export function createFeedList(host: () => FeedHost) {
  const store = createStore<FeedState>({ ...NO_PAGES, pins: [] });
  const patch = (change: Partial<FeedState>) => patchStore(store, change);
  /** The backend forgot where the list was, and was asked for its beginning. Asked again, it would refuse for ever. */
  let hasStartedOver = false;
  let question: string | null = null;

  const pages = createPages<Held, { page: CommunityFeedPage; isFirst: boolean }>(store, {
    async read(held, signal) {
      const query = communityFeedFilterQuery(host().filters);
      const cursor = held && cursorOf(held);
      if (!cursor) return { page: await fetchCommunityFeed(query, { signal }), isFirst: true };
      try {
        const page = await fetchCommunityFeed({ ...query, cursor }, { signal });
        hasStartedOver = false;
        return { page, isFirst: false };
      } catch (error) {
        if (signal.aborted || !shouldRereadAfterRefusedCursor(error, hasStartedOver)) throw error;
        logger.warn(LOG, 'page cursor refused; re-reading page one', error);
        hasStartedOver = true;
        return { page: await fetchCommunityFeed(query, { signal }), isFirst: true };
      }
    },
    join: (held, { page, isFirst }) => ({
      posts: appendUniqueRows(isFirst ? [] : (held?.posts ?? []), page.items, idOf),
      lastPage: page,
    }),
    hasMore: (held) => cursorOf(held) !== null,
    lengthOf: ({ posts }) => posts.length,
    readsOn: (before, held) =>
      held.posts.length === (before?.posts.length ?? 0) && cursorOf(held) !== (before && cursorOf(before)),
    onPage: ({ posts }, reading) => {
      if (reading !== 'more') patch({ pins: unarrivedCommunityPins(store.get().pins, posts, idOf) });
    },
    fail,
  });

  function fail(error: unknown, reading: PageRead): Partial<FeedState> {
    const { locale, onRateLimited, onRefreshFailed } = host();
    logger.error(LOG, reading === 'more' ? 'page load failed' : 'feed load failed', error);
    const seconds = rateLimitWait(error);
    if (seconds !== null) onRateLimited(seconds);
    const message = errorMessage(error, locale);
    const { phase, held } = store.get();
    // Nothing has been found so far, and the search went on by itself.
    const isSearching = phase === 'ready' && held?.posts.length === 0;
    if (reading === 'more' || isSearching) return { moreError: message };
    if (phase !== 'ready') return { phase: 'error', error: message };
    onRefreshFailed(message);
    return {};
  }

  /** Reads again behind the posts that stand there. */
  function check(options?: CheckOptions): void {
    hasStartedOver = false;
    const { phase, held } = store.get();
    pages.ask({ kept: phase === 'ready' ? held : null, ...options });
  }

  function pin(post: CommunityPost): void {
    if (!communityFeedListsNewPostFirst(post, host().filters)) return;
    patch({ pins: [post, ...store.get().pins.filter(({ id }) => id !== post.id)] });
  }

  return {
    store,
    /** Begins. Called again, it goes on for the filters and the member of that moment. */
    open(): void {
      const next = JSON.stringify(communityFeedFilterQuery(host().filters));
      if (next === question) return check();
      question = next;
      hasStartedOver = false;
      patch({ pins: [] });
      pages.ask();
    },
    close: pages.stop,
    /** Other filters were chosen and are on their way here: nothing of the old ones is shown any more. */
    awaitFilters: () => patch({ phase: 'loading' }),
    check,
    retry(): void {
      hasStartedOver = false;
      pages.retry();
    },
    pull(): void {
      hasStartedOver = false;
      pages.pull();
    },
    loadMore: pages.loadMore,
    retryMore: pages.retryMore,
    pin,
    dropPin: (postId: string) => patch({ pins: store.get().pins.filter(({ id }) => id !== postId) }),
    changePosts(change: PostChange): void {
      const { held, pins } = store.get();
      patch({ held: held && { ...held, posts: change(held.posts) }, pins: change(pins) });
    },
    /** A request was sent, of which only the id is known here. */
    async showNewRequest(postId: string): Promise<void> {
      try {
        const { post } = await fetchCommunityThread(postId);
        if (post) pin(post);
      } catch (error) {
        logger.warn(LOG, 'created request read failed', error);
      }
      check();
    },
  };
}

function cursorOf({ lastPage: { nextCursor } }: Held): string | null {
  return hasMoreCommunityPages(nextCursor) ? nextCursor : null;
}

export function shownPosts({ held, pins }: Pick<FeedState, 'held' | 'pins'>): CommunityPost[] {
  return withPinnedCommunityItems(pins, held?.posts ?? [], idOf);
}

/** More posts are there, or on their way. */
export function feedGoesOn({ held }: Pick<FeedState, 'held'>): boolean {
  return held !== null && cursorOf(held) !== null;
}
