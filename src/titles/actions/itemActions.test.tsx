import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Share, Text } from 'react-native';

import { SHOWCASE } from '../../../backend/data/showcase';
import { asMember } from '../../../tools/jest/asMember';
import { InApp } from '../../../tools/jest/inApp';
import { signIn } from '../../../tools/jest/session';
import { NoticeContext, NULL_NOTICE, type NoticeControls } from '../../design/noticeContext';
import { Pressable } from '../../design/Pressable';
import { lumoraRecordShareUrl } from '../../navigation/shareLinks';
import { titleMarked } from '../marks/titleMarked';
import { addToWatchlist } from '../marks/watchlist';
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
    <ItemActionSheetProvider locale="en">
      {cards.map((card) => (
        <Card key={card.title} card={card} />
      ))}
    </ItemActionSheetProvider>,
    { wrapper: InApp },
  );

test('a long press names the title and offers to share it and to open its page', async () => {
  const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' });
  show(film, episode);

  fireEvent(screen.getByText('The Fall'), 'longPress');
  expect(screen.getByText('The Perils of Pauline')).toBeOnTheScreen();

  fireEvent(screen.getByText('Nosferatu'), 'longPress');
  expect(screen.getByText('Movie · 1922')).toBeOnTheScreen();
  expect(screen.getAllByRole('menuitem').map((row) => row.props.accessibilityLabel)).toEqual([
    'Save',
    'Add to a collection',
    'Not interested',
    'Share',
    'View details',
  ]);

  fireEvent.press(screen.getByText('Share'));
  expect(screen.queryByRole('menuitem')).toBeNull();
  await waitFor(() => expect(share).toHaveBeenCalled());
  const url = lumoraRecordShareUrl('en', film.id);
  expect(share.mock.lastCall?.[0]).toEqual({ message: `Nosferatu (1922) on Lumora\n${url}`, url });
});

test('a share that fails is told', async () => {
  jest.spyOn(Share, 'share').mockRejectedValue(new Error('no app takes texts'));
  show(film);
  fireEvent(screen.getByText('Nosferatu'), 'longPress');
  fireEvent.press(screen.getByText('Share'));
  expect(await screen.findByText('An unexpected error occurred')).toBeOnTheScreen();
});

test.each<[LibraryActionsLayout, string, string[]]>([
  ['chip', 'MOVIE', ['Save']],
  ['chip', 'SEASON', []],
  ['record', 'MOVIE', ['Save', 'Report', 'More actions']],
  ['record', 'EPISODE', ['Report', 'More actions']],
  ['cluster', 'MOVIE', ['Save', 'More actions']],
  ['row', 'SEASON', ['Not interested', 'Add to a collection']],
])('the layout %s of a %s', (layout, kind, expected) => {
  render(
    <LibraryItemActions
      locale="en"
      catalogRef={film.id}
      kind={kind}
      layout={layout}
      middle={<Pressable role="button" accessibilityLabel="Report" />}
    />,
    { wrapper: InApp },
  );
  expect(screen.queryAllByRole('button').map((button) => button.props.accessibilityLabel)).toEqual(expected);
});

/** A card in a list that knows the title's marks, and the same title's page, which reads them. */
async function openTwice(notices: Partial<NoticeControls> = {}) {
  const wrapper = asMember(await signIn());
  const title = { locale: 'en', catalogRef: SHOWCASE.film, kind: 'MOVIE' } as const;
  render(
    <NoticeContext value={{ ...NULL_NOTICE, ...notices }}>
      <LibraryItemActions {...title} layout="chip" overlay={null} testIDPrefix="card" />
      <LibraryItemActions {...title} layout="record" testIDPrefix="page" />
    </NoticeContext>,
    { wrapper },
  );
  await waitFor(() => expect(fetch).toHaveBeenCalledTimes(1));
  await act(async () => undefined);
}

const isSaved = (testID: string) => screen.getByTestId(testID).props.accessibilityState.selected;
const writes = () =>
  jest.mocked(fetch).mock.calls.flatMap(([, init]) => (init?.method === 'POST' ? [] : init?.method));

test('a title is saved once by two quick presses, and every control of it shows what the last one did', async () => {
  await openTwice();
  fireEvent.press(screen.getByTestId('card-chip'));
  fireEvent.press(screen.getByTestId('card-chip'));
  await screen.findByText('Saved to your watchlist');
  expect([isSaved('card-chip'), isSaved('page-watchlist')]).toEqual([true, true]);

  fireEvent.press(screen.getByTestId('page-watchlist'));
  await screen.findByText('Removed from your watchlist');
  expect([isSaved('card-chip'), isSaved('page-watchlist')]).toEqual([false, false]);
  expect(writes()).toEqual(['PUT', 'DELETE']);
});

test('a page starts from the mark that another has seen, so that a press before its own read takes the title off', async () => {
  const wrapper = asMember(await signIn());
  await addToWatchlist(SHOWCASE.film);
  render(<LibraryItemActions locale="en" catalogRef={SHOWCASE.film} kind="MOVIE" layout="record" />, {
    wrapper,
  });
  fireEvent.press(screen.getByRole('button', { name: 'Save', selected: true }));
  await screen.findByText('Removed from your watchlist');
});

test('a save that waited for a new session saves, though the title was saved meanwhile', async () => {
  const parkAction = jest.fn<void, [() => void]>();
  await openTwice({ parkAction });
  jest.mocked(fetch).mockResolvedValueOnce(new Response('{}', { status: 401 }));
  fireEvent.press(screen.getByTestId('card-chip'));
  await waitFor(() => expect(parkAction).toHaveBeenCalled());

  act(() => titleMarked.tell(SHOWCASE.film, { inWatchlist: true }));
  act(() => parkAction.mock.lastCall?.[0]());
  await screen.findByText('Saved to your watchlist');
  expect(writes()).toEqual(['PUT', 'PUT']);
});

test('too many saves are told with the time to wait', async () => {
  const show = jest.fn();
  await openTwice({ show });
  jest
    .mocked(fetch)
    .mockResolvedValueOnce(new Response('{}', { status: 429, headers: { 'Retry-After': '9' } }));
  fireEvent.press(screen.getByTestId('card-chip'));
  await waitFor(() => expect(show).toHaveBeenCalledWith(expect.objectContaining({ retryAfter: 9 })));
  expect(isSaved('card-chip')).not.toBe(true);
});

test('drawn again for another title, as lists do, a control takes nothing along from the last', async () => {
  const wrapper = asMember(await signIn());
  const disc = (ref: string) => (
    <LibraryItemActions locale="en" catalogRef={ref} kind="MOVIE" layout="save" overlay={null} />
  );
  const { rerender } = render(disc(SHOWCASE.film), { wrapper });
  const button = () => screen.getByRole('button', { name: 'Save' });

  act(() => titleMarked.tell(SHOWCASE.film, { inWatchlist: true }));
  expect(button()).toBeSelected();
  rerender(disc(SHOWCASE.getOne));
  expect(button()).not.toBeSelected();

  fireEvent.press(button());
  expect(button()).toBeDisabled();
  rerender(disc(SHOWCASE.getNone));
  expect(button()).toBeEnabled();
  expect(button()).not.toBeSelected();
});
