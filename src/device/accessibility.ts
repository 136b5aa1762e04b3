import { AccessibilityInfo, type AccessibilityChangeEventName, type HostInstance } from 'react-native';

/** A setting of the phone that can change while the app runs. */
export type AccessibilitySetting = {
  read(): Promise<boolean>;
  onChange(listener: (on: boolean) => void): () => void;
};

export const reducedMotion: AccessibilitySetting = {
  read: () => AccessibilityInfo.isReduceMotionEnabled(),
  onChange(listener) {
    const subscription = AccessibilityInfo.addEventListener('reduceMotionChanged', listener);
    return () => subscription.remove();
  },
};

export const screenReader: AccessibilitySetting = {
  read: () => AccessibilityInfo.isScreenReaderEnabled(),
  onChange(listener) {
    const subscription = AccessibilityInfo.addEventListener('screenReaderChanged', listener);
    return () => subscription.remove();
  },
};

/** Whether any service reads or works the screen for somebody: switches, voice control, magnifiers. */
export const accessibilityServices: AccessibilitySetting = {
  read: () => AccessibilityInfo.isAccessibilityServiceEnabled(),
  onChange(listener) {
    // React Native knows it, and its types don't.
    const moment = 'accessibilityServiceChanged' as AccessibilityChangeEventName;
    const subscription = AccessibilityInfo.addEventListener(moment, listener);
    return () => subscription.remove();
  },
};

/** Moves the screen reader on to what a press brought up. */
export function focusForScreenReader(view: HostInstance | null): void {
  if (view) AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
}

/** Has the screen reader say something that nobody moved to. */
export function announce(text: string): void {
  AccessibilityInfo.announceForAccessibility(text);
}
