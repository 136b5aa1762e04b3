/*
 * Decides how many ads may be kept by following memory pressure, which counts only on phones of
 * the low tier. The tier is worked out once, on first use, and on a low phone the trim listener is
 * attached at that moment. From then on a trim warning can raise the pressure, and only a fresh
 * reading through refresh can lower it again.
 */
import { createEvent } from '../core/state/event';
import { isLowRamDevice } from '../design/deviceSignals';
import { currentAppState } from '../device/appState';
import { addMemoryTrimListener, memoryState } from '../device/nativeCore';

export const PRESSURED_NATIVE_DEPTH = 3;

/** How many ads the memory has room for. Only phones with little of it are ever short. */
export type MemoryDepth = {
  tier(): 'low' | 'normal';
  /** Reads the memory again and answers whether it is short. */
  refresh(): boolean;
  pressured(): boolean;
  natives(depth: number): number;
  subscribe(listener: () => void): () => void;
};

type MemorySources = {
  lowRamTier(): boolean;
  foreground?(): boolean;
  readMemory(): { lowMemory: boolean } | null | undefined;
  onTrim(listener: () => void): unknown;
};

export function createMemoryDepth({
  lowRamTier,
  foreground,
  readMemory,
  onTrim,
}: MemorySources): MemoryDepth {
  const changed = createEvent();
  let tier: 'low' | 'normal' | undefined;
  let pressed = false;
  let telling = false;

  const set = (next: boolean) => {
    // Repeated warnings stop here, so subscribers hear of real changes only.
    if (next === pressed) return;
    pressed = next;
    // While subscribers are being told, refresh answers from the stored state, so a subscriber
    // that calls it cannot set off another round.
    telling = true;
    changed.tell();
    telling = false;
  };
  const isLow = () => {
    if (!tier) {
      tier = lowRamTier() ? 'low' : 'normal';
      if (tier === 'low') onTrim(() => set(true));
    }
    return tier === 'low';
  };
  // On a normal phone this stays false, because refresh returns before it reads and no trim
  // listener exists.
  const pressured = () => isLow() && pressed;

  return {
    tier: () => (isLow() ? 'low' : 'normal'),
    refresh() {
      // In the background the phone always looks short of memory.
      if (!isLow() || telling || foreground?.() === false) return pressured();
      const reading = readMemory();
      // Without a reading the last known state stands.
      if (reading) set(reading.lowMemory);
      return pressed;
    },
    pressured,
    // Under pressure a depth of 5 becomes 3, while a depth of 2 stays 2.
    natives: (depth) => (pressured() ? Math.min(depth, PRESSURED_NATIVE_DEPTH) : depth),
    subscribe(listener) {
      // Settles the tier first, so that a low phone hears trim warnings even if nobody has asked
      // for a depth yet.
      isLow();
      return changed.listen(listener);
    },
  };
}

export const adMemoryDepth = createMemoryDepth({
  lowRamTier: isLowRamDevice,
  foreground: () => currentAppState() === 'active',
  readMemory: memoryState,
  onTrim: addMemoryTrimListener,
});
