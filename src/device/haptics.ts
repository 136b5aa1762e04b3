import * as Haptics from 'expo-haptics';

import { hasNativeModule } from './optionalModules';

export type HapticKind = 'tap' | 'toggle' | 'longPress' | 'success' | 'warning';

/** A press that opens something has just been felt: what it opens stays quiet for this long. */
export const PRESS_HAPTIC_WINDOW_MS = 150;

const ANDROID_HAPTIC: Record<HapticKind, Haptics.AndroidHaptics> = {
  tap: Haptics.AndroidHaptics.Context_Click,
  toggle: Haptics.AndroidHaptics.Context_Click,
  longPress: Haptics.AndroidHaptics.Long_Press,
  success: Haptics.AndroidHaptics.Confirm,
  warning: Haptics.AndroidHaptics.Reject,
};

let lastHapticAt = -Infinity;

function play(kind: HapticKind): Promise<void> {
  if (typeof Haptics.performAndroidHapticsAsync === 'function') {
    return Haptics.performAndroidHapticsAsync(ANDROID_HAPTIC[kind]);
  }
  if (kind === 'success') return Haptics.notificationAsync(Haptics.NotificationFeedbackType.Success);
  if (kind === 'warning') return Haptics.notificationAsync(Haptics.NotificationFeedbackType.Warning);
  return Haptics.impactAsync(
    kind === 'longPress' ? Haptics.ImpactFeedbackStyle.Medium : Haptics.ImpactFeedbackStyle.Light,
  );
}

export function haptic(kind: HapticKind): void {
  lastHapticAt = Date.now();
  if (!hasNativeModule('ExpoHaptics')) return;
  // A phone that can't buzz is no fault worth telling.
  void (async () => play(kind))().catch(() => undefined);
}

export function hapticFiredRecently(now: number = Date.now()): boolean {
  return now - lastHapticAt < PRESS_HAPTIC_WINDOW_MS;
}
