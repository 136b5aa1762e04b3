import type { GestureResponderEvent, PanResponderCallbacks, PanResponderGestureState } from 'react-native';

/** How far an open row stands aside: as wide as the action behind it. */
export const SWIPE_REVEAL_WIDTH = 96;
/** A swipe goes this many times further across than up or down: the rest scrolls the list. */
export const SWIPE_CLAIM_RATIO = 2;
export const SWIPE_CLAIM_SLOP = 12;
/** A slow release opens from here on. */
export const SWIPE_OPEN_FRACTION = 0.5;
/** Pixels in a millisecond: a faster release decides by its direction alone. */
export const SWIPE_FLING_VELOCITY = 0.6;

export type SwipeOutcome = 'open' | 'close';
type Move = { rtl: boolean; dx: number; wasOpen: boolean };

/** How far the row has gone toward its start edge. */
function travelOf({ rtl, dx, wasOpen }: Move): number {
  return (wasOpen ? SWIPE_REVEAL_WIDTH : 0) + (rtl ? dx : -dx);
}

export function swipeRevealOffset(move: Move): number {
  const travel = Math.min(SWIPE_REVEAL_WIDTH, Math.max(0, travelOf(move)));
  return move.rtl || travel === 0 ? travel : -travel;
}

export function swipeRevealOutcome({ vx, ...move }: Move & { vx: number }): SwipeOutcome {
  const velocity = move.rtl ? vx : -vx;
  if (Math.abs(velocity) >= SWIPE_FLING_VELOCITY) return velocity > 0 ? 'open' : 'close';
  return travelOf(move) >= SWIPE_REVEAL_WIDTH * SWIPE_OPEN_FRACTION ? 'open' : 'close';
}

/** The answers of a row to a finger that moves over it. */
export function swipeRevealHandlers({
  enabled,
  rtl,
  isOpen,
  onMove,
  onEnd,
}: {
  enabled: () => boolean;
  rtl: () => boolean;
  isOpen: () => boolean;
  onMove: (offset: number) => void;
  onEnd: (outcome: SwipeOutcome) => void;
}): PanResponderCallbacks {
  type Gesture = PanResponderGestureState;
  const move = ({ dx }: Gesture) => ({ rtl: rtl(), dx, wasOpen: isOpen() });
  return {
    onStartShouldSetPanResponder: () => false,
    onMoveShouldSetPanResponder: (_: GestureResponderEvent, { dx, dy }: Gesture) =>
      enabled() && Math.abs(dx) > SWIPE_CLAIM_SLOP && Math.abs(dx) > SWIPE_CLAIM_RATIO * Math.abs(dy),
    onPanResponderMove: (_, gesture) => onMove(swipeRevealOffset(move(gesture))),
    onPanResponderRelease: (_, gesture) => onEnd(swipeRevealOutcome({ ...move(gesture), vx: gesture.vx })),
    onPanResponderTerminationRequest: () => false,
    onPanResponderTerminate: () => onEnd(isOpen() ? 'open' : 'close'),
  };
}
