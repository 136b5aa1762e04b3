import { FlashList } from '@shopify/flash-list';
import { act, fireEvent, render, screen, waitFor, within } from '@testing-library/react-native';
import { Alert } from 'react-native';

import { SHOWCASE } from '../../backend/data/showcase';
import { asMember } from '../../tools/jest/asMember';
import { control, trouble } from '../../tools/jest/control';
import { signIn } from '../../tools/jest/session';
import { titleMarked } from '../titles/marks/titleMarked';
import { removeFromWatchlist, addToWatchlist, fetchWatchlist } from '../titles/marks/watchlist';
import { NotInterestedScreen } from './NotInterestedScreen';
import { WatchlistScreen } from './paneScreens';

const rows = (prefix: string) =>
  screen
    .getAllByTestId(new RegExp(`^${prefix}-(mv|sr)_[^-]+$`))
    .map((row) => row.props.testID.slice(prefix.length + 1));

/** Agrees to whatever is asked. */
const agree = () =>
  jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, buttons) => buttons?.at(-1)?.onPress?.());

async function openWatchlist() {
  const wrapper = asMember(await signIn('collector@lumora.example'));
  render(<WatchlistScreen locale="en" />, { wrapper });
  await screen.findAllByTestId(/^watchlist-row-/);
  return rows('watchlist-row');
}

test('a title leaves the list with its mark, wherever that changes, and comes back to its place', async () => {
  const before = await openWatchlist();
  const [, second = '', third = ''] = before;

  fireEvent.press(screen.getByTestId(`watchlist-actions-${second}-watchlist`));
  await waitFor(() => expect(rows('watchlist-row')).not.toContain(second));
  fireEvent.press(await screen.findByText('Undo'));
  await waitFor(() => expect(rows('watchlist-row')).toEqual(before));

  await act(() => removeFromWatchlist(third));
  expect(rows('watchlist-row')).not.toContain(third);
  await act(() => addToWatchlist(third));
  expect(rows('watchlist-row')).toEqual(before);
});

test('a slow write that lands once the list is open shows in it', async () => {
  const wrapper = asMember(await signIn());
  await addToWatchlist(SHOWCASE.film);
  render(<WatchlistScreen locale="en" />, { wrapper });
  // The page that is on its way was read before.
  act(() => titleMarked.tell(SHOWCASE.film, { inWatchlist: false }));
  await screen.findByText('Nothing saved yet.');

  await removeFromWatchlist(SHOWCASE.film);
  await act(() => addToWatchlist(SHOWCASE.serial));
  await waitFor(() => expect(rows('watchlist-row')).toEqual([SHOWCASE.serial]));
});

test('an undo in another order saves the title, but puts it in no wrong place', async () => {
  const [first = ''] = await openWatchlist();
  fireEvent.press(screen.getByTestId(`watchlist-actions-${first}-watchlist`));
  const undo = await screen.findByText('Undo');
  fireEvent.press(screen.getByText('Series'));
  await waitFor(() => expect(rows('watchlist-row').every((ref) => ref.startsWith('sr_'))).toBe(true));
  fireEvent.press(undo);
  await screen.findByText('Saved to your watchlist');
  expect(rows('watchlist-row')).not.toContain(first);
  expect((await fetchWatchlist({ size: 1 })).items[0]?.id).toBe(first);
});

test('all titles go in as many requests as it takes, and what a failure left stays selected', async () => {
  const [first = ''] = await openWatchlist();
  const list = () => screen.UNSAFE_getByType(FlashList).props;
  await waitFor(() => {
    act(() => list().onEndReached?.());
    // Two titles stand in each row.
    expect(list().data).toHaveLength(140 / 2);
  });
  agree();
  fireEvent(within(screen.getByTestId(`watchlist-row-${first}`)).getByRole('link'), 'longPress');
  fireEvent.press(screen.getByTestId('watchlist-select-toolbar-select-all'));
  const path = '/library/watchlist/bulk';
  await trouble({ kind: 'broken', path });
  await trouble({ kind: 'slow', path, delayMs: 0, times: 1 });
  fireEvent.press(screen.getByTestId('watchlist-bulk-remove'));
  await screen.findByText('120 removed');
  expect(screen.getByText('20 selected')).toBeOnTheScreen();

  await control('/faults', {}, 'DELETE');
  fireEvent.press(screen.getByTestId('watchlist-bulk-remove'));
  await screen.findByText('20 removed');
  expect(screen.queryByTestId('watchlist-select-toolbar')).toBeNull();
});

test('titles come back from the hidden ones until one fails, which stays selected', async () => {
  const wrapper = asMember(await signIn('collector@lumora.example'));
  render(<NotInterestedScreen locale="en" />, { wrapper });
  await screen.findAllByTestId(/^not-interested-restore-/);
  const [first = '', second = '', third = ''] = rows('not-interested-restore');
  agree();

  fireEvent(screen.getByTestId(`home-title-row-${second}-body`), 'longPress');
  for (const ref of [third, first]) fireEvent.press(screen.getByTestId(`not-interested-select-${ref}`));
  const answer = jest.mocked(fetch).getMockImplementation();
  jest
    .mocked(fetch)
    .mockImplementation(async (url, init) =>
      String(url).endsWith(third) ? new Response(null, { status: 500 }) : answer!(url, init),
    );
  fireEvent.press(screen.getByTestId('not-interested-bulk-undo'));
  await screen.findByText('1 removed');
  expect(screen.getByText('An unexpected error occurred')).toBeOnTheScreen();
  expect(rows('not-interested-select')).not.toContain(second);
  expect(screen.getByText('2 selected')).toBeOnTheScreen();
});
