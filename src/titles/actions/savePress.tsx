import { useState, type ReactNode } from 'react';
import { Animated, Easing, type StyleProp, type ViewStyle } from 'react-native';

import { useReduceMotion } from '../../design/deviceSignals';
import { ANIMATION_THREAD } from '../../device/animationThread';

export const SAVE_PRESS_SCALE = 0.96;
export const SAVE_PRESS_IN_MS = 90;
export const SAVE_PRESS_OUT_MS = 220;
export const STANDARD_EASING = Easing.bezier(0.4, 0, 0.2, 1);

/** Lets a control give way under the finger. */
export function useSavePressScale() {
  const isStill = useReduceMotion();
  const [scale] = useState(() => new Animated.Value(1));
  const scaleTo = (toValue: number, duration: number) => () => {
    if (isStill) return;
    Animated.timing(scale, {
      toValue,
      duration,
      easing: STANDARD_EASING,
      useNativeDriver: ANIMATION_THREAD,
    }).start();
  };
  return {
    style: { transform: [{ scale }] },
    onPressIn: scaleTo(SAVE_PRESS_SCALE, SAVE_PRESS_IN_MS),
    onPressOut: scaleTo(1, SAVE_PRESS_OUT_MS),
  };
}

export function SavePressScale({
  testID,
  style,
  children,
}: {
  testID?: string;
  style?: StyleProp<ViewStyle>;
  children: (press: ReturnType<typeof useSavePressScale>) => ReactNode;
}) {
  const press = useSavePressScale();
  return (
    <Animated.View testID={testID} style={[style, press.style]}>
      {children(press)}
    </Animated.View>
  );
}
