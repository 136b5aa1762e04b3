import type { NativeStackNavigationOptions } from 'expo-router';

import type { ScreenHandle } from '../../design/screenRoleContext';

/** What the platform's stack needs beside the options that every header has. */
export function usePlatformHeader(): NativeStackNavigationOptions {
  return {};
}

export function useScreenHandle(navigation: ScreenHandle): ScreenHandle {
  return navigation;
}

/** Calls back each time the screen has come to rest in front. */
export function onArrival(handle: ScreenHandle, arrived: () => void): (() => void) | undefined {
  return handle.addListener?.('transitionEnd', (event) => {
    if (!event?.data?.closing) arrived();
  });
}

/** A phone keeps covered screens as they were. */
export function CoveredScreenKeeper() {
  return null;
}
