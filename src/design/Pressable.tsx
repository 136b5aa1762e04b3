import type { Ref } from 'react';
import type { PressableProps, View } from 'react-native';

import { noteAppPress } from '../core/app/reloadGuard';
import { haptic as playHaptic, type HapticKind } from '../device/haptics';
import { PlatformPressable } from './PlatformPressable';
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
  ...passedOn
}: AppPressableProps) {
  const color = (useOptionalTheme()?.colors ?? Palette.dark).ripple;
  return (
    <PlatformPressable
      {...passedOn}
      android_ripple={android_ripple ?? rippleOf(ripple, color)}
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

function rippleOf(kind: 'bounded' | 'borderless' | 'none', color: string) {
  if (kind === 'none') return undefined;
  return kind === 'borderless' ? { color, borderless: true, radius: ICON_RIPPLE_RADIUS } : { color };
}
