import { Stack } from 'expo-router';

export function LocaleLayout() {
  return <Stack screenOptions={{ headerShown: false }} />;
}
