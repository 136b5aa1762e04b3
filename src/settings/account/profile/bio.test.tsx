import { fireEvent, render, screen } from '@testing-library/react-native';

import { asMember } from '../../../../tools/jest/asMember';
import { trouble } from '../../../../tools/jest/control';
import { signIn } from '../../../../tools/jest/session';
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
