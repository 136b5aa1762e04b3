import { isDeviceOffline, setDeviceOffline, subscribeDeviceOffline } from './api/deviceOffline';
import { notifySessionReset, registerOnSessionReset } from './session/sessionReset';

test('the offline flag tells of real changes only, and to everybody who listened when it changed', () => {
  const second = jest.fn();
  const first = jest.fn(() => stop());
  const stop = subscribeDeviceOffline(first);
  subscribeDeviceOffline(second);

  setDeviceOffline(false);
  expect(first).not.toHaveBeenCalled();
  setDeviceOffline(true);
  setDeviceOffline(true);
  setDeviceOffline(false);
  expect(first.mock.calls).toEqual([[true]]);
  expect(second.mock.calls).toEqual([[true], [false]]);
  expect(isDeviceOffline()).toBe(false);
});

test('a store that fails to forget the member does not keep the others from it', () => {
  const forget = jest.fn();
  registerOnSessionReset(() => {
    throw new Error('store');
  });
  const stop = registerOnSessionReset(forget);
  notifySessionReset();
  stop();
  notifySessionReset();
  expect(forget).toHaveBeenCalledTimes(1);
});
