/*
 * Checks that signals from the device and the app are shared properly by those who use them: the
 * motion setting, the shimmer clock of the bones and the block on screen capture. Before each test
 * the platform's answers are replaced, and listeners for the app state are gathered in one set, so
 * a test can send the app to the background and back by itself. Several answers arrive through
 * promises, so the tests let these settle before they look.
 */
import { act, render, renderHook, screen } from '@testing-library/react-native';
import * as Device from 'expo-device';
import { AccessibilityInfo, AppState, type AppStateStatus } from 'react-native';

import * as capture from '../device/screenCapture';
import { Bone, BoneStillContext, textLineHeight } from './bones';
import { isLowRamTotal, LOW_RAM_BYTES, useReduceMotion } from './deviceSignals';
import { designEl, designElToken } from './elementIds';
import { useSecureScreen } from './secureScreen';
import { shimmerClockRunningForTests, shimmerClockUsersForTests } from './shimmer';
import { ThemeProvider } from './theme/ThemeProvider';

/**
 * The mocked subscription adds to this set and its `remove` deletes from it, so an empty set
 * proves that a user of the app state has let go.
 */
const appStateListeners = new Set<(state: AppStateStatus) => void>();

/**
 * The current state is set first, so that code reading it and code using the argument agree. The
 * set is copied because a listener may subscribe or unsubscribe while it is being called.
 */
function sendAppTo(state: AppStateStatus) {
  AppState.currentState = state;
  act(() => [...appStateListeners].forEach((listener) => listener(state)));
}

beforeEach(() => {
  appStateListeners.clear();
  AppState.currentState = 'active';
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, listener) => {
    appStateListeners.add(listener);
    return { remove: () => void appStateListeners.delete(listener) };
  });
  // Clearing drops calls counted by an earlier test where the same spy is still in place; the
  // count is checked below.
  jest.spyOn(AccessibilityInfo, 'isReduceMotionEnabled').mockClear().mockResolvedValue(false);
  jest.replaceProperty(Device, 'totalMemory', 8 * 1024 ** 3);
});

/**
 * An empty async `act` lets promises that are already due resolve, and React apply the state they
 * set.
 */
const settle = () => act(async () => {});

test('less than 3 GiB is little memory; an unknown total is not', () => {
  expect([LOW_RAM_BYTES, LOW_RAM_BYTES - 1, 0, null].map(isLowRamTotal)).toEqual([false, true, false, false]);
});

test('the platform is asked about motion once for everybody, and again after all have gone', async () => {
  const first = renderHook(useReduceMotion);
  const second = renderHook(useReduceMotion);
  await settle();
  expect(AccessibilityInfo.isReduceMotionEnabled).toHaveBeenCalledTimes(1);
  first.unmount();
  second.unmount();
  // Shows only if the platform is asked anew: an answer kept from the first two users would leave
  // the third at false.
  jest.mocked(AccessibilityInfo.isReduceMotionEnabled).mockResolvedValue(true);
  const third = renderHook(useReduceMotion);
  await settle();
  expect(third.result.current).toBe(true);
});

describe('bones', () => {
  const bones = (still: boolean) => (
    <ThemeProvider app="lumora">
      <BoneStillContext value={still}>
        <Bone />
        <Bone />
      </BoneStillContext>
    </ThemeProvider>
  );

  test('share one clock, which rests in the background and ends with the last of them', async () => {
    render(bones(false));
    // No bone holds the clock right after the render; both take it once the pending promises have
    // settled.
    expect(shimmerClockUsersForTests()).toBe(0);
    await settle();
    expect([shimmerClockUsersForTests(), shimmerClockRunningForTests()]).toEqual([2, true]);

    sendAppTo('background');
    // A resting clock still counts both users, so it can start again without a bone taking hold
    // anew.
    expect([shimmerClockUsersForTests(), shimmerClockRunningForTests()]).toEqual([2, false]);
    sendAppTo('active');
    expect(shimmerClockRunningForTests()).toBe(true);

    // The bones stay mounted and only the context changes, so they must let go by themselves. The
    // clock's listener for the app state goes with the last of them.
    screen.rerender(bones(true));
    expect([shimmerClockUsersForTests(), shimmerClockRunningForTests()]).toEqual([0, false]);
    expect(appStateListeners.size).toBe(0);
  });

  test.each([
    [13, undefined, 17],
    [20, undefined, 27],
    [23, 24.4, 24],
  ])('a line of %d px text is %s → %d high', (size, given, height) => {
    expect(textLineHeight(size, given)).toBe(height);
  });
});

describe('a secure screen', () => {
  const missing = Object.assign(new Error('gone'), { code: 'ERR_MISSING_ACTIVITY' });

  // The repeats wait on timers; fake ones let five seconds pass at once.
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  test('asks again while there is no window, at most three times, and once on each return', async () => {
    const block = jest.spyOn(capture, 'blockScreenCapture').mockReset().mockRejectedValue(missing);
    const release = jest.spyOn(capture, 'releaseScreenCapture').mockReset().mockResolvedValue();
    const { result, unmount } = renderHook(() => useSecureScreen(true));
    await settle();
    // Ready although the request was rejected: a missing window does not hold the screen back for
    // good.
    expect(result.current).toBe(true);

    await act(() => jest.advanceTimersByTimeAsync(5000));
    // One request and three repeats make four blocks. Three releases stand against them, so one
    // block is still open.
    expect(block).toHaveBeenCalledTimes(4);
    expect(release).toHaveBeenCalledTimes(3);

    block.mockResolvedValue();
    sendAppTo('active');
    await settle();
    expect(block).toHaveBeenCalledTimes(5);

    unmount();
    sendAppTo('active');
    await settle();
    expect(block).toHaveBeenCalledTimes(5);
    // Five releases now balance five blocks, and the return after the unmount has asked for
    // nothing more.
    expect(release).toHaveBeenCalledTimes(5);
    // All arguments of both functions leave one value in the set, so each release names what was
    // blocked.
    expect(new Set([...block.mock.calls, ...release.mock.calls].flat()).size).toBe(1);
  });

  test('that has gone before the answer stays not ready', async () => {
    jest.spyOn(capture, 'blockScreenCapture').mockResolvedValue();
    jest.spyOn(capture, 'releaseScreenCapture').mockResolvedValue();
    const { result, rerender } = renderHook(({ on }: { on: boolean }) => useSecureScreen(on), {
      initialProps: { on: true },
    });
    // Switched off before the promise settles: the late answer must not turn the result to true.
    rerender({ on: false });
    await settle();
    expect(result.current).toBe(false);
  });
});

test('an element id reads back, and a made-up one is refused', () => {
  expect(designElToken(designEl('hero'))).toBe('hero');
  // Without the prefix it is simply no design id; with the prefix but an unknown name it throws.
  expect(designElToken('hero')).toBeUndefined();
  expect(() => designElToken('design-el-villain')).toThrow('is not a DesignElement');
});
