import { backend } from '../../../backend/app';
import type { LiveAuth } from '../../core/session/authContext';
import { registerLumoraIdentity } from '../../core/app/appIdentity';
import { clearSession } from '../../core/session/sessionCookie';
import { asyncStore } from '../../device/asyncStore';
import { registerSessionTransferLauncher } from '../../navigation/sessionTransferLinks';
import { takeTransferReturns } from './transferReturns';
import { startSessionTransfer } from './transferStart';
import { PENDING_TTL_MS, PROGRESS_KEY, readPendingTransfer, readTransferProgress } from './transferStore';

const launch = jest.fn(async (_: { data: string }) => {});
const control = (method: string, path: string, body: object) =>
  backend.request(`/__control${path}`, {
    method,
    body: JSON.stringify(body),
    headers: { 'Content-Type': 'application/json' },
  });

beforeEach(async () => {
  registerSessionTransferLauncher(launch);
  const identity = {
    package: 'com.tavorina.movieslumora',
    legalSet: 's',
    termsLabel: 't',
    privacyLabel: 'p',
  };
  registerLumoraIdentity({ ...identity, noticePostal: '' });
  await control('PATCH', '/accounts', { transferOffered: true });
  await asyncStore.removeItem(PROGRESS_KEY);
  launch.mockReset().mockResolvedValue(undefined);
  jest.useRealTimers();
});

const launched = () => new URL(launch.mock.lastCall?.[0].data ?? '').searchParams;

test('the older app is asked three times at most, and not while it may still answer', async () => {
  let now = Date.now();
  jest.spyOn(Date, 'now').mockImplementation(() => now);
  const starts = [];
  for (const wait of [0, PENDING_TTL_MS, 1, PENDING_TTL_MS + 1, PENDING_TTL_MS + 1]) {
    now += wait;
    starts.push(await startSessionTransfer());
  }
  expect(starts).toEqual(['launched', 'skipped', 'launched', 'launched', 'skipped']);
  expect(await readTransferProgress()).toEqual({ attempts: 3, done: false });
  now += PENDING_TTL_MS + 1;
  expect(await readPendingTransfer()).toBeNull();
});

test.each([
  ['absent', { code: 'ERR_PACKAGE_NOT_FOUND' }, { attempts: 1, done: true }],
  ['absent', { message: 'No Activity found to handle Intent' }, { attempts: 1, done: true }],
  ['failed', { message: 'busy' }, { attempts: 1, done: false }],
])('an older app that is %s gives nothing', async (result, failure, progress) => {
  launch.mockRejectedValue(failure);
  expect(await startSessionTransfer()).toBe(result);
  expect(await readTransferProgress()).toEqual(progress);
  expect(await readPendingTransfer()).toBeNull();
});

test('whoever begins to sign in by hand is left alone, and the start is not counted', async () => {
  const answers = [true, true, false];
  expect(await startSessionTransfer(() => answers.shift() ?? false)).toBe('skipped');
  expect(launch).not.toHaveBeenCalled();
  expect(await readTransferProgress()).toEqual({ attempts: 0, done: false });
});

test('only the answer to our own question signs in, once', async () => {
  await clearSession();
  await startSessionTransfer();
  const state = launched().get('state') ?? '';
  const { code } = await (
    await control('POST', '/session-transfer', { challenge: launched().get('challenge') })
  ).json();

  let live: LiveAuth = { status: 'unauthenticated', forcedAction: null, user: null };
  const auth = {
    readLiveAuth: () => live,
    completeLogin: async () => {
      live = { ...live, status: 'authenticated' };
    },
  };
  const answer = { kind: 'code', code, state } as const;
  expect(await takeTransferReturns([{ ...answer, state: 'somebody-elses-state' }], auth)).toBe('ignored');
  expect(await takeTransferReturns([answer], auth)).toBe('signedIn');
  expect(await takeTransferReturns([answer], auth)).toBe('ignored');
  expect(await readTransferProgress()).toEqual({ attempts: 1, done: true });
  expect(await startSessionTransfer()).toBe('skipped');
});
