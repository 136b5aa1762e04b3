/*
 * Draws how far something has got: a thin progress bar, and the head of a page within a multi-step
 * flow. The bar has two forms, chosen by whether its value is a finite number: a fill of that
 * share, or a segment that sweeps along the track. The sweep needs the track's width in pixels, so
 * the bar measures itself on layout and hands the result to the segment. The step head reuses the
 * bar with a fixed fraction, step over total, and so never gets the sweep for ordinary numbers.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, Text, View } from 'react-native';

import { TextBone } from '../design/bones';
import { useReduceMotion } from '../design/deviceSignals';
import { ArrowBackIcon } from '../design/icons';
import { Pressable } from '../design/Pressable';
import { withAlpha } from '../design/sharedStyles';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../design/theme/tokens';
import { ANIMATION_THREAD } from '../device/animationThread';
import { isLayoutRTL } from '../i18n/layoutDirection';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { CHROME_TEXT } from './screenRoles';

export const LINEAR_PROGRESS_HEIGHT = 2;
export const LINEAR_PROGRESS_CYCLE_MS = 1400;
export const STEP_PROGRESS_HEIGHT = 4;
/**
 * The sweeping segment's share of the track's width.
 */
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
  // Zero until the first layout, so the segment has no width and can't be seen before the track is
  // measured. The fill doesn't need it, being sized in percent.
  const [trackWidth, setTrackWidth] = useState(0);
  // Null, NaN and both infinities become undefined, which chooses the sweep and leaves out the
  // aria values. Other numbers are clamped, so that the fill can't outgrow the track: 1.4 gives 1,
  // and -0.2 gives 0.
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

/**
 * The moving piece of a bar without a value. It is mounted only while the bar is active and has no
 * fraction, so the loop ends with the unmount as soon as either changes.
 */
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
  // Made once by the lazy initializer: the same value has to outlive renders, or a new layout
  // width would cut the running loop off from the view.
  const [phase] = useState(() => new Animated.Value(0));
  const still = useReduceMotion();
  useEffect(() => {
    // With reduced motion no loop starts, and the segment rests in the middle of the track
    // instead.
    if (still) return;
    // Stopping leaves the phase part-way, so a sweep that starts after the setting changes back is
    // put at the beginning again.
    phase.setValue(0);
    // The loop has no end, so it is kept from counting as an interaction; otherwise work that
    // waits for interactions to finish would be held up as long as the bar shows.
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
  // Transforms aren't mirrored in a right-to-left layout, where the segment starts out at the
  // right edge, so the sign is turned by hand.
  const forward = isLayoutRTL() ? -1 : 1;
  // On a track of 200 the segment is 70 wide. It goes from -70, just outside the start, to 200,
  // just past the end; right to left that is 70 to -200. Standing still it is moved by 65, which
  // leaves 65 on both sides.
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

export function StepHead({
  locale,
  step,
  total,
  title,
  subject,
  subjectLoading = false,
  onBack,
  testID,
}: {
  locale: LocaleCode;
  step: number;
  total: number;
  title: string;
  /** What the steps work on: a title, a collection. */
  subject?: string | null;
  /**
   * Wins over `subject`: while it is set, a bone stands in the subject's line even if there is a
   * text already.
   */
  subjectLoading?: boolean;
  onBack?: () => void;
  testID?: string;
}) {
  const { colors } = useTheme();
  // Without a `testID` the parts get none either, except the progress bar, which then falls back
  // to its own default.
  const part = (name: string) => testID && `${testID}-${name}`;
  // A single step shows neither count nor bar. This also keeps a total of 0 away from the division
  // below; step 2 of 4 fills the bar to 50%.
  const steps = total > 1;

  return (
    <View testID={testID} style={styles.head}>
      <View style={styles.topRow}>
        {onBack && (
          <Pressable
            ripple="borderless"
            role="button"
            aria-label={t(locale, 'common.back')}
            onPress={onBack}
            style={styles.back}
            testID={part('back')}
          >
            <ArrowBackIcon size={22} color={colors.text} />
          </Pressable>
        )}
        {steps && (
          <Text {...CHROME_TEXT} style={[styles.step, { color: colors.textSecondary }]} testID={part('step')}>
            {t(locale, 'common.stepOf', { step: String(step), total: String(total) })}
          </Text>
        )}
      </View>
      {steps && (
        <LinearProgress
          active
          locale={locale}
          value={step / total}
          height={STEP_PROGRESS_HEIGHT}
          testID={part('progress')}
        />
      )}
      <Text accessibilityRole="header" style={[Type.h3, { color: colors.text }]} testID={part('title')}>
        {title}
      </Text>
      {subjectLoading ? (
        <TextBone fontSize={FontSize.small} width="55%" testID={part('subject-loading')} />
      ) : subject ? (
        <Text
          numberOfLines={2}
          style={[Type.small, { color: colors.textSecondary }]}
          testID={part('subject')}
        >
          {subject}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  track: { overflow: 'hidden' },
  head: { gap: Spacing.two },
  topRow: { minHeight: MIN_TOUCH_TARGET, flexDirection: 'row', alignItems: 'center', gap: Spacing.one },
  back: {
    minWidth: MIN_TOUCH_TARGET,
    minHeight: MIN_TOUCH_TARGET,
    marginStart: -Spacing.two,
    alignItems: 'center',
    justifyContent: 'center',
  },
  step: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
});
