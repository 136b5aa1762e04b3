import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Alert } from 'react-native';

import { asMember } from '../../../tools/jest/asMember';
import { signIn } from '../../../tools/jest/session';
import { DevicesScreen } from './DevicesScreen';

test('a revoked device stays in the list as such, and one that stays linked is not called revoked', async () => {
  jest.spyOn(Alert, 'alert').mockImplementation((_title, _text, buttons) => buttons?.at(-1)?.onPress?.());
  render(<DevicesScreen locale="en" />, { wrapper: asMember(await signIn()) });
  const revoke = async (device: string) => {
    const button = await screen.findByRole('button', { name: `Revoke, ${device}` });
    await act(async () => fireEvent.press(button));
  };

  await revoke('Projector that stays linked');
  await screen.findByText('Nothing was revoked. Reload and try again.');
  await revoke('Tablet in the kitchen');
  await screen.findByTestId('device-tablet');
  expect(screen.queryByRole('button', { name: 'Revoke, Tablet in the kitchen' })).toBeNull();
  expect(screen.queryByText('Nothing was revoked. Reload and try again.')).toBeNull();
  screen.getByRole('button', { name: 'Revoke, Projector that stays linked' });
});
