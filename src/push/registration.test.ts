/*
 * Exercises the push registration against the test backend, with a made-up phone in place of the
 * platform's port. Each test starts with `aPhone`, which installs the port and so also drops the
 * requests remembered from the test before. The tests change the phone's answers in place and then
 * compare the returned state, or the tokens that the backend holds, with what the member chose.
 */
import { backend } from '../../backend/app';
import { signIn } from '../../tools/jest/session';
import { notifySessionReset } from '../core/session/sessionReset';
import { asyncStore } from '../device/asyncStore';
import type { PushPermission, PushPort } from './pushPort';
import {
  disablePush,
  enablePush,
  PUSH_DEVICE_ID_KEY,
  pushEnabledKey,
  readPushState,
  setPushPort,
  syncPushRegistration,
  unregisterPushBeforeSignOut,
  watchPushTokenRotation,
} from './registration';

/** A phone whose answers a test changes. */
function aPhone() {
  const listeners = new Set<(token: string) => void>();
  const phone = {
    permission: 'granted' as PushPermission,
    answer: 'granted' as PushPermission,
    token: 'first' as string | Error,
    renew(token: string) {
      // The token changes before the listeners hear of it, so a later `getToken` agrees with the
      // event.
      phone.token = token;
      for (const listener of listeners) listener(token);
    },
  };
  const port: PushPort = {
    platform: 'android',
    deviceName: 'Test phone',
    getPermission: async () => phone.permission,
    // Answering the prompt also changes the permission, so a later `getPermission` sees the new
    // answer, as it would on a phone.
    requestPermission: async () => (phone.permission = phone.answer),
    async getToken() {
      if (phone.token instanceof Error) throw phone.token;
      return phone.token;
    },
    ensureChannel: async () => {},
    onTokenChange(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
  setPushPort(port);
  return phone;
}

const tokensOf = async (userId: string): Promise<string[]> =>
  (await backend.request(`/__control/members/${userId}/push-devices`)).json();

/**
 * Nobody can await the work that a renewed token starts, so the tests wait 50 ms for it.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 50));

test('a member turns messages on, gets them under the renewed token, and none after signing out', async () => {
  const phone = aPhone();
  const { userId } = await signIn();
  // Makes `enablePush` go through the prompt, which this phone answers with `granted`.
  phone.permission = 'undetermined';

  expect(await enablePush(userId)).toMatchObject({ kind: 'on' });
  expect(await readPushState()).toMatchObject({ kind: 'on' });
  const stop = watchPushTokenRotation(userId);
  phone.renew('second');
  await settled();
  expect(await tokensOf(userId)).toEqual(['second']);

  // Comes before the session reset because the deletion needs a session that still works.
  await unregisterPushBeforeSignOut();
  expect(await tokensOf(userId)).toEqual([]);
  stop();
  notifySessionReset();

  // The member's choice survived the reset, so the sync registers without a new `enablePush`,
  // under the token that the phone holds by now.
  await syncPushRegistration(userId);
  expect(await tokensOf(userId)).toEqual(['second']);
});

test('two presses register once, and messages turned off meanwhile stay off', async () => {
  const phone = aPhone();
  const { userId } = await signIn('two@lumora.example');
  // Both calls have the same token and epoch, so the second joins the first one's request and gets
  // the same device id.
  const [first, second] = await Promise.all([enablePush(userId), enablePush(userId)]);
  expect(first).toEqual(second);
  expect(await tokensOf(userId)).toEqual(['first']);

  const stop = watchPushTokenRotation(userId);
  phone.renew('late');
  // The work on the new token has already begun, so the second look at the member's choice, after
  // the registration, may be what catches this.
  await asyncStore.removeItem(pushEnabledKey(userId));
  await settled();
  stop();
  expect(await tokensOf(userId)).not.toContain('late');
  const id = (await asyncStore.getItem(PUSH_DEVICE_ID_KEY)) ?? '';
  expect(await disablePush(id, userId)).toEqual({ kind: 'off' });
  expect(await tokensOf(userId)).toEqual([]);
});

test('a sign-out during the registration leaves no device behind', async () => {
  aPhone();
  const { userId } = await signIn('hasty@lumora.example');
  const enabling = enablePush(userId);
  await Promise.resolve();
  // Lets `enablePush` get under way before the sign-out starts. The outcome must be the same
  // whether its request has been sent by then or not.
  await new Promise((resolve) => setTimeout(resolve, 0));
  await unregisterPushBeforeSignOut();
  await enabling;
  expect(await tokensOf(userId)).toEqual([]);
});

// None of these cases gets as far as a request to the backend, so no member signs in.
test.each([
  ['refused once', 'undetermined', 'token', { kind: 'off', promptRefused: true }],
  ['refused for good', 'denied', 'token', { kind: 'denied' }],
  ['no Play services', 'granted', new Error('MISSING_INSTANCEID_SERVICE'), { kind: 'unavailable' }],
  ['a build without its key', 'granted', new Error('FirebaseApp is missing'), { kind: 'unavailable' }],
] as const)('%s', async (_, answer, token, state) => {
  const phone = aPhone();
  Object.assign(phone, { permission: 'undetermined', answer, token });
  expect(await enablePush('somebody')).toEqual(state);
});

test('a token that fails for now can be asked for again', async () => {
  // This text matches neither pattern for a lasting failure, so the call rejects instead of
  // answering `unavailable`.
  aPhone().token = new Error('TIMEOUT');
  await expect(enablePush('somebody')).rejects.toThrow('push token not fetched; try again');
});
