import { useLayoutEffect, useState } from 'react';
import { Animated, Easing, Keyboard, type LayoutChangeEvent } from 'react-native';

import { NOTICE_SHEET } from '../../design/tables/surfaces';
import { ANIMATION_THREAD } from '../../device/animationThread';
import { sheetPanHandlers } from './dismissal';

type Pace = { duration: number; easing: (value: number) => number };
const RISE: Pace = { duration: NOTICE_SHEET.risingMs, easing: Easing.bezier(0.32, 0.72, 0, 1) };
const FALL: Pace = { duration: 180, easing: Easing.in(Easing.quad) };

type SheetOwner = {
  visible: boolean;
  draggable: boolean;
  /** Stands in for the sheet's height until that is measured. */
  heightCap: number;
  onClose: () => void;
  /** A hidden sheet has left the window. */
  onFallen?: () => void;
};

/** How a sheet comes, goes and follows the finger: one offset downwards, 0 at rest, that also fades the scrim. */
export function useSheetMotion(owner: SheetOwner) {
  const { visible, heightCap } = owner;
  const [motion] = useState(createSheetMotion);
  const [height, setHeight] = useState(0);

  useLayoutEffect(() => motion.follow(owner, height));
  useLayoutEffect(() => {
    if (visible) motion.rise();
    else motion.fall();
    return motion.stop;
  }, [motion, visible]);

  return {
    offset: motion.offset,
    dragHandlers: motion.dragHandlers,
    scrimOpacity: motion.offset.interpolate({
      inputRange: [0, Math.max(1, height || heightCap)],
      outputRange: [1, 0],
      extrapolate: 'clamp',
    }),
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => setHeight(nativeEvent.layout.height),
  };
}

function createSheetMotion() {
  const offset = new Animated.Value(0);
  let owner: SheetOwner = { visible: false, draggable: false, heightCap: 0, onClose: () => {} };
  let height = 0;
  let shown = false;

  const moveTo = (toValue: number, pace: Pace) =>
    Animated.timing(offset, { toValue, ...pace, useNativeDriver: ANIMATION_THREAD });
  const comeBack = () =>
    Animated.spring(offset, { toValue: 0, bounciness: 0, useNativeDriver: ANIMATION_THREAD }).start();

  return {
    offset,
    follow(latest: SheetOwner, measured: number) {
      owner = latest;
      height = measured;
    },
    rise() {
      shown = true;
      offset.setValue(height || owner.heightCap);
      moveTo(0, RISE).start();
    },
    fall() {
      if (!shown) return;
      shown = false;
      moveTo(height || owner.heightCap, FALL).start(({ finished }) => {
        if (finished) owner.onFallen?.();
      });
    },
    stop: () => offset.stopAnimation(),
    dragHandlers: sheetPanHandlers({
      enabled: () => owner.draggable,
      height: () => height,
      onStart() {
        offset.stopAnimation();
        Keyboard.dismiss();
      },
      onDrag: (distance) => offset.setValue(distance),
      onEnd(outcome, dy) {
        if (outcome === 'restore') return comeBack();
        moveTo(Math.max(height, dy), FALL).start(({ finished }) => {
          // An owner may keep its sheet open.
          if (finished && owner.visible) comeBack();
        });
        owner.onClose();
      },
    }),
  };
}
