/*
 * Tests the push ask through its hook, with a fake phone in place of the real push port. What was
 * asked, claimed or still owed is kept outside the components and outlives an unmount, so each
 * test uses a member of its own and mounts twice to see what was remembered.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useEffect } from 'react';

import { InApp } from '../../../tools/jest/inApp';
import { ApiError } from '../../core/errors';
import { AuthContext, type AuthContextValue } from '../../core/session/authContext';
import { prepareOptionalModules } from '../../device/optionalModules';
import type { PushPort } from '../../push/pushPort';
import { setPushPort } from '../../push/registration';
import { useCommunityPushAsk } from './useCommunityPushAsk';

/**
 * Shared by both tests and never reset. `asked` counts the permission requests, and `answer` is
 * what the next request returns, or throws if it is an error.
 */
const phone = { asked: 0, permission: 'undetermined', answer: 'undetermined' as 'undetermined' | Error };

beforeAll(async () => {
  await prepareOptionalModules();
  setPushPort({
    platform: 'android',
    deviceName: null,
    getPermission: async () => phone.permission,
    async requestPermission() {
      phone.asked += 1;
      // Throwing here makes `enablePush` fail on its way, which is how the second test gets an
      // error into `enableFromAsk`.
      if (phone.answer instanceof Error) throw phone.answer;
      return phone.answer;
    },
    ensureChannel: async () => {},
    onTokenChange: () => () => {},
  } as unknown as PushPort);
});

function Asking({ blocked }: { blocked?: boolean }) {
  const { ask, sheet } = useCommunityPushAsk('en', { blocked });
  // `ask` changes its identity with the member, so this asks after mounting and once more for
  // another member.
  useEffect(ask, [ask]);
  return sheet;
}

const member = (userId: string) =>
  ({
    status: 'authenticated',
    user: { userId, termsAcceptedAt: 'now' },
    forcedAction: null,
  }) as AuthContextValue;

const page = (userId: string, asking = <Asking />) => (
  <AuthContext value={member(userId)}>{asking}</AuthContext>
);

test('a member is asked once, by one place at a time, and not while something else asks', async () => {
  const { rerender, unmount } = render(page('one', <Asking blocked />), { wrapper: InApp });
  // Lets pending promises settle first; without it, the sheet would be missing merely because
  // nothing had had time to open it.
  await act(async () => {});
  expect(screen.queryByText("Don't miss the good news")).toBeNull();

  // Both places ask for the same member, but `claimAsk` grants only one of them, hence the single
  // 'Not now' below.
  rerender(
    page(
      'one',
      <>
        <Asking />
        <Asking />
      </>,
    ),
  );
  await screen.findByText("Don't miss the good news");
  expect(screen.getAllByText('Not now')).toHaveLength(1);
  fireEvent.press(screen.getByText('Not now'));
  expect(screen.queryByText("Don't miss the good news")).toBeNull();
  unmount();

  render(page('one'), { wrapper: InApp });
  await act(async () => {});
  expect(screen.queryByText("Don't miss the good news")).toBeNull();
});

test('what failed because something else is owed is made up for without asking again', async () => {
  // The error code has to count as a forced action. Otherwise no retry would be noted, and the
  // second mount would open the sheet again.
  phone.answer = new ApiError({
    status: 403,
    error: 'Forbidden',
    message: 'First change your password',
    metadata: { errorCode: 'auth.password.change.required' },
  } as ConstructorParameters<typeof ApiError>[0]);
  const { unmount } = render(page('two'), { wrapper: InApp });
  fireEvent.press(await screen.findByText('Turn on notifications'));
  await screen.findByText('First change your password');
  unmount();

  phone.answer = 'undetermined';
  render(page('two'), { wrapper: InApp });
  await act(async () => {});
  // One request came from the button and one from the quiet retry. The first test never presses
  // 'Turn on notifications', so it adds none.
  expect(phone.asked).toBe(2);
  expect(screen.queryByText("Don't miss the good news")).toBeNull();
});
