import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';

import { useReduceMotion } from '../../design/deviceSignals';
import { FEATURED_BAND } from '../../design/tables/surfaces';
import { ANIMATION_THREAD } from '../../device/animationThread';

const dwellMs: number = FEATURED_BAND.dwellMs;

/** Counts down how long a slide stays. A pause keeps the time that is left. */
function createSlideClock() {
  const progress = new Animated.Value(0);
  let left = dwellMs;
  let startedAt = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let filling: Animated.CompositeAnimation | undefined;

  const pause = () => {
    if (timer === undefined) return;
    clearTimeout(timer);
    timer = undefined;
    filling?.stop();
    left = Math.max(0, left - (Date.now() - startedAt));
  };
  const restart = (at = 0) => {
    pause();
    left = dwellMs;
    progress.setValue(at);
  };
  const run = (advance: () => void) => {
    startedAt = Date.now();
    filling = Animated.timing(progress, {
      toValue: 1,
      duration: left,
      easing: Easing.linear,
      useNativeDriver: ANIMATION_THREAD,
    });
    filling.start();
    timer = setTimeout(() => {
      restart();
      advance();
      run(advance);
    }, left);
  };
  return { progress, pause, restart, run };
}

/** Which of `count` slides shows, and how much of its time has passed. `visit` changes when the person comes back. */
export function useSlides(
  count: number,
  { halted, visit }: { halted: boolean; visit: number },
): { index: number; progress: Animated.Value } {
  const [index, setIndex] = useState(0);
  const [clock] = useState(createSlideClock);
  const still = useReduceMotion();

  // Without motion the current slide's mark is simply full.
  useEffect(() => clock.restart(still ? 1 : 0), [clock, still, count, visit]);
  useEffect(() => {
    if (still || halted || count < 2) return;
    clock.run(() => setIndex((shown) => (Math.min(shown, count - 1) + 1) % count));
    return clock.pause;
  }, [clock, still, halted, count, visit]);
  return { index: Math.min(index, Math.max(0, count - 1)), progress: clock.progress };
}
