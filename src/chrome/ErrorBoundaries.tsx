import type { ErrorBoundaryProps } from 'expo-router';
import { Pressable, Text, View } from 'react-native';

/** Replaces a stack whose screen failed to draw; the rest of the app stays usable. */
export function RouteErrorBoundary({ retry }: ErrorBoundaryProps) {
  return (
    <View>
      <Pressable role="button" onPress={() => void retry()}>
        <Text>Try again</Text>
      </Pressable>
    </View>
  );
}
