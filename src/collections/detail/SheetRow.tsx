import { StyleSheet, Text } from 'react-native';

import type { NamedIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';

/** One thing to do, in a sheet that lists them. */
export function SheetRow({
  label,
  Icon,
  onPress,
  disabled = false,
  destructive = false,
}: {
  label: string;
  Icon: NamedIcon;
  onPress: () => void;
  disabled?: boolean;
  destructive?: boolean;
}) {
  const { colors } = useTheme();
  const color = destructive ? colors.danger : colors.text;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.row, disabled && styles.dimmed]}
    >
      <Icon size={18} color={color} />
      <Text style={[Type.smallSemibold, styles.label, { color }]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.four,
    paddingVertical: Spacing.two,
  },
  label: { flex: 1 },
  dimmed: { opacity: 0.45 },
});
