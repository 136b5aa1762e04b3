import type { Ref } from 'react';
import {
  Pressable as PlatformPressable,
  type AccessibilityState,
  type PressableProps,
  type View,
} from 'react-native';

import { noteAppPress } from '../core/app/reloadGuard';
import { haptic as playHaptic, type HapticKind } from '../device/haptics';
import { pressFeedback } from './pressFeedback';
import { Palette } from './theme/palettes';
import { useOptionalTheme } from './theme/ThemeProvider';

export const ICON_RIPPLE_RADIUS = 24;

export type AppPressableProps = PressableProps & {
  ref?: Ref<View>;
  ripple?: 'bounded' | 'borderless' | 'none';
  haptic?: HapticKind;
};

export function Pressable({
  ripple = 'bounded',
  android_ripple,
  haptic,
  onPress,
  onLongPress,
  style,
  ...passedOn
}: AppPressableProps) {
  const color = (useOptionalTheme()?.colors ?? Palette.dark).ripple;
  const drawnRipple = android_ripple ?? rippleOf(ripple, color);

  return (
    <PlatformPressable
      {...ariaState(passedOn.accessibilityState)}
      {...passedOn}
      android_ripple={drawnRipple}
      style={pressFeedback(style, drawnRipple)}
      onPress={
        onPress &&
        ((event) => {
          noteAppPress();
          if (haptic) playHaptic(haptic);
          onPress(event);
        })
      }
      onLongPress={
        onLongPress &&
        ((event) => {
          noteAppPress();
          if (haptic) playHaptic('longPress');
          onLongPress(event);
        })
      }
    />
  );
}

/** A browser only knows states that have an attribute of their own. */
function ariaState(state: AccessibilityState = {}) {
  return {
    'aria-busy': state.busy,
    'aria-checked': state.checked,
    'aria-disabled': state.disabled,
    'aria-expanded': state.expanded,
    'aria-selected': state.selected,
  };
}

function rippleOf(kind: 'bounded' | 'borderless' | 'none', color: string) {
  if (kind === 'none') return undefined;
  return kind === 'borderless' ? { color, borderless: true, radius: ICON_RIPPLE_RADIUS } : { color };
}
