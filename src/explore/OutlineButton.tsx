/*
 * Draws a bordered text button that stretches across its parent and can be disabled.
 */
import { StyleSheet, Text } from 'react-native';

import { Pressable } from '../design/Pressable';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET, Radius, Spacing } from '../design/theme/tokens';

/** A way on that isn't the only one, as wide as its column. */
export function OutlineButton({
  label,
  onPress,
  disabled = false,
  testID,
}: {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  testID?: string;
}) {
  const { colors } = useTheme();
  // `disabled` goes to three places that must agree: it blocks the press, tells assistive
  // technology, and halves the opacity.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      testID={testID}
      style={[styles.button, { borderColor: colors.border }, disabled && styles.disabled]}
    >
      <Text style={[styles.label, { color: colors.text }]}>{label}</Text>
    </Pressable>
  );
}

/**
 * A minimum height, not a fixed one, lets the button grow when a long label wraps or the reader
 * uses larger text.
 */
const styles = StyleSheet.create({
  button: {
    alignSelf: 'stretch',
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.three,
    paddingVertical: Spacing.two,
    borderWidth: 1,
    borderRadius: Radius.md,
  },
  disabled: { opacity: 0.5 },
  label: { fontFamily: FontFamily.medium, fontSize: 14, textAlign: 'center' },
});
