import { AndroidHaptics, performAndroidHapticsAsync } from 'expo-haptics';

export type HapticKind = 'tap' | 'toggle' | 'longPress' | 'success' | 'warning';

const FEEDBACK: Record<HapticKind, AndroidHaptics> = {
  tap: AndroidHaptics.Context_Click,
  toggle: AndroidHaptics.Context_Click,
  longPress: AndroidHaptics.Long_Press,
  success: AndroidHaptics.Confirm,
  warning: AndroidHaptics.Reject,
};

export function haptic(kind: HapticKind): void {
  // A phone without a motor is no fault.
  performAndroidHapticsAsync(FEEDBACK[kind]).catch(() => undefined);
}
