/*
 * Covers two steps at the start of the app: handing over from the launch screen, and blocking
 * screenshots with new attempts after a refusal. Both replace the native side with mocks and count
 * the calls.
 */
import { act, renderHook } from '@testing-library/react-native';
import * as ScreenCapture from 'expo-screen-capture';
import { AppState } from 'react-native';

import { armColdStartAdHold, settleColdStartAd } from '../ads/coldStartHold';
import { markFirstScreenReady } from '../chrome/screen/FirstScreenReady';
import { blockEveryWindow } from './blockEveryWindow';
import { useLaunchHandOver } from './launchScreen';

test('the launch screen goes once: with the first screen, and not before the awaited ad is settled', () => {
  const hide = jest.fn();
  // The hold is armed before the hook mounts, so the ready first screen alone must not hide the
  // launch screen; settling the ad releases it.
  armColdStartAdHold();
  renderHook(() => useLaunchHandOver(hide));
  act(markFirstScreenReady);
  expect(hide).not.toHaveBeenCalled();
  act(() => settleColdStartAd('no_ad'));
  expect(hide).toHaveBeenCalledTimes(1);
});

test('a refused block of screenshots is asked for again whenever the app comes back, until it holds', async () => {
  const listeners = new Set<(state: 'active' | 'background') => void>();
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, listener) => {
    listeners.add(listener);
    return { remove: () => listeners.delete(listener) };
  });
  // Two refusals, then success. The start and the first two returns use these up, so the third
  // return must not ask again: three calls in all. Going to the background asks for nothing.
  const ask = jest
    .spyOn(ScreenCapture, 'preventScreenCaptureAsync')
    .mockRejectedValueOnce(new Error('no window'))
    .mockRejectedValueOnce(new Error('no window'))
    .mockResolvedValue();
  jest.spyOn(ScreenCapture, 'allowScreenCaptureAsync').mockResolvedValue();
  const come = (state: 'active' | 'background') =>
    act(async () => [...listeners].forEach((listener) => listener(state)));

  await blockEveryWindow();
  await come('background');
  expect(ask).toHaveBeenCalledTimes(1);
  await come('active');
  await come('active');
  await come('active');
  expect(ask).toHaveBeenCalledTimes(3);
});
