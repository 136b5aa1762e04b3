/*
 * Draws one pressable line of a menu, with an icon and a label in the same colour and at least the
 * height a finger needs.
 */
import { StyleSheet, Text } from 'react-native';

import type { NamedIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing } from '../../design/theme/tokens';

export const MENU_ICON_SIZE = 18;

export function MenuRow({
  label,
  Icon,
  onPress,
  destructive = false,
  disabled = false,
  hint,
  testID,
}: {
  label: string;
  Icon: NamedIcon;
  onPress: () => void;
  destructive?: boolean;
  disabled?: boolean;
  hint?: string;
  testID?: string;
}) {
  const { colors } = useTheme();
  // A destructive row differs by its colour alone. Asking whether the press was meant is up to
  // onPress.
  const color = destructive ? colors.danger : colors.text;
  // The disabled flag stops the press, is told to screen readers and dims the row. The colour
  // stays, so a disabled destructive row is still in the danger colour, at half strength.
  return (
    <Pressable
      haptic="tap"
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      accessibilityHint={hint}
      disabled={disabled}
      onPress={onPress}
      testID={testID}
      style={[styles.row, disabled && styles.dimmed]}
    >
      <Icon size={MENU_ICON_SIZE} color={color} />
      <Text style={[styles.label, { color }]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: MIN_TOUCH_TARGET,
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    paddingVertical: Spacing.one,
  },
  dimmed: { opacity: 0.5 },
  label: { flexShrink: 1, fontFamily: FontFamily.medium, fontSize: FontSize.body },
});
