import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { asMember } from '../../../../tools/jest/asMember';
import { trouble } from '../../../../tools/jest/control';
import { signIn } from '../../../../tools/jest/session';
import { setDeviceOffline } from '../../../core/api/deviceOffline';
import { CommunityBioSection } from './CommunityBioSection';

test('a bio that is saved after its sheet was closed shows on the page', async () => {
  render(<CommunityBioSection locale="en" />, { wrapper: asMember(await signIn()) });
  fireEvent.press(await screen.findByTestId('community-bio-edit'));
  fireEvent.changeText(screen.getByTestId('community-bio-input'), 'Silent films and long walks');
  await trouble({ kind: 'slow', path: '/community/me/bio', delayMs: 50 });
  fireEvent.press(screen.getByTestId('community-bio-save'));
  fireEvent.press(screen.getByTestId('community-bio-cancel'));
  expect(await screen.findByTestId('community-bio-text')).toHaveTextContent('Silent films and long walks');
});

test('why a bio wasn’t saved is said until the connection is back', async () => {
  render(<CommunityBioSection locale="en" />, { wrapper: asMember(await signIn()) });
  fireEvent.press(await screen.findByTestId('community-bio-edit'));
  fireEvent.changeText(screen.getByTestId('community-bio-input'), 'Silent films and long walks');
  setDeviceOffline(true);
  jest.mocked(fetch).mockRejectedValueOnce(new TypeError('Network request failed'));
  fireEvent.press(screen.getByTestId('community-bio-save'));
  await screen.findByTestId('community-bio-error');
  act(() => setDeviceOffline(false));
  expect(screen.queryByTestId('community-bio-error')).toBeNull();
});

test('a bio that was saved although its answer was lost closes its sheet', async () => {
  render(<CommunityBioSection locale="en" />, { wrapper: asMember(await signIn()) });
  fireEvent.press(await screen.findByTestId('community-bio-edit'));
  fireEvent.changeText(screen.getByTestId('community-bio-input'), 'Silent films and long walks');
  await trouble({ kind: 'lost', path: '/community/me/bio', times: 1 });
  fireEvent.press(screen.getByTestId('community-bio-save'));
  await waitFor(() => expect(screen.queryByTestId('community-bio-form')).toBeNull());
  expect(screen.getByTestId('community-bio-text')).toHaveTextContent('Silent films and long walks');
});
