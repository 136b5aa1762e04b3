import { useEffect, useMemo, useState } from 'react';
import {
  Animated,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native';

import { scrollOffsetY } from '../../chrome/header/quickReturn';
import { logger } from '../../core/logger';
import { accessibilityServices, screenReader, type AccessibilitySetting } from '../../device/accessibility';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

export type ScrollAwayChrome = {
  height: number;
  onLayout: (event: LayoutChangeEvent) => void;
  /** For an animated list. */
  onScroll: ReturnType<typeof Animated.event>;
  translateY: Animated.AnimatedInterpolation<number> | 0;
  /** Whether the chrome lies over the list, and moves. Otherwise it stands above. */
  overlay: boolean;
};

const LOG = 'ScrollAwayChrome';

/**
 * Moves what stands above a list out of sight as the list is scrolled, and back, by as much as the finger moves. It
 * stays where it is for whoever has the screen read out, or worked by a service.
 */
export function useScrollAwayChrome({
  resetKey,
  listener,
  insetTop = 0,
  nativeDriver = true,
  revealKey,
}: {
  /** Another list begins, with the chrome in full sight. */
  resetKey: unknown;
  listener?: (event: ScrollEvent) => void;
  insetTop?: number;
  nativeDriver?: boolean;
  /** Brings the chrome back whenever it changes. */
  revealKey?: unknown;
}): ScrollAwayChrome {
  const [height, setHeight] = useState(0);
  const [stored, setTracking] = useState(() => trackOffset(resetKey));
  let tracking = stored;
  if (stored.resetKey !== resetKey) {
    tracking = trackOffset(resetKey);
    setTracking(tracking);
  }

  const translateY = useMemo(() => {
    if (revealKey !== undefined) logger.debug(LOG, 'clamp rebuilt', { revealKey });
    return hiddenBy(tracking.offset, { from: tracking.last.get(), insetTop, height: Math.max(1, height) });
  }, [tracking, insetTop, height, revealKey]);

  const onScroll = useMemo(
    () =>
      Animated.event<NativeScrollEvent>([{ nativeEvent: { contentOffset: { y: tracking.offset } } }], {
        useNativeDriver: nativeDriver,
        listener(event) {
          const offset = scrollOffsetY(event);
          if (offset === undefined) return;
          tracking.last.set(offset);
          listener?.(event);
        },
      }),
    [tracking, nativeDriver, listener],
  );

  const isRead = useSettingAnswer(screenReader, 'screen reader state unreadable');
  const isServed = useSettingAnswer(accessibilityServices, 'accessibility service state unreadable');
  const overlay = isRead === false && isServed === false;
  return {
    height,
    onLayout: (event) => setHeight(Math.round(event.nativeEvent.layout.height)),
    onScroll,
    translateY: overlay ? translateY : 0,
    overlay,
  };
}

/** The animation may run beside the app, which then learns of the offset by itself. */
function trackOffset(resetKey: unknown) {
  let last = 0;
  return {
    resetKey,
    offset: new Animated.Value(0),
    last: {
      get: () => last,
      set(offset: number) {
        last = offset;
      },
    },
  };
}

/** From 0 to minus the height: every way down hides more, every way up shows more, wherever in the list. */
function hiddenBy(
  offset: Animated.Value,
  { from, insetTop, height }: { from: number; insetTop: number; height: number },
) {
  // A list that is pulled down beyond its top has not moved.
  const start = Math.max(0, from + insetTop);
  const moved = offset.interpolate({
    inputRange: [-insetTop, 1 - insetTop],
    outputRange: [-start, 1 - start],
    extrapolateLeft: 'clamp',
  });
  return Animated.diffClamp(moved, 0, height).interpolate({
    inputRange: [0, height],
    outputRange: [0, -height],
  });
}

/** Undefined until the phone has answered. */
function useSettingAnswer(setting: AccessibilitySetting, complaint: string): boolean | undefined {
  const [isOn, setOn] = useState<boolean>();
  useEffect(() => {
    let isWanted = true;
    const stopListening = setting.onChange(setOn);
    setting.read().then(
      (answer) => {
        if (isWanted) setOn(answer === true);
      },
      (error) => {
        logger.warn(LOG, complaint, error);
        if (isWanted) setOn(false);
      },
    );
    return () => {
      isWanted = false;
      stopListening();
    };
  }, [setting, complaint]);
  return isOn;
}
