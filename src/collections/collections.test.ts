import { t } from '../i18n/translate';
import { collectionTitleLabel } from '../titles/titleLabel';
import { collectionCoverArtTiles, collectionCoverSource } from './covers';
import { interpolateNode } from './interpolateNode';
import { mergeAppearsInCollections } from './records';

const poster = (url: string) => ({ url, width: 10, height: 15 });

test('a cover takes each poster once, four at most, and none without a picture', () => {
  const { kind, posters } = collectionCoverArtTiles([' u1 ', 'u1', null, poster('u2'), '']);
  expect(kind).toBe('duo');
  expect(posters).toEqual([{ url: 'u1', width: null, height: null }, poster('u2')]);
  expect(collectionCoverArtTiles(['a', 'b', 'c', 'd', 'e'])).toMatchObject({
    kind: 'mosaic',
    posters: { length: 4 },
  });
  expect(collectionCoverSource({ coverPosters: [], coverPosterUrls: ['a'] })).toEqual([]);
});

test("a member's own collections come first, and none counts twice", () => {
  const listed = (id: string, privacy: 'PUBLIC' | 'UNLISTED' = 'PUBLIC') => ({ id, privacy });
  const publicList = { items: [listed('P1'), listed('P2')], totalElements: 7 };
  const { items, total } = mergeAppearsInCollections(publicList, {
    items: [listed('U', 'UNLISTED'), listed('P2'), listed('X')],
  });
  expect([items.map(({ id }) => id).join(' '), total]).toEqual(['U X P1 P2', 8]);
  expect(mergeAppearsInCollections(publicList, null)).toEqual({ items: publicList.items, total: 7 });
});

test('a link takes the place of its text in a sentence', () => {
  expect(interpolateNode('More from Méliès and Méliès', 'Méliès', 1)).toEqual([
    'More from ',
    1,
    ' and Méliès',
  ]);
  expect(interpolateNode('More', 'Méliès', 1)).toEqual(['More', ' ', 1]);
});

test.each([
  [' Metropolis ', 1927, 'Metropolis (1927)'],
  ['Metropolis', NaN, 'Metropolis'],
  [' ', 1927, 'Title unavailable'],
])('the title %j of %s is called %s', (title, year, label) => {
  expect(collectionTitleLabel((key, params) => t('en', key, params), title, year)).toBe(label);
});
