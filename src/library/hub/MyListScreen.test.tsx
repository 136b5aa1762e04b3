/*
 * Renders the hub in layout "you" for a signed-in member and reads the rows by their accessibility
 * labels, which carry the counts.
 */
import { act, render, screen } from '@testing-library/react-native';

import { SHOWCASE } from '../../../backend/data/showcase';
import { asMember } from '../../../tools/jest/asMember';
import { signIn } from '../../../tools/jest/session';
import { removeFromWatchlist } from '../../titles/marks/watchlist';
import { MyListScreen } from './MyListScreen';

test('the hub says how much the member has of each, also when a slow write lands while it is open', async () => {
  const wrapper = asMember(await signIn('collector@lumora.example'));
  render(<MyListScreen locale="en" layout="you" showHistory={false} />, { wrapper });
  await screen.findByRole('button', { name: 'Watchlist, 140' });
  // Rows without a label of their own give undefined here and are filtered out below.
  const rows = screen.getAllByRole('button').map((row) => row.props.accessibilityLabel as string | undefined);
  expect(rows.filter(Boolean)).toEqual([
    'Notifications, 0',
    'Watchlist, 140',
    'Collections, 13',
    'Not interested, 26',
    'Posts, 12,345',
    'Replies',
    'Settings',
    'Help & Support',
  ]);

  // Nothing is rendered anew by the test: 139 has to come from the hub's own second reading.
  await act(() => removeFromWatchlist(SHOWCASE.film));
  await screen.findByRole('button', { name: 'Watchlist, 139' });
});
