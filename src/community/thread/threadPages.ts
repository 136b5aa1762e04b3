/*
 * Holds one thread in a store and keeps it in step with what is read and what the reader does. The
 * paging calls back here to fetch, merge and judge each answer, and withPost makes sure that what
 * is held has its post. Replies written here, post changes and dropped replies bypass the paging
 * and patch a new held into the store; of these, only addReply stops a running read first.
 */
import { ApiError, errorMessage, rateLimitWait } from '../../core/errors';
import { logger } from '../../core/logger';
import { createPages, NO_PAGES, type Pages } from '../../core/state/pages';
import { createStore, patchStore } from '../../core/state/store';
import type { LocaleCode } from '../../i18n/locales';
import { fetchCommunityThread } from '../model/client/reads';
import type { CommunityAuthor, CommunityPost, CommunityThreadPage, Maybe } from '../model/records/posts';
import { tellThreadRead, type PostChange } from '../postChanges';
import {
  COMMUNITY_REPLIES_PAGE_SIZE,
  hasMoreReplies,
  mergeRepliesPage,
  mergeReplyAnswer,
} from './replyPages';

const LOG = 'CommunityThread';

/** Pages that repeat known replies are read past, up to this many after each other. */
const EMPTY_PAGES_READ_PAST = 3;

/** A thread always has its post. */
export type Thread = CommunityThreadPage & { post: CommunityPost };
export type ThreadState = Pages<Thread> & {
  isMissing: boolean;
  /** The reply that was written here last. */
  written: string | null;
};
export type ThreadPages = ReturnType<typeof createThreadPages>;

/** How the thread tells of what isn't part of it. */
export type ThreadEvents = {
  onRead: () => void;
  onRateLimited: (seconds: number) => void;
  /** The thread stays as it was. */
  onRefreshFailed: (message: string) => void;
};

/** A post and its replies, page after page, with what is written below it meanwhile. */
export function createThreadPages(postId: string, locale: LocaleCode, events: ThreadEvents) {
  const store = createStore<ThreadState>({ ...NO_PAGES, isMissing: false, written: null });
  let emptyPages = 0;

  const fetchPage = (after: CommunityThreadPage | null, signal: AbortSignal) => {
    const repliesCursor = after?.nextRepliesCursor;
    const later = repliesCursor ? { repliesCursor, repliesSize: COMMUNITY_REPLIES_PAGE_SIZE } : undefined;
    return fetchCommunityThread(postId, { signal, locale }, later);
  };

  const pages = createPages<Thread, CommunityThreadPage>(store, {
    read: fetchPage,
    join: (held, answer) => withPost(held ? mergeRepliesPage(held, answer) : answer),
    hasMore: hasMoreReplies,
    lengthOf: ({ replies }) => replies.length,
    readsOn(before, { replies }) {
      // Equal lengths mean that the page brought nothing new. With 100 replies before and after,
      // the count goes 1, 2, 3 and reading goes on; at 4 it stops. A longer thread, or none
      // before, sets it back to 0.
      emptyPages = before && replies.length === before.replies.length ? emptyPages + 1 : 0;
      return emptyPages > 0 && emptyPages <= EMPTY_PAGES_READ_PAST;
    },
    onPage({ post }, reading) {
      if (reading === 'more') return;
      tellThreadRead(post);
      patchStore(store, { isMissing: false });
      events.onRead();
    },
    fail(error, reading) {
      const message = errorMessage(error, locale);
      // This comes first, so even a 404 for a later page only yields moreError and doesn't mark
      // the thread as missing.
      if (reading === 'more') {
        logger.warn(LOG, 'next replies page failed', error);
        return { moreError: message };
      }
      if (error instanceof ApiError && error.status === 404) {
        patchStore(store, { isMissing: true });
        return {};
      }
      logger.error(LOG, 'thread load failed', error, { userImpact: 'shown' });
      const wait = rateLimitWait(error);
      if (wait !== null) events.onRateLimited(wait);
      // With nothing held the error becomes the state; with a thread on hand the phase goes back
      // to ready and the message goes out as an event.
      if (store.get().held === null) return { phase: 'error', error: message };
      events.onRefreshFailed(message);
      return { phase: 'ready' };
    },
  });

  return {
    store,
    start: pages.start,
    stop: pages.stop,
    loadMore: pages.loadMore,
    retryMore: pages.retryMore,
    check: pages.check,
    pull: pages.pull,
    retry: pages.retry,
    /** What was being read doesn't know the new reply yet, so it is dropped. */
    addReply(answer: CommunityThreadPage): void {
      // Taken before the stop, since the patch below sets reading to null and the last step still
      // has to know whether a further page was dropped.
      const { held, reading } = store.get();
      const known = new Set(held?.replies.map(({ id }) => id));
      // known dates from before the merge, so this finds the viewer's own reply that the thread
      // lacked, the last one if there are several.
      const written = answer.replies.findLast(({ id, viewerIsAuthor }) => viewerIsAuthor && !known.has(id));
      pages.stop();
      patchStore(store, {
        held: withPost(mergeReplyAnswer(held, { ...answer, post: answer.post ?? held?.post })),
        phase: 'ready',
        reading: null,
        error: null,
        written: written?.id ?? null,
      });
      // The dropped page is asked for again, now from the merged thread's cursor.
      if (reading === 'more') pages.loadMore();
    },
    /** A post that is gone from lists stays here until the thread is read again. */
    changePost(change: PostChange): void {
      const { held } = store.get();
      const [post] = held ? change([held.post]) : [];
      // change works on a list: an empty result leaves post undefined, and the same object coming
      // back means no change. Neither patches the store.
      if (held && post && post !== held.post) patchStore(store, { held: { ...held, post } });
    },
    dropRepliesOf(isTheirs: (author: Maybe<CommunityAuthor>) => boolean): void {
      const { held } = store.get();
      const replies = held?.replies.filter(({ author }) => !isTheirs(author)) ?? [];
      const gone = (held?.replies.length ?? 0) - replies.length;
      if (!held || gone === 0) return;
      // A count of 5 with 2 replies gone becomes 3; a missing count stays missing instead of
      // becoming NaN.
      const returnedReplyCount = held.returnedReplyCount && held.returnedReplyCount - gone;
      patchStore(store, { held: { ...held, replies, returnedReplyCount } });
    },
  };
}

/**
 * The type lets a page come without its post, so this checks at run time and returns a copy typed
 * as Thread.
 */
function withPost(thread: CommunityThreadPage): Thread {
  const { post } = thread;
  if (!post) throw new TypeError('a thread came without its post');
  return { ...thread, post };
}
