import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { ANIMATION_THREAD } from '../device/animationThread';
import { isLayoutRTL } from '../i18n/layoutDirection';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { useReduceMotion } from './deviceSignals';
import { withAlpha } from './sharedStyles';
import { useTheme } from './theme/ThemeProvider';

export const LINEAR_PROGRESS_HEIGHT = 2;
export const LINEAR_PROGRESS_CYCLE_MS = 1400;
const SEGMENT_SHARE = 0.35;

/** A thin bar: filled as far as `value` says, or sweeping while nobody knows. Inactive, it keeps its room. */
export function LinearProgress({
  active = false,
  locale,
  value = null,
  height = LINEAR_PROGRESS_HEIGHT,
  testID = 'linear-progress',
}: {
  active?: boolean;
  locale: LocaleCode;
  value?: number | null;
  height?: number;
  testID?: string;
}) {
  const { colors } = useTheme();
  const [trackWidth, setTrackWidth] = useState(0);
  const fraction = value !== null && Number.isFinite(value) ? Math.min(1, Math.max(0, value)) : undefined;

  return (
    <View
      testID={testID}
      onLayout={(event) => setTrackWidth(event.nativeEvent.layout.width)}
      {...(active
        ? {
            accessible: true,
            role: 'progressbar',
            'aria-label': t(locale, 'common.loading'),
            ...(fraction !== undefined && {
              'aria-valuemin': 0,
              'aria-valuemax': 100,
              'aria-valuenow': Math.round(fraction * 100),
            }),
          }
        : { 'aria-hidden': true })}
      style={[styles.track, { height }, active && { backgroundColor: withAlpha(colors.text, 0.12) }]}
    >
      {active && fraction !== undefined && (
        <View
          testID={`${testID}-fill`}
          style={{ height, width: `${fraction * 100}%`, backgroundColor: colors.text }}
        />
      )}
      {active && fraction === undefined && (
        <Segment trackWidth={trackWidth} height={height} color={colors.text} testID={`${testID}-segment`} />
      )}
    </View>
  );
}

function Segment({
  trackWidth,
  height,
  color,
  testID,
}: {
  trackWidth: number;
  height: number;
  color: string;
  testID: string;
}) {
  const [phase] = useState(() => new Animated.Value(0));
  const still = useReduceMotion();
  useEffect(() => {
    if (still) return;
    phase.setValue(0);
    const sweep = Animated.loop(
      Animated.timing(phase, {
        toValue: 1,
        duration: LINEAR_PROGRESS_CYCLE_MS,
        easing: Easing.inOut(Easing.quad),
        useNativeDriver: ANIMATION_THREAD,
        isInteraction: false,
      }),
    );
    sweep.start();
    return () => sweep.stop();
  }, [still, phase]);

  const width = trackWidth * SEGMENT_SHARE;
  const forward = isLayoutRTL() ? -1 : 1;
  const translateX = still
    ? (forward * (trackWidth - width)) / 2
    : phase.interpolate({ inputRange: [0, 1], outputRange: [-width * forward, trackWidth * forward] });
  return (
    <Animated.View
      testID={testID}
      style={{ height, width, backgroundColor: color, transform: [{ translateX }] }}
    />
  );
}

const styles = StyleSheet.create({ track: { overflow: 'hidden' } });
