import { Stack } from 'expo-router';

/** The stack of one tab: its anchor has no header. */
export function TabStack({ anchor }: { anchor: string }) {
  return (
    <Stack>
      <Stack.Screen name={anchor} options={{ headerShown: false }} />
    </Stack>
  );
}
