import { DarkTheme, Stack, ThemeProvider } from 'expo-router';

export function RootLayout() {
  return (
    <ThemeProvider value={DarkTheme}>
      <Stack screenOptions={{ headerShown: false }}>
        <Stack.Screen name="index" />
        <Stack.Screen name="[locale]" />
        <Stack.Screen name="+not-found" />
      </Stack>
    </ThemeProvider>
  );
}
