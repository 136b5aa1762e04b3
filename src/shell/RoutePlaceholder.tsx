import { usePathname } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';

/** Stands where a screen isn't built yet, and says which. */
export function RoutePlaceholder() {
  const path = usePathname();
  return (
    <View style={styles.page}>
      <Text style={styles.text}>{path}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  text: { color: '#9a9a9a' },
});
