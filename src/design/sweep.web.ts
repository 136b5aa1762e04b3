import { useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';

import { isLayoutRTL } from '../i18n/layoutDirection';
import { SHIMMER_CYCLE_MS } from './shimmer';

export const SweepLayer = View;

/**
 * A browser moves the highlight by itself and knows how wide the bone is: nothing is measured, and no script runs for
 * each frame and each bone.
 */
export function useSweep(sweeps: boolean) {
  // However late a bone comes, it shines in step with the others.
  const [animationDelay] = useState(() => `-${Math.round(performance.now() % SHIMMER_CYCLE_MS)}ms`);
  const late: ViewStyle & { animationDelay: string } = { animationDelay };
  return { onLayout: undefined, motion: sweeps && [isLayoutRTL() ? styles.toLeft : styles.toRight, late] };
}

type Sweeping = ViewStyle & Record<`animation${string}`, unknown>;

const START = { transform: 'translateX(-100%)' };
const END = { transform: 'translateX(100%)' };

function sweeping(from: object, to: object): Sweeping {
  return {
    animationKeyframes: { from, to },
    animationDuration: `${SHIMMER_CYCLE_MS}ms`,
    animationTimingFunction: 'ease-in-out',
    animationIterationCount: 'infinite',
  };
}

const styles = StyleSheet.create({ toRight: sweeping(START, END), toLeft: sweeping(END, START) });
