/*
 * Checks how pages and reply answers merge, and how the page store behaves when reads succeed,
 * overlap or fail. The table calls the merge functions directly; the other tests drive
 * createThreadPages and mostly look at its store once nothing is being read. Failures come from
 * trouble, set up for a single request, so that a later read can succeed.
 */
import { trouble } from '../../../tools/jest/control';
import type { CommunityThreadPage } from '../model/records/posts';
import { mergeRepliesPage, mergeReplyAnswer } from './replyPages';
import { createThreadPages } from './threadPages';

/**
 * Each letter of ids becomes a reply, so page('abc') has three replies and a count of 3; facts
 * come last and can override both.
 */
const page = (ids: string, facts: Partial<CommunityThreadPage> = {}): CommunityThreadPage => ({
  replies: [...ids].map((id) => ({ id, body: facts.nextRepliesCursor ?? '' })),
  returnedReplyCount: ids.length,
  ...facts,
});
const idsOf = ({ replies }: CommunityThreadPage) => replies.map(({ id }) => id).join('');

// For an answer, length decides. 'ax' is shorter than 'abcd', so only x is added and the cursor
// stays 'far'; against the equally long 'ab' it replaces the thread, b goes, and the cursor is its
// own 'near'.
test.each<[string, CommunityThreadPage, string, number, string | undefined]>([
  ['a page that repeats some', mergeRepliesPage(page('abc'), page('cbd')), 'abcd', 4, undefined],
  [
    'an answer below a longer thread',
    mergeReplyAnswer(page('abcd', { nextRepliesCursor: 'far' }), page('ax')),
    'abcdx',
    5,
    'far',
  ],
  [
    'an answer as long as the thread',
    mergeReplyAnswer(page('ab'), page('ax', { nextRepliesCursor: 'near' })),
    'ax',
    2,
    'near',
  ],
  ['an answer before the thread was read', mergeReplyAnswer(null, page('x')), 'x', 1, undefined],
])('%s', (_, merged, ids, count, cursor) => {
  expect([idsOf(merged), merged.returnedReplyCount, merged.nextRepliesCursor]).toEqual([ids, count, cursor]);
});

const events = () => ({ onRead: jest.fn(), onRateLimited: jest.fn(), onRefreshFailed: jest.fn() });
const settled = async (pages: ReturnType<typeof createThreadPages>) => {
  // The first look comes at once, so start, check and the like must have set reading before they
  // return, or the loop would end too early.
  while (pages.store.get().reading !== null) await new Promise((resolve) => setTimeout(resolve, 1));
  return pages.store.get();
};

test('250 replies come in three pages, and reading again goes as far as the reader has come', async () => {
  const pages = createThreadPages('how-often', 'en', events());
  pages.start();
  expect((await settled(pages)).held?.replies).toHaveLength(100);
  pages.loadMore();
  expect((await settled(pages)).held?.replies).toHaveLength(200);
  pages.check();
  expect((await settled(pages)).held?.replies).toHaveLength(200);
  pages.loadMore();
  const { held } = await settled(pages);
  expect([held?.replies.length, held?.nextRepliesCursor]).toEqual([250, null]);
});

test('a reply that was written meanwhile outlives the older answer', async () => {
  const pages = createThreadPages('robot-hands', 'en', events());
  pages.start();
  const { held } = await settled(pages);
  pages.check();
  pages.addReply({ ...held, replies: [...(held?.replies ?? []), { id: 'new' }] });
  // addReply leaves reading null, so settled would return at once. The wait gives the dropped read
  // time to arrive, which would remove 'new' if it still counted.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(pages.store.get().held?.replies.at(-1)?.id).toBe('new');
});

test('a thread that is gone is missing until it is read, and a failure leaves what was read', async () => {
  const path = '/community/posts/robot-hands';
  await trouble({ kind: 'error', status: 404, path, times: 1 });
  const told = events();
  const pages = createThreadPages('robot-hands', 'en', told);
  pages.start();
  expect(await settled(pages)).toMatchObject({ isMissing: true, held: null });
  pages.retry();
  expect(pages.store.get().isMissing).toBe(true);
  expect(await settled(pages)).toMatchObject({ isMissing: false, phase: 'ready' });

  await trouble({ kind: 'limited', retryAfter: 40, path, times: 1 });
  pages.check();
  expect(await settled(pages)).toMatchObject({ phase: 'ready', error: null });
  expect(told.onRateLimited).toHaveBeenCalledWith(40);
  expect(told.onRefreshFailed).toHaveBeenCalledWith('Too many requests');
});

test('pages that repeat what is known are read past, but not for ever', async () => {
  const repeated = {
    post: { id: 'p', flair: 'DISCUSSION' },
    replies: [{ id: 'a' }],
    nextRepliesCursor: 'on',
  };
  // A response body can be read only once, so each call gets a fresh Response.
  jest.mocked(fetch).mockImplementation(async () => Response.json(repeated));
  const pages = createThreadPages('p', 'en', events());
  pages.start();
  await settled(pages);
  pages.loadMore();
  await settled(pages);
  // One read for start, one for loadMore and three more read past; the fourth repeat in a row ends
  // it.
  expect(fetch).toHaveBeenCalledTimes(5);
});
