import type { PressableAndroidRippleConfig, PressableProps } from 'react-native';

/** The system draws the ripple itself. */
export function pressFeedback(
  style: PressableProps['style'],
  _ripple: PressableAndroidRippleConfig | undefined,
): PressableProps['style'] {
  return style;
}
