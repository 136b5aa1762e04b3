/*
 * Draws the round button that takes a list back to its top, and holds its measures and the rule
 * for when it shows. `backToTopVisibility` judges by the scroll offset alone; the component is
 * told the outcome as `visible` and fades and scales towards it. While hidden it stays mounted,
 * but takes neither touches nor focus.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';

import { ArrowUpIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { CARD_ACTIONS, RAIL_GEOMETRY } from '../../design/tables/metrics';
import type { ThemeColors } from '../../design/theme/palettes';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Spacing } from '../../design/theme/tokens';
import { ANIMATION_THREAD } from '../../device/animationThread';
import { t } from '../../i18n/translate';

export const BACK_TO_TOP_SIZE = 48;
export const BACK_TO_TOP_INSET = Spacing.three;
/** What a list keeps free below its last row. */
export const BACK_TO_TOP_ZONE = BACK_TO_TOP_SIZE + 2 * BACK_TO_TOP_INSET;
const { fab } = RAIL_GEOMETRY;
/** Centred over the button with which a member begins something new. */
export const ABOVE_FAB = {
  bottomInset: fab.bottomInsetNativePx + fab.heightPx + Spacing.two - BACK_TO_TOP_INSET,
  endInset: fab.endInsetPx + (fab.heightPx - BACK_TO_TOP_SIZE) / 2,
};
export const BACK_TO_TOP_TOP_THRESHOLD = 24;
export const FAB_SHADOW = CARD_ACTIONS.lightDisc.shadow.rgba;

const FADE_MS = 150;

export function backToTopVisibility({
  offset,
}: {
  offset: number;
  previousOffset?: number;
  viewportHeight?: number;
  visible?: boolean;
}): boolean {
  // Strictly beyond the threshold: at 24 the button is hidden, at 25 it shows. A negative offset
  // from overscroll keeps it hidden.
  return offset > BACK_TO_TOP_TOP_THRESHOLD;
}

export function backToTopColors(colors: ThemeColors) {
  return { fill: colors.surfaceElevated, ring: colors.textMuted, glyph: colors.text };
}

export function BackToTopFab({
  locale,
  visible,
  onPress,
  bottomInset = 0,
  endInset = BACK_TO_TOP_INSET,
  testID = 'back-to-top',
  anchorTestID = `${testID}-anchor`,
}: {
  locale: string;
  visible: boolean;
  onPress: () => void;
  /**
   * Added to `BACK_TO_TOP_INSET`, whereas `endInset` replaces it. That is why `ABOVE_FAB` takes
   * the inset off its bottom value but not off its end value.
   */
  bottomInset?: number;
  endInset?: number;
  testID?: string;
  anchorTestID?: string;
}) {
  const { fill, ring, glyph } = backToTopColors(useTheme().colors);
  // Starts at its final value, so a button that is visible from the start doesn't fade in.
  const [opacity] = useState(() => new Animated.Value(visible ? 1 : 0));
  /** Null on the way. */
  const rest = useRef<boolean | null>(visible);

  useEffect(() => {
    // To fade to where it is already would draw frames for nothing.
    if (rest.current === visible) return;
    // While a fade runs, `rest` matches neither state, so a change of mind halfway always starts a
    // fade back.
    rest.current = null;
    const fade = Animated.timing(opacity, {
      toValue: visible ? 1 : 0,
      duration: FADE_MS,
      easing: Easing.out(Easing.quad),
      useNativeDriver: ANIMATION_THREAD,
    });
    // A stopped fade reports `finished` as false and leaves `rest` null; only a completed one
    // records where the button came to rest.
    fade.start(({ finished }) => {
      if (finished) rest.current = visible;
    });
    // Runs before the next fade starts and on unmount, so two fades never drive the same value.
    return () => fade.stop();
  }, [opacity, visible]);

  // Size follows opacity: half faded, the button is at 0.9 of its size.
  const scale = opacity.interpolate({ inputRange: [0, 1], outputRange: [0.8, 1] });
  // Spreads what the button lacks of the touch target over both sides, rounded up; a target of 48
  // or less needs none.
  const slop = Math.max(0, Math.ceil((MIN_TOUCH_TARGET - BACK_TO_TOP_SIZE) / 2));
  return (
    <Animated.View
      testID={anchorTestID}
      aria-hidden={!visible}
      style={[
        styles.anchor,
        visible ? styles.shown : styles.hidden,
        { end: endInset, bottom: BACK_TO_TOP_INSET + bottomInset, opacity, transform: [{ scale }] },
      ]}
    >
      <Pressable
        testID={testID}
        onPress={onPress}
        disabled={!visible}
        focusable={visible}
        ripple="borderless"
        hitSlop={slop}
        accessibilityRole="button"
        accessibilityLabel={t(locale, 'common.backToTop')}
        style={[styles.button, { backgroundColor: fill, borderColor: ring }]}
      >
        <ArrowUpIcon size={24} color={glyph} />
      </Pressable>
    </Animated.View>
  );
}

/**
 * The hidden anchor still lies over the list, so without `pointerEvents: 'none'` it could catch
 * touches meant for the rows beneath.
 */
const styles = StyleSheet.create({
  anchor: { position: 'absolute' },
  // A browser knows `box-none` only from a style sheet.
  shown: { pointerEvents: 'box-none' },
  hidden: { pointerEvents: 'none' },
  button: {
    minWidth: BACK_TO_TOP_SIZE,
    minHeight: BACK_TO_TOP_SIZE,
    borderRadius: BACK_TO_TOP_SIZE / 2,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
    elevation: 6,
    boxShadow: `0 3px 6px ${FAB_SHADOW}`,
  },
});
