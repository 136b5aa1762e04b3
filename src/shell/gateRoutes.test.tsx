/*
 * Takes members through the gate screens, with a small router and the test backend. A test signs
 * in, sets what the backend demands or breaks, opens the app at /en and acts until the gate is
 * left. Demands come before openApp, so that the app meets them as it starts; a fault is set just
 * before the request it should hit.
 */
import { fireEvent, waitFor } from '@testing-library/react-native';
import { router, Slot } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import type { ReactNode } from 'react';
import { Text } from 'react-native';

import { backend } from '../../backend/app';
import { lastMessage } from '../../tools/jest/control';
import { InApp } from '../../tools/jest/inApp';
import { signIn } from '../../tools/jest/session';
import { AuthProvider } from '../auth/AuthProvider';
import { clearSession } from '../core/session/sessionCookie';
import { ChangePasswordRoute, DeletionStatusRoute, VerifyEmailRoute } from './gateRoutes';
import { NoticeProvider } from './notices/NoticeProvider';

/** The gate over all screens stands above their notices, and needs the member there. */
const Signed = ({ children }: { children: ReactNode }) => (
  <AuthProvider locale="en" navigate={(path) => router.navigate(path)}>
    <InApp>{children}</InApp>
  </AuthProvider>
);

const Screens = () => (
  <NoticeProvider locale="en">
    <Slot />
  </NoticeProvider>
);

/**
 * The home route is a bare text at the place the gates' exit leads to, so finding 'Home' means
 * that the gate has been left.
 */
function openApp() {
  return renderRouter(
    {
      _layout: Screens,
      '[locale]/(tabs)/(home)/index': () => <Text>Home</Text>,
      '[locale]/auth/change-password': ChangePasswordRoute,
      '[locale]/auth/verify-email': VerifyEmailRoute,
      '[locale]/account/deletion-status': DeletionStatusRoute,
    },
    { initialUrl: '/en', wrapper: Signed },
  );
}

const control = (method: string, path: string, body: object) =>
  backend.request(`/__control${path}`, {
    method,
    body: JSON.stringify(body),
    headers: { 'Content-Type': 'application/json' },
  });
const demand = (code: string) => control('PATCH', '/accounts', { demand: code });
/**
 * Fails a single request to the path; the next one gets through, which is what the retries below
 * rely on.
 */
const breakOnce = (path: string) => control('POST', '/faults', { kind: 'broken', path, times: 1 });
/**
 * Waits for the button to appear, so steps can follow each other without waits of their own.
 */
const press = async (name: string) => fireEvent.press(await screen.findByRole('button', { name }));
/**
 * Compares only the end of the path, so the host, a prefix and the query make no difference.
 */
const requests = (path: string) =>
  jest.mocked(fetch).mock.calls.filter(([url]) => new URL(String(url)).pathname.endsWith(path)).length;

// A session left by one test would otherwise sign the next one in.
beforeEach(clearSession);

test('a demanded password is refused at its fields, then taken, and the member is home', async () => {
  await signIn();
  await demand('auth.password.change.required');
  const app = openApp();
  const type = (field: string, text: string) => fireEvent.changeText(screen.getByLabelText(field), text);

  await screen.findByLabelText('New Password');
  type('Current Password', 'whatever');
  type('New Password', 'longEnough1');
  type('Confirm New Password', 'other');
  await press('Change Password');
  await screen.findByText("The two passwords don't match");
  type('Confirm New Password', 'longEnough1');
  await press('Change Password');
  // Presses the button again under its busy label, while the change is still running.
  await press('Changing password...');
  await screen.findByText('Home');
  // Route groups in brackets don't show in an address, so the home tab under [locale] is plain
  // '/en'.
  expect(app.getPathname()).toBe('/en');
  // The button is pressed three times in all, and exactly two requests may come of it.
  expect(requests('/auth/password/change')).toBe(2);
});

test('a code that is too short is never sent, and the right one leads home', async () => {
  await signIn();
  await demand('auth.email.verification.required');
  openApp();
  await press('Resend code');
  await screen.findByText('Verification code resent');
  // Read after the notice of the resend, so that the last message is the one with the current
  // code.
  const { code } = await lastMessage();

  // Drops the first digit: a code like 123456 would be typed as 23456, five digits where six are
  // needed.
  fireEvent.changeText(screen.getByTestId('otp-input'), code.slice(1));
  await press('Verify email');
  await screen.findByText('Please enter all 6 digits');
  fireEvent.changeText(screen.getByTestId('otp-input'), code);
  await press('Verify email');
  await press('Continue');
  await screen.findByText('Home');
  // Two presses but one request: the short code was stopped in the app.
  expect(requests('/auth/verification/verify-code')).toBe(1);
});

test('a deletion can be taken back, also after its state could not be read at first', async () => {
  await signIn();
  await demand('account.pending.deletion');
  // Set before the app opens, so that the first reading of the state fails and 'Try again' has
  // something to mend.
  await breakOnce('/user/account/delete/status');
  openApp();
  await press('Try again');
  await screen.findByText('30 days remaining');
  await press('Cancel the deletion');
  await screen.findByText('Home');
});

test('accepted terms open the app, and a member who could not be read again can go on', async () => {
  // Takes the consent back before the app opens, so that the gate is there from the start.
  Object.assign(await signIn(), { termsAcceptedAt: null, ageConfirmed: false });
  openApp();
  await screen.findByText('Accept Terms & Privacy Policy');
  for (const box of screen.getAllByRole('checkbox')) fireEvent.press(box);
  // Set only once the gate is up. Earlier, the fault would be used up by the reading at the start
  // instead of the one after the consent.
  await breakOnce('/auth/me');
  await press('Accept & Continue');
  await screen.findByText('Something broke');
  await press('Accept & Continue');
  await waitFor(() => expect(screen.queryByTestId('consent-gate')).toBeNull());
});
