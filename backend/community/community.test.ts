/*
 * Runs the community routes through the app's own client functions and compares what different
 * reads say of the same post. The tests that mute or reply sign in first, because those acts
 * belong to a member.
 */
import {
  fetchCommunityFeed,
  fetchCommunityThread,
  fetchTitleDiscussion,
  searchCommunity,
} from '../../src/community/model/client/reads';
import { createRelationship } from '../../src/community/model/client/relationships';
import { replyToCommunityPost, withdrawCommunityReply } from '../../src/community/model/client/writes';
import { signIn } from '../../tools/jest/session';
import { SHOWCASE } from '../data/showcase';

/**
 * Reads a single page, so undefined means only that the post isn't on that one.
 */
const postInFeed = async (id: string) => (await fetchCommunityFeed({})).items.find((post) => post.id === id);

test('the posts of a muted member leave the feed, and can still be opened', async () => {
  await signIn();
  // Without this, its absence after the mute would prove nothing.
  expect(await postInFeed('the-bite')).toBeDefined();
  await createRelationship('mute', 'late-show');
  expect(await postInFeed('the-bite')).toBeUndefined();
  expect((await fetchCommunityThread('the-bite')).post).toMatchObject({ id: 'the-bite' });
});

test('a post shows no reply that was taken back', async () => {
  await signIn();
  const { replies } = await replyToCommunityPost('first-time', {
    body: 'The long one, by all means.',
    idempotencyKey: 'once',
  });
  expect((await postInFeed('first-time'))?.topReply?.id).toBe(replies[0]?.id);
  await withdrawCommunityReply(replies[0]?.id ?? '');
  expect((await postInFeed('first-time'))?.topReply).toBeFalsy();
});

test('the search for a title finds each post that its page counts', async () => {
  const { items, totalCount } = await fetchTitleDiscussion(SHOWCASE.film);
  const { hits } = await searchCommunity({ q: 'Metropolis', type: 'POST', offset: 0 });
  // Holds only while the whole discussion fits on one page, as `totalCount` covers them all.
  expect(totalCount).toBe(items.length);
  // The search may find more posts than the title's page lists, but must not miss one.
  expect(hits.map(({ id }) => id)).toEqual(expect.arrayContaining(items.map(({ id }) => id)));
});
