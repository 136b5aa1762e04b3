/*
 * Draws a pill-shaped button for the settings pages, with an outline or a fill by tone, and hands
 * each press to its caller. It keeps no state: the caller says when it is busy or disabled, and
 * both block presses and dim it.
 */
import { ActivityIndicator, StyleSheet, Text } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';

/**
 * Serves twice: as the least height of a compact button and in the slop below. Were the touch
 * target 44, the slop would be (44 - 32) / 2 = 6 on each side, and 32 + 12 reaches 44 again.
 */
export const COMPACT_BUTTON_PX = 32;
/** What a compact button lacks of a whole touch target, on each side. */
const COMPACT_SLOP = Math.ceil((MIN_TOUCH_TARGET - COMPACT_BUTTON_PX) / 2);

export function SmallButton({
  label,
  onPress,
  tone = 'default',
  disabled = false,
  busy = false,
  compact = false,
  testID,
}: {
  label: string;
  onPress: () => void;
  tone?: 'default' | 'primary' | 'danger';
  disabled?: boolean;
  busy?: boolean;
  compact?: boolean;
  testID?: string;
}) {
  const { colors } = useTheme();
  // A busy button takes no presses either, so a second press can't start the same work again.
  const off = disabled || busy;
  // The primary tone swaps the theme's two main colours: its label has the page's background
  // colour on a fill of the text colour. The spinner uses the same ink as the label.
  const look = {
    default: { ink: colors.text, frame: { borderColor: colors.border } },
    danger: { ink: colors.danger, frame: { borderColor: colors.danger } },
    primary: {
      ink: colors.background,
      frame: { borderColor: colors.text, backgroundColor: colors.text },
    },
  }[tone];

  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ disabled: off, busy }}
      disabled={off}
      hitSlop={compact ? COMPACT_SLOP : undefined}
      onPress={onPress}
      style={[styles.button, compact && styles.compact, look.frame, off && styles.off]}
      testID={testID}
    >
      {busy && (
        <ActivityIndicator size="small" color={look.ink} testID={testID ? `${testID}-busy` : undefined} />
      )}
      <Text {...CHROME_TEXT} style={[styles.label, { color: look.ink }]}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * The heights are minimums, so a label that wraps or is enlarged makes the button taller instead
 * of being cut.
 */
const styles = StyleSheet.create({
  button: {
    minHeight: MIN_TOUCH_TARGET,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.two,
    paddingHorizontal: Spacing.three,
    borderWidth: 1,
    borderRadius: Radius.full,
    overflow: 'hidden',
  },
  compact: { minHeight: COMPACT_BUTTON_PX, paddingHorizontal: Spacing.two + Spacing.one },
  off: { opacity: 0.5 },
  label: { flexShrink: 1, fontFamily: FontFamily.semibold, fontSize: FontSize.small, textAlign: 'center' },
});
