import { usePathname } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';

import { useTheme } from '../design/theme/ThemeProvider';
import { Spacing, Type } from '../design/theme/tokens';

/** Stands where a screen isn't built yet, and says which. */
export function RoutePlaceholder() {
  const path = usePathname();
  const { colors } = useTheme();
  return (
    <View style={styles.page}>
      <Text style={[styles.text, { color: colors.textMuted }]}>{path}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: Spacing.four },
  text: { ...Type.sub, textAlign: 'center' },
});
