import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { useState } from 'react';
import { Text } from 'react-native';

import { linkNeeded } from '../../../backend/auth/accountLinks';
import { conditions } from '../../../backend/auth/conditions';
import { memberFor } from '../../../backend/members';
import { lastMessage, trouble } from '../../../tools/jest/control';
import { InApp } from '../../../tools/jest/inApp';
import { useAuth } from '../../core/session/authContext';
import { clearSession, hasSession } from '../../core/session/sessionCookie';
import { t } from '../../i18n/translate';
import { deliverMagicLinkToken, signInLinkToken } from '../../navigation/signInLinks';
import { requestMagicLink } from '../authApi';
import { AuthModal } from '../AuthModal';
import { AuthProvider } from '../AuthProvider';
import { useSignUpConsentActive } from '../consent/signUpConsent';
import { stashResumableOAuthOutcome } from '../oauth/resumableOutcome';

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

async function openSheet(first = 'auth-identifier') {
  told.mockClear();
  await clearSession();
  const app = renderRouter({ index: App, '[...path]': () => <Text>Another page</Text> }, { wrapper: InApp });
  await screen.findByTestId(first);
  return app;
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

/** The backend's next answer waits until it is let go, which may be before it is asked for. */
function holdAnswer() {
  const answer = jest.mocked(fetch).getMockImplementation()!;
  let letGo = () => {};
  const whenLetGo = new Promise<void>((resolve) => (letGo = resolve));
  jest.mocked(fetch).mockImplementationOnce(async (...request) => {
    await whenLetGo;
    return answer(...request);
  });
  return () => act(async () => letGo());
}

test('a new address signs in with its code, accepts the terms and may leave the username for later', async () => {
  await openSheet();
  const code = await askForCode('ada@lumora.example');
  type('otp-input', 'WRNG22');
  await screen.findByText('That code is not right');
  type('otp-input', code);
  expect(screen.queryByText('That code is not right')).toBeNull();
  press('auth-verify-code');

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

/** What the mail for this address leads to. */
async function mailedLink(email: string) {
  await requestMagicLink(email);
  return signInLinkToken((await lastMessage()).link ?? '') ?? '';
}

test('a mailed link waits for the form, and changes nothing for who is signed in', async () => {
  await openSheet();
  const [asked, other] = [await mailedLink('member@lumora.example'), await mailedLink('ada@lumora.example')];
  type('auth-identifier', 'member@lumora.example');
  const letGo = holdAnswer();
  press('auth-continue');
  act(() => deliverMagicLinkToken(asked));
  await letGo();
  await screen.findByTestId('auth-done');
  await act(async () => deliverMagicLinkToken(other));
  expect(screen.getByTestId('auth-done')).toBeOnTheScreen();
  expect(screen.queryByTestId('auth-whose-account')).toBeNull();
});

test('a link that nobody here asked for says whose account it opened, with a way out', async () => {
  await openSheet();
  const link = await mailedLink('ada@lumora.example');
  jest.mocked(fetch).mockRejectedValueOnce(new TypeError('no network'));
  await act(async () => deliverMagicLinkToken(link));
  fireEvent.press(await screen.findByText('Try again'));
  await screen.findByText('ada@lumora.example');
  await screen.findByTestId('consent-step');
  press('auth-leave-account');
  await screen.findByTestId('auth-identifier');
  expect(state()).toMatchObject({ status: 'unauthenticated', gateWaits: false });
});

test('who closes the sheet before a link was answered stays signed out', async () => {
  await openSheet();
  const link = await mailedLink('ada@lumora.example');
  const letGo = holdAnswer();
  act(() => deliverMagicLinkToken(link));
  await waitFor(() =>
    expect(fetch).toHaveBeenLastCalledWith(expect.stringContaining(link), expect.anything()),
  );
  press('auth-modal-close');
  await letGo();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(state().status).toBe('unauthenticated');
  expect(hasSession()).toBe(false);
});

test('a code that no longer works leads back to the address, with the reason', async () => {
  await openSheet();
  const code = await askForCode('member@lumora.example');
  conditions.current.codes = 'expired';
  type('otp-input', code);
  expect(await screen.findByTestId('auth-identifier')).toHaveProp('value', 'member@lumora.example');
  expect(screen.getByText('This code has expired. Get a new one.')).toBeOnTheScreen();
});

test('while the form waits after too many tries, Enter sends as little as its button', async () => {
  await openSheet();
  type('auth-identifier', 'member@lumora.example');
  await trouble({ kind: 'limited', retryAfter: 50, times: 1 });
  press('auth-continue');
  await waitFor(() => expect(screen.getByTestId('auth-continue')).toBeDisabled());
  await waitFor(() => expect(screen.getByTestId('auth-continue')).not.toBeBusy());
  fireEvent(screen.getByTestId('auth-identifier'), 'submitEditing');
  expect(screen.getByTestId('auth-continue')).not.toBeBusy();
});

test('what is typed as a number is judged as one, however short', async () => {
  await openSheet();
  press('auth-continue-with-phone');
  type('auth-phone-number', '151');
  press('auth-phone-send-whatsapp');
  await screen.findByText(t('en', 'validation.identifier.errors.phoneTooShort'));
});

test('without a password, an account is connected by a code that nobody has to ask for', async () => {
  const { linkToken, hasPassword } = linkNeeded('mail-only@lumora.example')!;
  const callback = { kind: 'link_required', provider: 'google', linkToken, hasPassword, state: 's' } as const;
  stashResumableOAuthOutcome(callback);
  await openSheet('auth-link-verify-code');
  const letGo = holdAnswer();
  press('auth-link-resend-code');
  await waitFor(() => expect(screen.getByTestId('auth-link-verify-code')).toBeBusy());
  await letGo();
  await waitFor(() => expect(screen.getByTestId('auth-link-verify-code')).not.toBeBusy());
  type('otp-input', (await lastMessage()).code);
  press('auth-link-verify-code');
  await screen.findByTestId('auth-done');
});

test('whoever does not know the device chooses a name first, and then secures the account', async () => {
  const app = await openSheet();
  const code = await askForCode('elsewhere@lumora.example');
  memberFor('elsewhere@lumora.example').member.username = null;
  type('otp-input', code);
  fireEvent.press(await screen.findByTestId('auth-new-device-secure'));
  fireEvent.press(await screen.findByText('Skip for now'));
  press('auth-done');
  await screen.findByText('Another page');
  expect(app.getPathname()).toBe('/en/settings/security/password');
  expect(told.mock.calls.flat()).toEqual(['signed in', 'closed']);
});
