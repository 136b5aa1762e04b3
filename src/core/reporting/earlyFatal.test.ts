/*
 * Drives the trap through a fake platform handler and a store kept in one map, and checks what a
 * later launch would find. The order of the tests matters: `markErrorTrackingStarted` has no way
 * back, so after the second test the trap stores nothing more.
 */
import { describeFatal, installEarlyFatalTrap, markErrorTrackingStarted, takeEarlyFatal } from './earlyFatal';

const values = new Map<string, string>();
const stash = () => ({
  getString: (key: string) => values.get(key),
  set: (key: string, value: string) => void values.set(key, value),
  remove: (key: string) => void values.delete(key),
  getAllKeys: () => [...values.keys()],
});

const platformHandler = jest.fn();
let raise: (error: unknown, isFatal?: boolean) => void = platformHandler;
const handlers = {
  getGlobalHandler: () => raise,
  setGlobalHandler: (handler: typeof raise) => void (raise = handler),
};

beforeEach(() => {
  platformHandler.mockClear();
  // Without this the traps of earlier tests would stay in the chain, as each one calls the handler
  // it found.
  raise = platformHandler;
});

test('the platform still handles the error when the store fails', () => {
  const noStore = jest.fn(() => {
    throw new Error('no store');
  });
  installEarlyFatalTrap(handlers, noStore);
  raise('thrown', true);
  expect(noStore).toHaveBeenCalled();
  expect(platformHandler).toHaveBeenLastCalledWith('thrown', true);
});

test('what ends the process before reporting is up is kept for the next launch, once', () => {
  installEarlyFatalTrap(handlers, stash);
  raise(new Error('harmless'), false);
  expect(takeEarlyFatal(stash)).toBeNull();

  raise(new Error('first'), true);
  // Both errors go under one key, so the later one overwrites the first.
  raise(new TypeError('last'), true);
  expect(takeEarlyFatal(stash)).toEqual({
    name: 'TypeError',
    message: 'last',
    frame: expect.stringMatching(/^at /),
  });
  expect(takeEarlyFatal(stash)).toBeNull();

  markErrorTrackingStarted();
  raise(new Error('reported elsewhere'), true);
  expect(takeEarlyFatal(stash)).toBeNull();
  // Harmless, first, last and reported elsewhere: the platform is told of each, kept or not.
  expect(platformHandler).toHaveBeenCalledTimes(4);
});

test.each([
  ['{}', null],
  ['not json', null],
  ['{"name":"E","message":"m","frame":1}', { name: 'E', message: 'm', frame: '' }],
])('a stored %s is read as %j, and gone', (stored, expected) => {
  // The record is removed before it is parsed, so even an unreadable one goes.
  values.set('fatal', stored);
  expect(takeEarlyFatal(stash)).toEqual(expected);
  expect(values.size).toBe(0);
});

test('fatal errors are described briefly', () => {
  expect(describeFatal('boom')).toEqual({ name: 'string', message: 'boom', frame: '' });
  // 301 letters are cut to 300 and get dots; the empty name falls back to 'Error', and no line of
  // the stack starts with 'at '.
  const error = Object.assign(new Error('m'.repeat(301)), { name: '', stack: 'Error: m\nin a.js' });
  expect(describeFatal(error)).toEqual({ name: 'Error', message: `${'m'.repeat(300)}...`, frame: '' });
  expect(describeFatal(new Error('m'.repeat(300))).message).toHaveLength(300);
});
