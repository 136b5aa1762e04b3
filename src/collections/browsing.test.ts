import { collectionsBrowseEmptyState } from './browsing';

const guest = { hasQuery: false, member: false, trending: true };

test.each([
  ['nothing trends', guest, 'trendingEmpty', 'newest'],
  ['a search', { ...guest, hasQuery: true, member: true }, 'searchEmpty', ''],
  ['nobody has a public one', { ...guest, member: true, anyPublic: false }, 'browseEmptyPublic', 'mine'],
  ['a member’s', { ...guest, member: true }, 'trendingEmpty', 'newest mine'],
  ['a member without any', { ...guest, member: true, hasMine: false }, 'trendingEmpty', 'newest'],
  ['another order', { ...guest, trending: false }, 'browseEmptyPublic', ''],
])('an empty page: %s', (_, input, key, offers) => {
  const { bodyKey, showNewest, showMine } = collectionsBrowseEmptyState(input);
  expect(bodyKey).toBe(`library.collections.${key}`);
  expect([showNewest && 'newest', showMine && 'mine'].filter(Boolean).join(' ')).toBe(offers);
});
