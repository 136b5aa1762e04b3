/*
 * Draws a small labelled button near the top end corner in the theme's colours; it keeps no state
 * and leaves the press to its caller.
 */
import { StyleSheet, Text } from 'react-native';

import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Type } from '../../design/theme/tokens';

/** Floats over all screens, in builds for whoever tests the ads. */
export function TestButton({
  label,
  onPress,
  testID,
}: {
  label: string;
  onPress: () => void;
  testID: string;
}) {
  const { colors } = useTheme();
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={[styles.button, { backgroundColor: colors.surface, borderColor: colors.border }]}
      testID={testID}
    >
      <Text style={[Type.caption, { color: colors.text }]}>{label}</Text>
    </Pressable>
  );
}

/**
 * Absolute, so it takes no room in its parent's layout. `end` puts it on the left where the layout
 * runs from right to left.
 */
const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    top: 48,
    end: 8,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderWidth: 1,
    borderRadius: 14,
  },
});
