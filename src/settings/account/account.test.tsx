import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Alert, AppState, Text } from 'react-native';

import { lastMessage } from '../../../tools/jest/control';
import { InApp } from '../../../tools/jest/inApp';
import { signIn } from '../../../tools/jest/session';
import { securityOf } from '../../../backend/auth/accounts';
import { AuthProvider } from '../../auth/AuthProvider';
import { currentScheduledDeletion } from '../../auth/gates/scheduledDeletion';
import { useAuth } from '../../core/session/authContext';
import { PasswordRoute } from '../security/securityRoutes';
import { encodeDeletionReason } from './deletion/deletionReasons';
import { DeleteAccountRoute, EmailsRoute, ProfileRoute } from './accountRoutes';

const Signed = ({ children }: { children: ReactNode }) => (
  <AuthProvider locale="en" navigate={() => undefined}>
    <InApp>{children}</InApp>
  </AuthProvider>
);

const press = async (name: string) => fireEvent.press(await screen.findByRole('button', { name }));

test('an account goes after the password, the code and a last word, and its member is signed out', async () => {
  const member = await signIn();
  securityOf(member).password = 'Lumora-1';
  member.hasPassword = true;
  render(<DeleteAccountRoute />, { wrapper: Signed });
  await press('Continue');
  const password = await screen.findByLabelText('Your password');
  fireEvent.changeText(password, 'wrong');
  await press('Send me a code');
  await screen.findByText('That password is not right');
  fireEvent.changeText(password, 'Lumora-1');
  await press('Send me a code');

  await screen.findByText('We sent a code to me***@lumora.example.');
  const { code } = await lastMessage();
  fireEvent.changeText(screen.getByTestId('delete-code-input'), code.toLowerCase());
  await press('Continue');
  fireEvent.press(await screen.findByRole('checkbox', { name: 'I worry about my privacy' }));
  jest.spyOn(Alert, 'alert').mockImplementation((_title, _text, buttons) => buttons?.at(-1)?.onPress?.());
  await act(() => press('Delete my account'));

  await screen.findByTestId('account-deletion-scheduled');
  screen.getByText('30 days remaining');
  screen.getByTestId('deletion-scheduled-sign-in');
  expect(currentScheduledDeletion()?.scheduledFor).toBe(member.deletionAt);
});

test.each([
  ['nothing', [], '  ', {}],
  ['words alone', [], ' Bye ', { reasonText: 'Bye' }],
  [
    'all that was ticked, in the list’s order',
    ['b', 'a'],
    'Bye',
    { reasonCode: 'a1', reasonText: 'A; B; Bye' },
  ],
])('a reason can be %s', (_, selected, words, sent) => {
  const categories = [
    { code: 'a', label: 'A', reasons: [{ code: 'a1' }, { code: 'a2' }] },
    { code: 'b', label: 'B', reasons: [] },
  ];
  expect(encodeDeletionReason(categories, selected, words)).toEqual(sent);
});

test('who fetches the code from the mail app finds the open card again, also without a network', async () => {
  await signIn();
  render(<EmailsRoute />, { wrapper: Signed });
  await press('Add email address');
  fireEvent.changeText(screen.getByTestId('contact-add-value'), 'second@lumora.example');
  await press('Send code');
  await screen.findByText('Verification code sent to se***@lumora.example');

  jest.mocked(fetch).mockRejectedValueOnce(new TypeError('Network request failed'));
  const hear = jest.mocked(AppState.addEventListener).mock.calls.filter(([event]) => event === 'change');
  act(() => hear.forEach(([, listener]) => listener('active')));
  await screen.findByRole('button', { name: 'Try again' });
  fireEvent.changeText(screen.getByTestId('contact-add-code'), (await lastMessage()).code);
  await press('Verify');
  await screen.findByText('se***@lumora.example');
});

const type = async (label: string, text: string) =>
  fireEvent.changeText(await screen.findByLabelText(label), text);

test.each([
  {
    what: 'names',
    Page: ProfileRoute,
    async save() {
      await type('Display name', 'Robin');
      await press('Save');
    },
    expected: { displayName: 'Robin' },
  },
  {
    what: 'a username',
    Page: ProfileRoute,
    async save() {
      await press('Change username');
      await type('Username', 'robin_reads');
      await screen.findByRole('button', { name: 'Change username', disabled: false });
      await press('Change username');
    },
    expected: { username: 'robin_reads' },
  },
  {
    what: 'a first password',
    Page: PasswordRoute,
    async save() {
      await type('Password', 'Lumora-12');
      await type('Confirm password', 'Lumora-12');
      await press('Set password');
    },
    expected: { hasPassword: true },
  },
  {
    what: 'an address',
    Page: EmailsRoute,
    async save() {
      await press('Add email address');
      await type('Email address', 'second@lumora.example');
      await press('Send code');
      await screen.findByLabelText('Verification code');
      await type('Verification code', (await lastMessage()).code);
      await press('Verify');
    },
    expected: { emails: [{}, {}] },
  },
])('the app knows $what that landed after its page was left', async ({ Page, save, expected }) => {
  await signIn();
  const Elsewhere = () => <Text testID="member">{JSON.stringify(useAuth().user)}</Text>;
  const { rerender } = render(<Page />, { wrapper: Signed });
  await save();
  rerender(<Elsewhere />);
  const member = () => JSON.parse(screen.getByTestId('member').props.children);
  expect(member()).not.toMatchObject(expected);
  await waitFor(() => expect(member()).toMatchObject(expected));
});
