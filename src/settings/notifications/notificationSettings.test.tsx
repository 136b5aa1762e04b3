/*
 * Runs the whole settings screen as a signed-in member and works it through its labels, as a
 * screen reader would. One test follows quiet hours from a refused range to a mended one; the
 * other makes a single request fail and checks that the switch goes back.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { asMember } from '../../../tools/jest/asMember';
import { signIn } from '../../../tools/jest/session';
import { setNotificationProfile } from '../../push/notificationsApi';
import { NotificationSettingsScreen } from './NotificationSettingsScreen';

/**
 * Waits for the switch to appear, so a test can call it straight after `render`, while the ghost
 * is still up.
 */
const turn = async (name: string, on: boolean) =>
  fireEvent(await screen.findByRole('switch', { name }), 'valueChange', on);

const expectTurned = (name: string, on: boolean) =>
  waitFor(() => expect(screen.getByLabelText(name)).toHaveProp('on', on));

test('quiet hours without a length say so, and can be given one', async () => {
  const member = await signIn();
  await setNotificationProfile({ quietHoursStart: 9, quietHoursEnd: 9 });
  render(<NotificationSettingsScreen locale="en" />, { wrapper: asMember(member) });

  await turn('Quiet hours', true);
  await screen.findByText('Start and end cannot be the same hour.');
  fireEvent.press(screen.getByRole('button', { name: 'Until +' }));
  await screen.findByText('10:00');
  expect(screen.queryByText('Start and end cannot be the same hour.')).toBeNull();
  // The step saved only the new hour, so quiet hours are still off and have to be turned on again.
  await turn('Quiet hours', true);
  await expectTurned('Quiet hours', true);
});

test('a refused change says why, and the switch shows what holds', async () => {
  render(<NotificationSettingsScreen locale="en" />, { wrapper: asMember(await signIn()) });
  const name = 'Replies, Push';
  await expectTurned(name, true);
  // Set up only after the switch has shown its loaded value; any earlier, a request of the load
  // would use up the one failure.
  jest.mocked(fetch).mockRejectedValueOnce(new TypeError('Network request failed'));
  await turn(name, false);
  await screen.findByRole('alert');
  await expectTurned(name, true);

  await turn(name, false);
  await expectTurned(name, false);
  expect(screen.queryByRole('alert')).toBeNull();
});
