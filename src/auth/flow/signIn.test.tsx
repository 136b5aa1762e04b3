import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { useState } from 'react';
import { Text } from 'react-native';

import { lastMessage } from '../../../tools/jest/control';
import { InApp } from '../../../tools/jest/inApp';
import { useAuth } from '../../core/session/authContext';
import { clearSession } from '../../core/session/sessionCookie';
import { AuthModal } from '../AuthModal';
import { AuthProvider } from '../AuthProvider';
import { useSignUpConsentActive } from '../consent/signUpConsent';

const told = jest.fn();

function Page() {
  const [isOpen, setOpen] = useState(true);
  const { status, forcedAction, twoFactorChallenge } = useAuth();
  const gateWaits = useSignUpConsentActive();
  return (
    <>
      <Text testID="state">{JSON.stringify({ status, forcedAction, twoFactorChallenge, gateWaits })}</Text>
      <AuthModal
        locale="en"
        visible={isOpen}
        onAuthenticated={() => told('signed in')}
        onClose={() => {
          told('closed');
          setOpen(false);
        }}
      />
    </>
  );
}

function App() {
  return (
    <AuthProvider locale="en" navigate={() => {}}>
      <Page />
    </AuthProvider>
  );
}

async function openSheet() {
  told.mockClear();
  await clearSession();
  renderRouter({ index: App }, { wrapper: InApp });
  await screen.findByTestId('auth-identifier');
}

const state = () => JSON.parse(screen.getByTestId('state').props.children);
const press = (testID: string) => fireEvent.press(screen.getByTestId(testID));
const type = (testID: string, text: string) => fireEvent.changeText(screen.getByTestId(testID), text);

async function askForCode(email: string) {
  type('auth-identifier', email);
  press('auth-continue');
  await screen.findByTestId('otp-input');
  return (await lastMessage()).code;
}

/** The backend's next answer waits until it is let go. */
function holdAnswer() {
  const answer = jest.mocked(fetch).getMockImplementation()!;
  let letGo = () => {};
  jest.mocked(fetch).mockImplementationOnce(async (...request) => {
    await new Promise<void>((resolve) => (letGo = resolve));
    return answer(...request);
  });
  return () => act(async () => letGo());
}

test('a new address signs in with its code, accepts the terms and may leave the username for later', async () => {
  await openSheet();
  const code = await askForCode('ada@lumora.example');
  type('otp-input', 'WRNG22');
  await screen.findByText('That code is not right');
  type('otp-input', '');
  type('otp-input', code);

  fireEvent.press(await screen.findByTestId('accept-terms-terms'));
  press('accept-terms-age');
  expect(state().gateWaits).toBe(true);
  press('submit-accept-terms');
  fireEvent.press(await screen.findByText('Skip for now'));
  expect(told).not.toHaveBeenCalled();
  press('auth-done');
  expect(told.mock.calls.flat()).toEqual(['signed in', 'closed']);
  expect(state()).toMatchObject({ status: 'authenticated', forcedAction: null, gateWaits: false });
});

test('who closes the sheet once they are in has signed in, too', async () => {
  await openSheet();
  type('otp-input', await askForCode('member@lumora.example'));
  await screen.findByTestId('auth-done');
  press('auth-modal-close');
  expect(told.mock.calls.flat()).toEqual(['signed in', 'closed']);
});

test.each([
  ['ada@lumora.example', 'authenticated'],
  ['two-factor@lumora.example', 'unauthenticated'],
])('an answer for %s after the sheet was closed holds nothing up', async (email, status) => {
  await openSheet();
  const code = await askForCode(email);
  const letGo = holdAnswer();
  type('otp-input', code);
  await waitFor(() => expect(screen.getByTestId('auth-verify-code')).toBeBusy());
  press('auth-modal-close');
  await letGo();
  await waitFor(() => expect(state()).toMatchObject({ status, twoFactorChallenge: null, gateWaits: false }));
  expect(told.mock.calls.flat()).toEqual(['closed']);
});
