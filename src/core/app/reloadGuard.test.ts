import { TextInput } from 'react-native';

const KEY = 'tavorin.ota-reload';
const NOW = 1_000_000_000;

type Guard = typeof import('./reloadGuard');
type KeyStore = jest.Mocked<typeof import('expo-secure-store')>;

function launch(stored?: string, token?: string) {
  Object.assign(globalThis.expo.modules, { TavorinNativeCore: token && { processToken: () => token } });
  let launched: { guard: Guard; keyStore: KeyStore } | undefined;
  jest.isolateModules(() => {
    launched = {
      guard: jest.requireActual<Guard>('./reloadGuard'),
      keyStore: jest.requireMock<KeyStore>('expo-secure-store'),
    };
  });
  if (!launched) throw new Error('the guard did not load');
  if (stored !== undefined) launched.keyStore.setItem(KEY, stored);
  return launched;
}

test('a reload waits for holds, then vetoes, presses and typing', () => {
  const { guard } = launch();
  let now = 0;
  const clock = () => now;
  const blocker = () => guard.otaReloadBlocker(clock);

  guard.noteAppPress(clock);
  const removeVeto = guard.addOtaReloadVeto(() => {
    throw new Error('cannot tell');
  });
  guard.holdOtaReload(1000, clock);
  const release = guard.holdOtaReload(undefined, clock);
  release();
  release();

  now = 999;
  expect(blocker()).toBe('hold');
  now = 1000;
  expect(blocker()).toBe('veto');
  removeVeto();
  now = 4999;
  expect(blocker()).toBe('recent-press');
  now = 5000;
  expect(blocker()).toBeNull();

  const focused = jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockImplementation(() => {
    throw new Error('cannot tell');
  });
  expect(blocker()).toBe('typing');
  focused.mockRestore();
});

const marker = (change: object) =>
  JSON.stringify({ reason: 'ota-reload', route: '/en', at: NOW, backgroundedAt: NOW, ...change });

test.each([
  ['the same process, however old', marker({ at: NOW - 600_000, process: 'a' }), 'a', true],
  ['another process, however fresh', marker({ at: NOW - 1000, process: 'b' }), 'a', false],
  ['no process, fresh', marker({ at: NOW - 59_999 }), 'a', true],
  ['a process that can’t be compared, fresh', marker({ process: 'b' }), undefined, true],
  ['no process, old', marker({ at: NOW - 60_000 }), undefined, false],
  ['the future', marker({ at: NOW + 1 }), undefined, false],
  ['no route of ours', marker({ route: 'https://a.example' }), undefined, false],
  ['broken text', '{', undefined, false],
])('a marker from %s', (_, stored, token, kept) => {
  const { guard, keyStore } = launch(stored, token);
  const boot = guard.otaReloadBoot(() => NOW);
  expect(boot !== null).toBe(kept);
  expect(keyStore.deleteItemAsync).toHaveBeenCalledWith(KEY);
  expect(guard.otaReloadBoot(() => NOW)).toBe(boot);
  expect(keyStore.getItem).toHaveBeenCalledTimes(1);
});

test('what is written before a reload is what the next launch reads', () => {
  const { guard } = launch();
  const fields = { route: '/en/explore', at: NOW, backgroundedAt: NOW };
  expect(guard.writeOtaReloadMarker(fields)).toBe(true);
  expect(guard.otaReloadBoot(() => NOW)).toEqual({ reason: 'ota-reload', ...fields });
});
