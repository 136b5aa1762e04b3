import type { AsyncStorageStatic } from '@react-native-async-storage/async-storage';

const KEY = 'tavorin:playback-device-id';

type Identity = typeof import('./deviceIdentity');

function startProcess(stored?: string) {
  let started: { identity: Identity; store: jest.Mocked<AsyncStorageStatic> } | undefined;
  jest.isolateModules(() => {
    started = {
      identity: jest.requireActual<Identity>('./deviceIdentity'),
      store: jest.requireMock<jest.Mocked<AsyncStorageStatic>>('@react-native-async-storage/async-storage'),
    };
  });
  if (!started) throw new Error('the identity did not load');
  if (stored !== undefined) void started.store.setItem(KEY, stored);
  return started;
}

test('a new device makes one id, also for callers that ask at the same time', async () => {
  const { identity, store } = startProcess();
  const ids = await Promise.all([identity.getPlaybackDeviceId(), identity.getPlaybackDeviceId()]);
  expect(ids[0]).toHaveLength(36);
  expect(ids[1]).toBe(ids[0]);
  expect(await store.getItem(KEY)).toBe(ids[0]);
});

test.each([
  ['a plain id', 'plain-id-1', 'plain-id-1'],
  ['a signed token, split at its last separator', ' pay_load_signature ', 'pay_load'],
])('%s is read', async (_, stored, id) => {
  expect(await startProcess(stored).identity.getPlaybackDeviceId()).toBe(id);
});

test.each([
  ['without a payload', '_signature'],
  ['without a signature', 'payload_'],
  ['too short', 'short12'],
  ['too long', 'x'.repeat(129)],
])('a stored value %s is replaced', async (_, stored) => {
  const { identity, store } = startProcess(stored);
  const id = await identity.getPlaybackDeviceId();
  expect(id).toHaveLength(36);
  expect(await store.getItem(KEY)).toBe(id);
});

test('a plain id never replaces a signed token, not even one that can’t be read', async () => {
  const { identity, store } = startProcess('short_signature');
  store.getItem.mockRejectedValueOnce(new Error('busy')).mockRejectedValueOnce(new Error('busy'));
  expect(await identity.getPlaybackDeviceId()).toHaveLength(36);
  expect(await store.getItem(KEY)).toBe('short_signature');
  expect(await identity.getPlaybackDeviceId()).toBeNull();
  expect(await store.getItem(KEY)).toBe('short_signature');
});

test('an id that can’t be written serves this launch from the second call on', async () => {
  const { identity, store } = startProcess();
  store.setItem.mockRejectedValueOnce(new Error('full'));
  expect(await identity.getPlaybackDeviceId()).toBeNull();
  expect(await identity.getPlaybackDeviceId()).toHaveLength(36);
});
