import type { PressableAndroidRippleConfig, PressableProps, ViewStyle } from 'react-native';

const FADE: ViewStyle & Record<`transition${string}`, string> = {
  transitionProperty: 'box-shadow',
  transitionDuration: '200ms',
};

/** A browser has no ripple: the pressed control lights up in the ripple's colour, over its fill and under its content. */
export function pressFeedback(
  style: PressableProps['style'],
  ripple: PressableAndroidRippleConfig | undefined,
): PressableProps['style'] {
  if (!ripple) return style;
  const lit = {
    boxShadow: `inset 0 0 0 999px ${String(ripple.color)}`,
    ...(ripple.borderless && { borderRadius: 9999 }),
  };
  return (state) => [FADE, typeof style === 'function' ? style(state) : style, state.pressed && lit];
}
