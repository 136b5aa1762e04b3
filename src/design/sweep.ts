import { useEffect, useState } from 'react';
import { Animated, type LayoutChangeEvent } from 'react-native';

import { isLayoutRTL } from '../i18n/layoutDirection';
import { holdClock, shimmerPhase } from './shimmer';

/** What `motion` can move. */
export const SweepLayer = Animated.View;

/** Moves a highlight across the bone that it covers: by as much as the bone was measured to be wide. */
export function useSweep(sweeps: boolean) {
  const [width, setWidth] = useState(0);
  useEffect(() => (sweeps ? holdClock() : undefined), [sweeps]);
  const [from, to] = isLayoutRTL() ? [width, -width] : [-width, width];
  return {
    onLayout: (event: LayoutChangeEvent) => setWidth(event.nativeEvent.layout.width),
    motion: sweeps &&
      width > 0 && {
        transform: [
          { translateX: shimmerPhase.interpolate({ inputRange: [0, 1], outputRange: [from, to] }) },
        ],
      },
  };
}
