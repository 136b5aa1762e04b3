import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Share, Text } from 'react-native';

import { Pressable } from '../../design/Pressable';
import { ThemeProvider } from '../../design/theme/ThemeProvider';
import { ToastProvider } from '../../design/toast/ToastProvider';
import type { CatalogCard } from '../types';
import { ItemActionSheetProvider, useItemLongPress } from './ItemActionSheetProvider';
import { itemTargetForCard } from './itemTargets';
import { LibraryItemActions, type LibraryActionsLayout } from './LibraryItemActions';

const film: CatalogCard = {
  id: 'mv_0000000001',
  type: 'MOVIE',
  title: 'Nosferatu',
  year: 1922,
  genres: [],
  canonicalPath: '/movie/mv_0000000001-nosferatu',
};
const episode: CatalogCard = {
  ...film,
  type: 'EPISODE',
  title: 'The Fall',
  seriesTitle: 'The Perils of Pauline',
};

function Card({ card }: { card: CatalogCard }) {
  return (
    <Pressable {...useItemLongPress(itemTargetForCard(card, 'en'), 'en')}>
      <Text>{card.title}</Text>
    </Pressable>
  );
}

const show = (...cards: CatalogCard[]) =>
  render(
    <ThemeProvider app="lumora">
      <ToastProvider>
        <ItemActionSheetProvider locale="en">
          {cards.map((card) => (
            <Card key={card.title} card={card} />
          ))}
        </ItemActionSheetProvider>
      </ToastProvider>
    </ThemeProvider>,
  );

test('a long press names the title and offers to share it and to open its page', async () => {
  const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' });
  show(film, episode);

  fireEvent(screen.getByText('The Fall'), 'longPress');
  expect(screen.getByText('The Perils of Pauline')).toBeOnTheScreen();

  fireEvent(screen.getByText('Nosferatu'), 'longPress');
  expect(screen.getByText('Movie · 1922')).toBeOnTheScreen();
  expect(screen.getAllByRole('menuitem').map((row) => row.props.accessibilityLabel)).toEqual([
    'Share',
    'View details',
  ]);

  fireEvent.press(screen.getByText('Share'));
  expect(screen.queryByRole('menuitem')).toBeNull();
  await waitFor(() => expect(share).toHaveBeenCalled());
  expect(share.mock.lastCall?.[0]).toEqual({
    message: expect.stringMatching(/^Nosferatu \(1922\) on Lumora\nhttps:.*\/en\/movie\/mv_0000000001$/),
  });
});

test('a share that fails is told', async () => {
  jest.spyOn(Share, 'share').mockRejectedValue(new Error('no app takes texts'));
  show(film);
  fireEvent(screen.getByText('Nosferatu'), 'longPress');
  fireEvent.press(screen.getByText('Share'));
  expect(await screen.findByText('An unexpected error occurred')).toBeOnTheScreen();
});

test.each<[LibraryActionsLayout, string[]]>([
  ['chip', []],
  ['save', []],
  ['record', ['Report']],
  ['cluster', ['More actions']],
])('nothing that needs an account stands in the layout %s', (layout, expected) => {
  render(
    <ThemeProvider app="lumora">
      <ToastProvider>
        <LibraryItemActions
          locale="en"
          catalogRef={film.id}
          kind={film.type}
          layout={layout}
          middle={<Pressable role="button" accessibilityLabel="Report" />}
          item={{
            ...itemTargetForCard(film, 'en').summary,
            ...(layout === 'record' && { canonicalPath: null }),
          }}
        />
      </ToastProvider>
    </ThemeProvider>,
  );
  expect(screen.queryAllByRole('button').map((button) => button.props.accessibilityLabel)).toEqual(expected);
});
