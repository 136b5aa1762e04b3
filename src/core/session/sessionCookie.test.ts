import { AppState } from 'react-native';

import type { ErrorSink } from '../logger';

const KEY = 'tavorin.session.cookie';

type Session = typeof import('./sessionCookie');
type KeyStore = jest.Mocked<typeof import('expo-secure-store')>;

/** The app as a process starts it: fresh state, and what the device kept. */
function startProcess({ stored, nativeCore }: { stored?: string; nativeCore?: object } = {}) {
  Object.assign(globalThis.expo.modules, { TavorinNativeCore: nativeCore });
  const reported = jest.fn<void, Parameters<ErrorSink>>();
  let started: { session: Session; keyStore: KeyStore } | undefined;
  jest.isolateModules(() => {
    jest.requireActual<typeof import('../logger')>('../logger').setErrorSink(reported);
    started = {
      session: jest.requireActual<Session>('./sessionCookie'),
      keyStore: jest.requireMock<KeyStore>('expo-secure-store'),
    };
  });
  if (!started) throw new Error('the session did not load');
  if (stored !== undefined) started.keyStore.setItem(KEY, stored);
  return { ...started, reported };
}

function coreThatCaptures(value: string | null) {
  return {
    configure: jest.fn(() => true),
    readCapturedCookie: jest.fn(() => value),
    clearCapturedCookie: jest.fn(),
  };
}

beforeEach(() => {
  AppState.currentState = 'active';
});

test.each([
  ['kept', ' abc ', 'TAVORIN_SESSION=abc'],
  ['blank', '  ', null],
  ['absent', undefined, null],
])('a stored session that is %s', async (_, stored, header) => {
  const { session } = startProcess({ stored });
  await session.ready();
  expect(session.sessionCookieHeader()).toBe(header);
});

test('a harvest keeps the cookie for the next start, and an older read never replaces it', async () => {
  const nativeCore = coreThatCaptures('new');
  const { keyStore, session } = startProcess({ stored: 'old', nativeCore });
  const reading = session.ready();
  expect(await session.harvestAfterAuth()).toBe(true);
  await reading;
  await session.ready();
  expect(session.sessionCookieHeader()).toBe('TAVORIN_SESSION=new');
  expect(keyStore.getItem(KEY)).toBe('new');
  expect(nativeCore.clearCapturedCookie).toHaveBeenCalled();
});

test('a read that began before signing out does not sign in again', async () => {
  const { session } = startProcess({ stored: 'old' });
  const reading = session.ready();
  await session.clearSession();
  await reading;
  expect(session.hasSession()).toBe(false);
});

test('the third failed read in the foreground gives up and says so once; sign-in still works', async () => {
  const nativeCore = coreThatCaptures('new');
  const { keyStore, reported, session } = startProcess({ nativeCore });
  keyStore.getItemAsync.mockRejectedValue(new Error('damaged'));

  AppState.currentState = 'background';
  for (let reads = 0; reads < 4; reads += 1) await session.ready();
  expect(session.sessionReadFailed()).toBe(true);

  AppState.currentState = 'active';
  await session.ready();
  await session.ready();
  expect(session.sessionReadFailed()).toBe(false);
  const givingUp = reported.mock.calls.filter(([, message]) =>
    message.startsWith('the persisted session cannot'),
  );
  expect(givingUp).toHaveLength(1);

  expect(nativeCore.configure).toHaveBeenCalledWith(
    session.API_ORIGIN,
    'TAVORIN_SESSION',
    expect.arrayContaining(['/api/v1/auth/magic-link/verify']),
  );
  expect(await session.harvestAfterAuth()).toBe(true);
  expect(session.hasSession()).toBe(true);
});

test('a jar that throws costs nobody their session', async () => {
  const nativeCore = {
    ...coreThatCaptures(null),
    configure() {
      throw new Error('no');
    },
  };
  const { session } = startProcess({ stored: 'abc', nativeCore });
  await session.ready();
  expect(session.hasSession()).toBe(true);
  expect(session.sessionReadFailed()).toBe(false);
});

test('the jar is not emptied under a sign-in', async () => {
  const nativeCore = coreThatCaptures('new');
  const { session } = startProcess({ nativeCore });
  const ends = [session.beginSessionMint(), session.beginSessionMint()];
  ends[0]?.();
  ends[0]?.();
  await session.purgeNativeJar();
  expect(nativeCore.clearCapturedCookie).not.toHaveBeenCalled();
  ends[1]?.();
  await session.purgeNativeJar();
  expect(nativeCore.clearCapturedCookie).toHaveBeenCalledTimes(1);
});

test('a stored session that cannot be deleted is blanked, and the truth is told when neither works', async () => {
  const { keyStore, session } = startProcess({ stored: 'abc' });
  keyStore.deleteItemAsync.mockRejectedValue(new Error('no'));
  expect(await session.clearSession()).toBe(true);
  expect(keyStore.getItem(KEY)).toBe('');
  keyStore.setItemAsync.mockRejectedValue(new Error('no'));
  expect(await session.clearSession()).toBe(false);
});

test.each([
  ['https://api.example/api/v1/', '/api/v1/auth/token/refresh'],
  ['https://api.example', '/auth/token/refresh'],
])('request paths under %s', (base, last) => {
  expect(startProcess().session.sessionMintRequestPaths(base).at(-1)).toBe(last);
});
