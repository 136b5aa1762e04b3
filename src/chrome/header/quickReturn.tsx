/*
 * Slides a header block out of view while a list scrolls down and back in when it scrolls up.
 * Scroll events pass through a finite-number check into one long-lived slide object, which
 * remembers the last offset and whether the block is hidden, and animates a shared value. The
 * block component draws that value as a vertical shift and reports its measured height, which sets
 * how far it has to travel. Reduced motion, a screen reader and the `disabled` option reach the
 * slide through effects.
 */
import { useEffect, useState, type ReactNode } from 'react';
import {
  Animated,
  StyleSheet,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

import { useReduceMotion, useScreenReaderEnabled } from '../../design/deviceSignals';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { ANIMATION_THREAD } from '../../device/animationThread';

export const QUICK_RETURN_THRESHOLD = 80;
export const QUICK_RETURN_DURATION_MS = 240;
/** How often lists that move a header block ask for scroll events. */
export const TOGGLE_SCROLL_THROTTLE_MS = 32;

type ScrollEvent = { nativeEvent?: { contentOffset?: Partial<NativeScrollEvent['contentOffset']> } };

/**
 * NaN, the infinities and undefined all come out as undefined, which the slide skips without
 * forgetting its last offset.
 */
const finite = (value: number | undefined) => (Number.isFinite(value) ? value : undefined);

export function scrollOffsetY(event: ScrollEvent): number | undefined {
  return finite(event.nativeEvent?.contentOffset?.y);
}

export function scrollOffsetX(event: ScrollEvent): number | undefined {
  return finite(event.nativeEvent?.contentOffset?.x);
}

export type QuickReturn = {
  onScroll: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
  onLayout: (event: LayoutChangeEvent) => void;
  height: number;
  translateY: Animated.Value;
  reveal: () => void;
};

/** A header block that leaves on the way down and comes back on the way up. */
export function useQuickReturn({
  disabled = false,
  extra = 0,
  expectedHeight = 0,
}: {
  disabled?: boolean;
  extra?: number;
  /** Until the block is measured: what stands below it then needn't move. */
  expectedHeight?: number;
} = {}): QuickReturn {
  // Kept in state so that the animated value and the scroll memory survive renders.
  const [slide] = useState(createSlide);
  const [height, setHeight] = useState(Math.round(expectedHeight));
  const durationMs = useReduceMotion() ? 0 : QUICK_RETURN_DURATION_MS;
  // Whoever listens to the screen would lose a block that has slid away.
  const off = useScreenReaderEnabled() || disabled;

  // Effects run in this order: when both change together, a block brought back by `setOff` already
  // uses the new duration.
  useEffect(() => slide.setDuration(durationMs), [slide, durationMs]);
  useEffect(() => slide.setOff(off), [slide, off]);
  useEffect(() => slide.setDistance(height + extra), [slide, height, extra]);

  return {
    onScroll: (event) => slide.scrollTo(scrollOffsetY(event)),
    onLayout: (event) => setHeight(Math.round(event.nativeEvent.layout.height)),
    height,
    translateY: slide.translateY,
    reveal: slide.reveal,
  };
}

function createSlide() {
  const translateY = new Animated.Value(0);
  let lastOffset = 0;
  let hidden = false;
  let off = false;
  let distance = 0;
  let duration = QUICK_RETURN_DURATION_MS;

  const hide = (next: boolean) => {
    // Scroll events keep coming in the same direction. Without this check each of them would start
    // the slide again.
    if (next === hidden) return;
    hidden = next;
    Animated.timing(translateY, {
      toValue: hidden ? -distance : 0,
      duration,
      useNativeDriver: ANIMATION_THREAD,
    }).start();
  };

  return {
    translateY,
    reveal: () => hide(false),
    scrollTo(offset: number | undefined) {
      if (offset === undefined) return;
      const previous = lastOffset;
      // Stored even while off, so that after switching on, the next offset is compared with where
      // the list is now.
      lastOffset = offset;
      if (off || offset === previous) return;
      // Going from 300 to 299 brings the block back, and from 80 to 81 hides it. Going down from
      // 20 to 60 changes nothing.
      if (offset < previous) hide(false);
      else if (offset > QUICK_RETURN_THRESHOLD) hide(true);
    },
    setOff(next: boolean) {
      off = next;
      if (off) hide(false);
    },
    setDuration(next: number) {
      duration = next;
    },
    setDistance(next: number) {
      distance = next;
      // A hidden block must follow a new height at once, or part of it would show. A visible one
      // takes the distance at its next slide.
      if (hidden) translateY.setValue(-distance);
    },
  };
}

/**
 * The block lies over the content, so whoever places it leaves room with `height`. `style` comes
 * last and can override the colours and position set here.
 */
export function QuickReturnBlock({
  quickReturn,
  top = 0,
  children,
  divider = true,
  style,
  testID,
}: {
  quickReturn: QuickReturn;
  top?: number;
  children?: ReactNode;
  divider?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}) {
  const { colors } = useTheme();
  return (
    <Animated.View
      testID={testID}
      onLayout={quickReturn.onLayout}
      style={[
        styles.block,
        { top, backgroundColor: colors.background, transform: [{ translateY: quickReturn.translateY }] },
        divider && { borderBottomWidth: HAIRLINE, borderBottomColor: colors.border },
        style,
      ]}
    >
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  block: { position: 'absolute', left: 0, right: 0, zIndex: 9 },
});
