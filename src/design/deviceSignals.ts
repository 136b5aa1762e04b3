import * as Device from 'expo-device';
import { useSyncExternalStore } from 'react';

import { reducedMotion } from '../device/accessibility';

export const LOW_RAM_BYTES = 3 * 1024 ** 3;

export function isLowRamTotal(bytes: unknown): boolean {
  return typeof bytes === 'number' && bytes >= 1 && bytes < LOW_RAM_BYTES;
}

export function isLowRamDevice(): boolean {
  return isLowRamTotal(Device.totalMemory);
}

let answer: boolean | undefined;
let stopWatching: (() => void) | undefined;
const listeners = new Set<() => void>();

function record(next: boolean) {
  if (next === answer) return;
  answer = next;
  for (const listener of [...listeners]) listener();
}

/** Asks the platform once for everybody, and again when somebody comes back after all have gone. */
function subscribe(listener: () => void) {
  listeners.add(listener);
  stopWatching ??= watch();
  return () => {
    listeners.delete(listener);
    if (listeners.size > 0) return;
    stopWatching?.();
    stopWatching = undefined;
    answer = undefined;
  };
}

function watch() {
  let watching = true;
  const stop = reducedMotion.onChange(record);
  reducedMotion.read().then(
    (reduced) => {
      if (watching) record(reduced);
    },
    // Without an answer the app moves as usual, and its bones stay still.
    () => undefined,
  );
  return () => {
    watching = false;
    stop();
  };
}

/** Whether less motion is asked for; undefined until the platform has answered. */
export function useReduceMotionAnswer(): boolean | undefined {
  return useSyncExternalStore(
    subscribe,
    () => answer,
    () => undefined,
  );
}

export function useReduceMotion(): boolean {
  return useReduceMotionAnswer() === true;
}
