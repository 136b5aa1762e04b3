/*
 * Checks which texts a collection card shows for each kind of owner, privacy and mode, where a
 * press leads, and how a window's width is divided into columns. The texts are read from the
 * rendered card, while the grid functions are called directly with plain numbers.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { InApp } from '../../tools/jest/inApp';
import { appRouter } from '../navigation/routerBinding';
import { CollectionCard, collectionCardGrid, collectionPosterTile } from './CollectionCard';
import type { CollectionRecord } from './records';

/**
 * One member and 1200 saves, so that the singular "1 title" and the shortened "1.2K saves" are
 * both covered.
 */
const collection: CollectionRecord = {
  id: 'c1',
  title: 'Sundays',
  privacy: 'UNLISTED',
  owner: { handle: 'matinee', displayName: 'Matinee Club' },
  isOwner: true,
  isSaved: false,
  memberCount: 1,
  saveCount: 1200,
};

/**
 * The mode is passed explicitly, so the outcome doesn't hang on the item style in the app's
 * settings. An undefined `showSaves` leaves the choice to the card.
 */
const card = (change: Partial<CollectionRecord>, mode: 'card' | 'poster' = 'card', showSaves?: boolean) =>
  render(
    <CollectionCard
      collection={{ ...collection, ...change }}
      locale="en"
      privacyLabel="By link"
      mode={mode}
      showSaves={showSaves}
    />,
    { wrapper: InApp },
  );

/**
 * The expected strings follow this order, not the order on the screen. A text counts only if it is
 * found exactly once, so a missing and a doubled one both drop out.
 */
const ALL = ['Sundays', 'By link', '1 title', '1.2K saves', 'Matinee Club', 'matinee', 'Account deleted'];

test.each([
  ['a member’s own', {}, 'card', undefined, 'Sundays|By link|1 title|1.2K saves|Matinee Club'],
  ['as a poster', {}, 'poster', undefined, 'Sundays|By link|1 title|Matinee Club'],
  ['as a poster with its saves', {}, 'poster', true, 'Sundays|By link|1 title|1.2K saves|Matinee Club'],
  ['public', { privacy: 'PUBLIC' }, 'card', false, 'Sundays|1 title|Matinee Club'],
  [
    'somebody else’s, without a name',
    { isOwner: false, owner: { handle: 'matinee', displayName: null } },
    'card',
    false,
    'Sundays|1 title|matinee',
  ],
  [
    'of a deleted account',
    { owner: { handle: 'matinee', displayName: 'Matinee Club', removed: true } },
    'poster',
    false,
    'Sundays|By link|1 title|Account deleted',
  ],
] as const)('what a card tells: %s', (_, change, mode, showSaves, texts) => {
  card(change, mode, showSaves);
  expect(ALL.filter((text) => screen.queryAllByText(text).length === 1).join('|')).toBe(texts);
});

test('a press opens the collection', () => {
  // The mock keeps the real router from navigating and records the path.
  const push = jest.spyOn(appRouter, 'push').mockReturnValue();
  card({});
  fireEvent.press(screen.getByRole('link'));
  expect(push).toHaveBeenCalledWith('/en/collections/c1');
});

test.each([
  [390, [1, 358], [3, 112]],
  [640, [1, 608], [2, 299]],
  [800, [2, 379], [2, 379]],
  [1100, [3, 349], [2, 529]],
])('a window of %i shares its width', (width, cards, posters) => {
  // The cards get the window less 32 and a gap of 10: at 1100 that is 1068, less two gaps 1048,
  // and a third of it rounds down to 349.
  const grid = collectionCardGrid(width, width - 32, 10);
  const tiles = collectionPosterTile(width);
  expect([grid.columns, grid.tileWidth]).toEqual(cards);
  expect([tiles.columns, tiles.tileWidth]).toEqual(posters);
});
