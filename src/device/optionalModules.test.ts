import { NativeModules } from 'react-native';

type Optional = typeof import('./optionalModules');

function freshStart() {
  const log = { trace: jest.fn(), warn: jest.fn(), error: jest.fn() };
  let modules: Optional | undefined;
  jest.isolateModules(() => {
    jest.requireActual<typeof import('./deviceLog')>('./deviceLog').setDeviceLog(log);
    modules = jest.requireActual<Optional>('./optionalModules');
  });
  if (!modules) throw new Error('the modules did not load');
  return { ...modules, log };
}

afterEach(() => jest.restoreAllMocks());

test('the stores open once their packages are loaded', async () => {
  const { loadMMKV, loadNetInfo, prepareOptionalModules } = freshStart();
  expect(loadMMKV('home')).toBeNull();
  await Promise.all([prepareOptionalModules(), prepareOptionalModules()]);
  loadMMKV('home')?.set('plan', 'a');
  expect(loadMMKV('home')?.getString('plan')).toBe('a');
  expect(loadMMKV('ads')?.getAllKeys()).toEqual([]);
  expect(loadNetInfo()).not.toBeNull();
});

test('a build that lacks the native halves goes without, and nobody is told', async () => {
  jest.replaceProperty(NativeModules, 'NitroModules', undefined);
  jest.spyOn(NativeModules, 'RNCNetInfo', 'get').mockReturnValue(undefined);
  const { loadMMKV, loadNetInfo, log, prepareOptionalModules } = freshStart();
  await prepareOptionalModules();
  expect([loadMMKV('home'), loadNetInfo()]).toEqual([null, null]);
  expect(log.warn).not.toHaveBeenCalled();
  expect(log.error).not.toHaveBeenCalled();
});

test('the app starts without packages that take too long', async () => {
  jest.spyOn(globalThis, 'setTimeout').mockImplementation((run, _ms, ...args) => {
    run(...args);
    return 0 as never;
  });
  const { loadNetInfo, log, optionalModulesPrepared, prepareOptionalModules } = freshStart();
  await prepareOptionalModules();
  expect(optionalModulesPrepared()).toBe(true);
  expect(log.error).toHaveBeenCalledTimes(1);
  await new Promise((resolve) => setImmediate(resolve));
  expect(loadNetInfo()).toBeNull();
});
