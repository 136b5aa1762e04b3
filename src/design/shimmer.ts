import { Animated, Easing, type AppStateStatus } from 'react-native';

import { ANIMATION_THREAD } from '../device/animationThread';
import { currentAppState, onAppStateChange } from '../device/appState';

export const SHIMMER_CYCLE_MS = 1200;

/** One animated number from 0 to 1 moves every bone on screen, so all of them shine in step. */
export const shimmerPhase = new Animated.Value(0);

let users = 0;
let loop: Animated.CompositeAnimation | undefined;
let stopAppState: (() => void) | undefined;

const isAway = (state: AppStateStatus) => state === 'background' || state === 'inactive';

function start() {
  if (loop) return;
  shimmerPhase.setValue(0);
  loop = Animated.loop(
    Animated.timing(shimmerPhase, {
      toValue: 1,
      duration: SHIMMER_CYCLE_MS,
      easing: Easing.inOut(Easing.ease),
      useNativeDriver: ANIMATION_THREAD,
      isInteraction: false,
    }),
  );
  loop.start();
}

function stop() {
  loop?.stop();
  loop = undefined;
}

/** Keeps the clock running for one bone; returns what lets go of it. */
export function holdClock(): () => void {
  users += 1;
  if (users === 1) {
    stopAppState = onAppStateChange((state) => (isAway(state) ? stop() : start()));
    if (!isAway(currentAppState())) start();
  }
  let held = true;
  return () => {
    if (!held) return;
    held = false;
    users -= 1;
    if (users > 0) return;
    stop();
    stopAppState?.();
    stopAppState = undefined;
  };
}

export function shimmerClockUsersForTests(): number {
  return users;
}

export function shimmerClockRunningForTests(): boolean {
  return loop !== undefined;
}
