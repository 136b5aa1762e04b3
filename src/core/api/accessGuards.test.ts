import { trouble } from '../../../tools/jest/control';
import { holdSession } from '../../../tools/jest/session';
import {
  registerOnAccountSuspended,
  registerOnForcedAction,
  registerOnIpBlocked,
  registerOnUnauthorized,
  registerSessionRecovery,
  unauthorizedWasReported,
} from './accessGuards';
import { api, type ApiRequestOptions } from './apiClient';
import { probeReachability } from './reachability';
import { registerTransportListener } from './transportListener';

const told = jest.fn();

const refuse = (error: object) => trouble({ kind: 'error', ...error });

async function ask(error: object, options?: ApiRequestOptions) {
  await refuse(error);
  await expect(api('/anything', options)).rejects.toMatchObject(error);
}

beforeEach(async () => {
  told.mockClear();
  await holdSession('secret');
  registerOnUnauthorized(() => told('signed out'));
  registerOnForcedAction(told);
  registerOnIpBlocked((message) => told('blocked', message));
  registerOnAccountSuspended((message) => told('suspended', message));
});

test('a forced action speaks once until another one comes', async () => {
  const [terms, email] = ['consent.acceptance.required', 'auth.email.verification.required'];
  for (const errorCode of [terms, terms, email, terms]) await ask({ status: 403, errorCode });
  expect(told.mock.calls.flat()).toEqual([terms, email, terms]);
});

test('IP blocks speak every other second, a suspension once', async () => {
  const clock = jest.spyOn(Date, 'now');
  for (const now of [10_000, 11_500, 12_500]) {
    clock.mockReturnValue(now);
    await ask({ status: 403, message: 'Your IP address has been blocked' });
    await ask({ status: 403, errorCode: 'ACCOUNT_SUSPENDED', message: 'Rules' });
  }
  clock.mockRestore();
  expect(told.mock.calls.map(([what]) => what)).toEqual(['blocked', 'suspended', 'blocked']);
});

test.each([
  ['an expired session', { status: 401 }, { suppressUnauthorized: true }],
  ['a request without the session', { status: 401 }, { auth: false }],
  ['a forced action', { status: 403, errorCode: 'account.pending.deletion' }, { suppressForcedAction: true }],
  ['any refusal', { status: 403, errorCode: 'IP_BLOCKED' }, { silentRefusal: true }],
])('%s is the caller’s alone when it says so', async (_, error, options) => {
  await ask(error, options);
  expect(told).not.toHaveBeenCalled();
  expect(unauthorizedWasReported()).toBe(false);
});

test('a renewed session replays the call once', async () => {
  await refuse({ status: 401, times: 1 });
  registerSessionRecovery(async () => {
    await holdSession('renewed');
    return 'recovered';
  });
  const seen: number[] = [];
  await api('/health', { onResponse: ({ status }) => seen.push(status) });
  expect(seen).toEqual([200]);
  expect(jest.mocked(fetch).mock.lastCall?.[1]?.headers).toMatchObject({ Cookie: 'TAVORIN_SESSION=renewed' });

  await refuse({ status: 401 });
  registerSessionRecovery(async () => 'transient');
  await expect(api('/health')).rejects.toMatchObject({ name: 'NetworkError' });
  registerSessionRecovery(null);
});

test('any answer proves that the backend can be reached', async () => {
  const outcomes = jest.fn();
  registerTransportListener(outcomes);
  await refuse({ status: 503 });
  expect(await probeReachability()).toBe(true);
  expect(jest.mocked(fetch).mock.lastCall?.[1]?.headers).toEqual({ Accept: 'application/json' });
  expect(outcomes.mock.calls).toEqual([['success']]);
  jest.mocked(fetch).mockRejectedValueOnce(new TypeError('Cut'));
  expect(await probeReachability()).toBe(false);
  expect(outcomes).toHaveBeenCalledTimes(1);
  registerTransportListener(null);
});
