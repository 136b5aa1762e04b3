import { useSyncExternalStore } from 'react';

import { createEvent, whileHeard } from '../core/state/event';
import { reducedMotion, screenReader, type AccessibilitySetting } from '../device/accessibility';
import { deviceFacts } from '../device/deviceFacts';

export const LOW_RAM_BYTES = 3 * 1024 ** 3;

export function isLowRamTotal(bytes: unknown): boolean {
  return typeof bytes === 'number' && bytes >= 1 && bytes < LOW_RAM_BYTES;
}

export function isLowRamDevice(): boolean {
  return isLowRamTotal(deviceFacts.totalMemory);
}

/** Asks the platform once for everybody, and again when somebody comes back after all have gone. */
function watchSetting(setting: AccessibilitySetting) {
  let answer: boolean | undefined;
  const changed = createEvent();

  const record = (next: boolean) => {
    if (next === answer) return;
    answer = next;
    changed.tell();
  };

  const watch = () => {
    let watching = true;
    const stopListening = setting.onChange(record);
    setting.read().then(
      (on) => {
        if (watching) record(on);
      },
      // Without an answer the app behaves as on any phone.
      () => undefined,
    );
    return () => {
      watching = false;
      stopListening();
      answer = undefined;
    };
  };

  return { get: () => answer, subscribe: whileHeard(changed, watch) };
}

const motion = watchSetting(reducedMotion);
const reader = watchSetting(screenReader);

/** Whether less motion is asked for; undefined until the platform has answered. */
export function useReduceMotionAnswer(): boolean | undefined {
  return useSyncExternalStore(motion.subscribe, motion.get, motion.get);
}

const lessMotion = () => motion.get() === true;
const readsAloud = () => reader.get() === true;

export function useReduceMotion(): boolean {
  return useSyncExternalStore(motion.subscribe, lessMotion, lessMotion);
}

export function useScreenReaderEnabled(): boolean {
  return useSyncExternalStore(reader.subscribe, readsAloud, readsAloud);
}
