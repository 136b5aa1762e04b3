import { Stack, ThemeProvider as NavigationThemeProvider, useRouter, useSegments } from 'expo-router';
import { StatusBar } from 'expo-status-bar';

import { AdsSdkGate } from '../ads/AdsSdkGate';
import { AuthProvider } from '../auth/AuthProvider';
import { ChromePostureProvider } from '../chrome/posture';
import { useTheme } from '../design/theme/ThemeProvider';
import { ToastProvider } from '../design/toast/ToastProvider';
import { HOME_APP_LUMORA } from '../home/homeRules';
import { ItemStyleProvider } from '../home/itemStyle';
import { useAppLocale } from '../i18n/LocaleProvider';
import { RouterBinding } from '../navigation/routerBinding';
import { navigationTheme } from './navigationTheme';
import { useInboundLinks } from './inboundLinks';
import { LastScreenReporter } from './LastScreenReporter';
import { NoticeProvider } from './notices/NoticeProvider';
import { LUMORA_POSTURE } from './startup';

export function AuthedStack() {
  const locale = useAppLocale();
  const router = useRouter();
  const { mode, colors } = useTheme();
  const segments: readonly string[] = useSegments();
  useInboundLinks({ fallbackLocale: locale });

  return (
    <AuthProvider locale={locale} navigate={(href) => router.navigate(href)}>
      <LastScreenReporter />
      <RouterBinding />
      <StatusBar style={mode === 'dark' ? 'light' : 'dark'} />
      <NavigationThemeProvider value={navigationTheme(mode, colors)}>
        <ChromePostureProvider value={LUMORA_POSTURE}>
          <ItemStyleProvider app={HOME_APP_LUMORA}>
            <ToastProvider tabBarVisible={segments.includes('(tabs)')}>
              <NoticeProvider locale={locale}>
                <AdsSdkGate app="lumora">
                  <Stack screenOptions={{ headerShown: false }}>
                    <Stack.Screen name="index" />
                    <Stack.Screen name="[locale]" />
                    <Stack.Screen name="+not-found" />
                  </Stack>
                </AdsSdkGate>
              </NoticeProvider>
            </ToastProvider>
          </ItemStyleProvider>
        </ChromePostureProvider>
      </NavigationThemeProvider>
    </AuthProvider>
  );
}
