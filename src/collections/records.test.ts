/*
 * Checks how a member's own collections merge with the public list, and which posters a cover
 * takes.
 */
import { collectionCoverArtTiles } from './covers';
import { mergeAppearsInCollections, type CollectionPrivacy } from './records';

const listed = (id: string, privacy: CollectionPrivacy = 'PUBLIC') => ({ id, privacy });

// Of the member's three, p2 is public and listed already, so it keeps its place in the list. p9 is
// public too and thus taken as counted in the 7; only the unlisted one adds to it, giving 8.
test.each([
  ['a guest sees the public list', null, 'p1 p2', 7],
  [
    'a member’s own come first, and only those that the list can’t know add to the number',
    [listed('own', 'UNLISTED'), listed('p2'), listed('p9')],
    'own p9 p1 p2',
    8,
  ],
])('%s', (_, own, ids, total) => {
  const everybodys = { items: [listed('p1'), listed('p2')], totalElements: 7 };
  const merged = mergeAppearsInCollections(everybodys, own && { items: own });
  expect([merged.items.map(({ id }) => id).join(' '), merged.total]).toEqual([ids, total]);
});

// " a " and "a" count as one poster, so two remain and make a duo.
test('a cover takes each poster once, and skips what has no address', () => {
  const poster = { url: 'b', width: 2, height: 3 };
  expect(collectionCoverArtTiles([' a ', 'a', null, poster, ''])).toEqual({
    kind: 'duo',
    posters: [{ url: 'a', width: null, height: null }, poster],
  });
});
