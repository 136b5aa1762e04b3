import { Stack, ThemeProvider as NavigationThemeProvider, useRouter, useSegments } from 'expo-router';
import { StatusBar } from 'expo-status-bar';

import { AuthProvider } from '../auth/AuthProvider';
import { ChromePostureProvider } from '../chrome/posture';
import { useTheme } from '../design/theme/ThemeProvider';
import { ToastProvider } from '../design/toast/ToastProvider';
import { useAppLocale } from '../i18n/LocaleProvider';
import { RouterBinding } from '../navigation/routerBinding';
import { navigationTheme } from './navigationTheme';
import { NoticeProvider } from './notices/NoticeProvider';

const POSTURE = { account: 'none', optimisticSave: true, homeRowDoor: true } as const;

export function AuthedStack() {
  const locale = useAppLocale();
  const router = useRouter();
  const { mode, colors } = useTheme();
  const segments: readonly string[] = useSegments();

  return (
    <AuthProvider locale={locale} navigate={(href) => router.navigate(href)}>
      <RouterBinding />
      <StatusBar style={mode === 'dark' ? 'light' : 'dark'} />
      <NavigationThemeProvider value={navigationTheme(mode, colors)}>
        <ChromePostureProvider value={POSTURE}>
          <ToastProvider tabBarVisible={segments.includes('(tabs)')}>
            <NoticeProvider locale={locale}>
              <Stack screenOptions={{ headerShown: false }}>
                <Stack.Screen name="index" />
                <Stack.Screen name="[locale]" />
                <Stack.Screen name="+not-found" />
              </Stack>
            </NoticeProvider>
          </ToastProvider>
        </ChromePostureProvider>
      </NavigationThemeProvider>
    </AuthProvider>
  );
}
