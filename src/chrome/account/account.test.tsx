/*
 * Checks the account dot, the profile path, the menu height and the sign-out flow. The hooks run
 * in small components inside SignedIn, which supplies the providers and a partly replaced auth
 * value. Notification counts, the router and the alert are replaced by spies, so the tests decide
 * when counts arrive and which button is pressed.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import * as expoRouter from 'expo-router';
import { Alert, Text } from 'react-native';

import { AuthContext, useAuth, type AuthContextValue } from '../../core/session/authContext';
import * as counts from '../../core/session/notificationCounts';
import { ThemeProvider } from '../../design/theme/ThemeProvider';
import { ToastProvider } from '../../design/toast/ToastProvider';
import { useAccountDot } from './accountDot';
import { ownProfilePath } from './accountMenuExtras';
import { accountMenuMaxHeight } from './AccountSheet';
import { useSignOutFlow } from './signOutFlow';

const member = (userId: string) => ({ status: 'authenticated' as const, user: { userId } });

/**
 * useAuth runs in SignedIn's own render, above the provider it returns, so it reads the
 * surrounding value, and auth replaces just the fields it names.
 */
function SignedIn({ auth, children }: { auth: Partial<AuthContextValue>; children: React.ReactNode }) {
  return (
    <ThemeProvider app="lumora">
      <AuthContext value={{ ...useAuth(), ...auth }}>
        <ToastProvider>{children}</ToastProvider>
      </AuthContext>
    </ThemeProvider>
  );
}

test('the dot speaks of the member who is signed in, and of nobody before', () => {
  // Holds the listener of the latest subscription, so the test can push counts by hand.
  let deliver = (_counts: counts.UnreadCounts) => {};
  jest.spyOn(counts, 'subscribeToNotificationCounts').mockImplementation((listener) => {
    deliver = listener;
    return () => {};
  });
  const Dot = () => {
    const { label, showDot, attention } = useAccountDot('en');
    return <Text>{`${label}|${showDot}|${attention}`}</Text>;
  };
  const view = (userId: string) => (
    <SignedIn auth={member(userId)}>
      <Dot />
    </SignedIn>
  );
  // Drops the label and keeps the two flags: "x|true|false" becomes "true,false".
  const said = () => screen.getByText(/\|/).props.children.split('|').slice(1).join();

  render(view('ana'));
  expect(said()).toBe('false,false');
  act(() => deliver({ count: 3, unseenCount: 0 }));
  expect(said()).toBe('true,false');
  expect(screen.getByText(/3/)).toBeOnTheScreen();
  act(() => deliver({ count: 0, unseenCount: 2 }));
  expect(said()).toBe('true,true');
  // The new member has had no delivery yet, so the counts still held for 'ana' must not show.
  screen.rerender(view('bo'));
  expect(said()).toBe('false,false');
});

// Both conditions are needed: an empty username has no page to point at, so it falls back to the
// settings path.
test.each([
  [true, 'ana', '/u/ana'],
  [true, '', '/settings/account/profile'],
  [false, 'ana', '/settings/account/profile'],
])('own profile with public pages %s, username "%s"', (memberPage, username, path) => {
  expect(ownProfilePath({ memberPage }, { username })).toBe(path);
});

// Text below normal size gives no extra height (602 at 0.85 as at 1), while scale 1.5 takes 23
// off.
test.each([
  [800, 1, 602],
  [800, 1.5, 579],
  [800, 0.85, 602],
  [200, 1, 50],
])('in a window %d high at text scale %d the menu takes %d', (height, fontScale, expected) => {
  expect(accountMenuMaxHeight({ height, topInset: 24, bottomInset: 16, fontScale })).toBe(expected);
});

test('signing out asks once, and goes home even when the backend is away', async () => {
  const router = { canDismiss: () => true, dismissAll: jest.fn(), dismissTo: jest.fn(), navigate: jest.fn() };
  jest.spyOn(expoRouter, 'useRouter').mockReturnValue({ ...expoRouter.router, ...router });
  const signOut = jest.fn().mockRejectedValue(new Error('no connection'));
  const ask = jest.spyOn(Alert, 'alert').mockImplementation();
  const results: boolean[] = [];
  const Leave = () => {
    const leave = useSignOutFlow('en');
    return <Text onPress={() => void leave().then((left) => results.push(left))}>Leave</Text>;
  };
  render(
    <SignedIn auth={{ ...member('ana'), signOut }}>
      <Leave />
    </SignedIn>,
  );
  const press = () => fireEvent.press(screen.getByText('Leave'));
  // Presses the button with this label in the latest alert. The async act lets the promises behind
  // it settle before the next expectation.
  const answer = (label: string) =>
    act(async () => ask.mock.lastCall?.[2]?.find(({ text }) => text === label)?.onPress?.());

  // The second press meets the busy flag and resolves false at once; the first stays open until
  // Cancel, which makes the two false results.
  press();
  press();
  expect(ask).toHaveBeenCalledTimes(1);
  await answer('Cancel');
  expect([results, signOut.mock.calls.length]).toEqual([[false, false], 0]);

  // A third press asks again, which shows that cancelling released the flag. signOut rejects here,
  // yet the result is true.
  press();
  await answer('Sign out');
  expect(results).toEqual([false, false, true]);
  expect(router.dismissTo).toHaveBeenCalledWith('/en/(tabs)/(home)');
  await screen.findByText("You're signed out");
});
