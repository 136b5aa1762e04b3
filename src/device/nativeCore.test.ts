import { Platform } from 'react-native';

type Bridge = typeof import('./nativeCore');

function bridgeWith(nativeCore?: Record<string, unknown>, apiLevel = 34): Bridge {
  Object.defineProperty(Platform, 'Version', { value: apiLevel, configurable: true });
  Object.assign(globalThis.expo.modules, { TavorinNativeCore: nativeCore });
  let bridge: Bridge | undefined;
  jest.isolateModules(() => {
    bridge = jest.requireActual<Bridge>('./nativeCore');
  });
  if (!bridge) throw new Error('the bridge did not load');
  return bridge;
}

test('a build without the native half gets a fixed answer from every call', async () => {
  const bridge = bridgeWith();
  expect(bridge.isCookieJarAvailable()).toBe(false);
  expect(bridge.configureCookieJar('https://a.example', 'S', ['/x'])).toBe(false);
  expect(bridge.readCapturedCookie()).toBeNull();
  expect(bridge.takeRestoredScreen()).toBeNull();
  expect(bridge.isPackageInstalled('com.dv.adm')).toBeNull();
  expect(bridge.processToken()).toBeNull();
  expect(await bridge.checkStoreUpdate()).toEqual(bridge.NO_STORE_UPDATE);
  expect(await bridge.startStoreUpdate('flexible')).toBe('unavailable');
  expect(await bridge.completeStoreUpdate()).toBe(false);
  expect(await bridge.pauseHostIfActivityNotResumed()).toBe('unavailable');
  expect(await bridge.googleIdToken('client', 'nonce')).toEqual({ status: 'unavailable' });
  expect(() => bridge.addMemoryTrimListener(jest.fn()).remove()).not.toThrow();
});

test('only a phone with a language for each app is asked for it', () => {
  const writeAppLanguage = jest.fn(() => true);
  const nativeCore = { readAppLanguage: () => 'de', writeAppLanguage };
  const older = bridgeWith(nativeCore, 32);
  expect([older.isAppLanguageAvailable(), older.readAppLanguage(), older.writeAppLanguage('de')]).toEqual([
    false,
    null,
    false,
  ]);
  expect(writeAppLanguage).not.toHaveBeenCalled();
  const newer = bridgeWith(nativeCore, 33);
  expect([newer.readAppLanguage(), newer.writeAppLanguage(null)]).toEqual(['de', true]);
});

test.each([
  ['ok without a token', { status: 'ok', idToken: '' }, { status: 'failed' }],
  [
    'an odd refusal',
    { status: 'denied', errorClass: 7, errorType: 't' },
    { status: 'failed', errorType: 't' },
  ],
  ['cancelled', { status: 'cancelled', errorClass: 'a.B' }, { status: 'cancelled', errorClass: 'a.B' }],
  ['a token', { status: 'ok', idToken: 'x' }, { status: 'ok', idToken: 'x' }],
  ['nothing', undefined, { status: 'failed' }],
])('a sign-in answer is narrowed: %s', async (_, answer, expected) => {
  const googleIdToken = jest.fn(async () => answer);
  const bridge = bridgeWith({ googleIdToken });
  expect(await bridge.googleIdToken('client', 'nonce')).toEqual(expected);
  expect(await bridge.googleIdToken('  ', 'nonce')).toEqual({ status: 'unavailable' });
  expect(googleIdToken).toHaveBeenCalledTimes(1);
});

test('odd answers about the phone count as none', async () => {
  const heard = jest.fn();
  let trim: (event: { level: string }) => void = () => {};
  const bridge = bridgeWith({
    simCountry: () => 'de',
    displayName: () => '',
    memoryState: () => ({ lowMemory: true, availBytes: NaN, thresholdBytes: 1 }),
    checkStoreUpdate: async () => ({ available: true }),
    addListener: (_event: string, listener: typeof trim) => {
      trim = listener;
      return { remove() {} };
    },
  });
  expect([bridge.simCountry(), bridge.displayName('de', 'language', 'en'), bridge.memoryState()]).toEqual([
    null,
    null,
    null,
  ]);
  expect(await bridge.checkStoreUpdate()).toEqual({ ...bridge.NO_STORE_UPDATE, available: true });
  bridge.addMemoryTrimListener(heard);
  trim({ level: 'moderate' });
  trim({ level: 'complete' });
  expect(heard.mock.calls).toEqual([[{ level: 'complete' }]]);
});
