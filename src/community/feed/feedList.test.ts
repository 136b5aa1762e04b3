/*
 * Checks the feed's list without a screen, by calling its methods and looking into its store. A
 * read goes on after the call that began it has returned, so each call is followed by `settled`
 * before anything is expected.
 */
import { trouble } from '../../../tools/jest/control';
import { DEFAULT_COMMUNITY_FEED_FILTERS } from '../model/rules/feedFilters';
import { createFeedList, feedGoesOn, shownPosts } from './feedList';

/**
 * Filled by the host's callback, so that a test can see the seconds the list reported.
 */
const toldOf = { wait: 0 };

async function settled({ store }: ReturnType<typeof createFeedList>) {
  // Ends at once if nothing is being read, so the read has to be started before.
  while (store.get().reading !== null) await new Promise((resolve) => setTimeout(resolve, 5));
}

async function openFeed() {
  const list = createFeedList(() => ({
    filters: DEFAULT_COMMUNITY_FEED_FILTERS,
    locale: 'en',
    onRateLimited: (seconds) => void (toldOf.wait = seconds),
    onRefreshFailed: () => {},
  }));
  list.open();
  await settled(list);
  return list;
}

const ids = ({ store }: ReturnType<typeof createFeedList>) => shownPosts(store.get()).map(({ id }) => id);

test('the list goes on over a page without posts, and has each post once', async () => {
  const list = await openFeed();
  // The bound of 10 keeps a list without end from hanging the test; the expectation behind the
  // loop then fails.
  for (let page = 0; page < 10 && feedGoesOn(list.store.get()); page += 1) {
    const before = ids(list).length;
    list.loadMore();
    await settled(list);
    // Holds over an empty page, too, because the list reads on by itself before `reading` becomes
    // null.
    expect(ids(list).length).toBeGreaterThan(before);
  }
  expect(feedGoesOn(list.store.get())).toBe(false);
  expect(new Set(ids(list)).size).toBe(ids(list).length);
});

test('a place that the backend forgot starts the list over once, and then says what is wrong', async () => {
  const list = await openFeed();
  const first = ids(list);
  // Refuses only the read with the cursor. The first page, asked for within the same `loadMore`,
  // gets through, so no error is left.
  const refusal = { status: 400, errorCode: 'CURSOR_INVALID', message: 'Lost', times: 1 };
  await trouble({ ...refusal, kind: 'error', path: '/community/feed' });
  list.loadMore();
  await settled(list);
  expect(list.store.get().moreError).toBeNull();
  expect(ids(list)).toEqual(expect.arrayContaining(first));

  await trouble({ kind: 'limited', path: '/community/feed', retryAfter: 7 });
  list.loadMore();
  await settled(list);
  expect([list.store.get().moreError, toldOf.wait]).toEqual(['Too many requests', 7]);
  expect(ids(list)).toEqual(expect.arrayContaining(first));
});
