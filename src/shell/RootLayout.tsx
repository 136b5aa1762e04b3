import { Geist_400Regular } from '@expo-google-fonts/geist/400Regular';
import { Geist_500Medium } from '@expo-google-fonts/geist/500Medium';
import { Geist_600SemiBold } from '@expo-google-fonts/geist/600SemiBold';
import { Geist_700Bold } from '@expo-google-fonts/geist/700Bold';
import { useFonts } from 'expo-font';
import { useGlobalSearchParams } from 'expo-router';
import { useEffect, useState } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { useAdsSdkPrepared } from '../adNetworks/AdsSdkGate';
import { AppErrorBoundary } from '../chrome/screen/ErrorBoundaries';
import { ICON_FONTS } from '../design/icons';
import { ThemeProvider } from '../design/theme/ThemeProvider';
import { useOptionalModulesReady } from '../device/optionalModules';
import { LocaleProvider, useAppLocale } from '../i18n/LocaleProvider';
import { isSupportedLocale, type LocaleCode } from '../i18n/locales';
import './startup';

import { AuthedStack } from './AuthedStack';
import { runLaterScreensAhead } from './laterScreen';
import { hideLaunchScreen, setLaunchLabels, useLaunchHandOver, useLaunchLabels } from './launchScreen';
import { useRelocaleRoutes } from './relocale';
import { UpdateGate } from './updates/UpdateGate';

const TEXT_FONTS = { Geist_400Regular, Geist_500Medium, Geist_600SemiBold, Geist_700Bold };

export function RootLayout() {
  const [textFonts, textFontsFailed] = useFonts(TEXT_FONTS);
  const [iconFonts, iconFontsFailed] = useFonts(ICON_FONTS);
  const modulesReady = useOptionalModulesReady();
  // Without its fonts the app is ugly; without its screens it is nothing.
  const fontsSettled = (textFonts || textFontsFailed !== null) && (iconFonts || iconFontsFailed !== null);
  const adsPrepared = useAdsSdkPrepared();
  const routerListens = useRouterListens();
  const ready = fontsSettled && modulesReady && adsPrepared && routerListens;
  useLaunchHandOver(hideLaunchScreen);
  useEffect(() => void runLaterScreensAhead(), []);

  return (
    <AppErrorBoundary>
      <SafeAreaProvider>
        <ThemeProvider app="lumora">
          <LocaleProvider explicitLocale={useRouteLocale()} onLocaleApplied={useRelocaleRoutes()}>
            <UpdateGate ready={ready}>{ready && <AuthedStack />}</UpdateGate>
            <LaunchLabels />
          </LocaleProvider>
        </ThemeProvider>
      </SafeAreaProvider>
    </AppErrorBoundary>
  );
}

/** Until the app is drawn, the launch screen speaks for it. */
export function LaunchLabels() {
  useLaunchLabels(useAppLocale(), setLaunchLabels);
  return null;
}

/**
 * The router takes note of the screens that are there only once it has been drawn itself. Those that came with its
 * first drawing would be made anew when a person comes back to them.
 */
function useRouterListens(): boolean {
  const [drawn, setDrawn] = useState(false);
  useEffect(() => {
    // In a turn of its own: what is asked for at the first drawing leaves before the long second one.
    const nextTurn = setTimeout(setDrawn, 0, true);
    return () => clearTimeout(nextTurn);
  }, []);
  return drawn;
}

/** The language of the current route, or of the last one that named one exactly. */
function useRouteLocale(): LocaleCode | null {
  // An address that leads nowhere arrives whole, and may still begin with a language.
  const { locale, 'not-found': [first] = [] } = useGlobalSearchParams();
  const [last, setLast] = useState<LocaleCode | null>(null);
  const code = locale ?? first;
  const named = typeof code === 'string' && isSupportedLocale(code) ? code : last;
  if (named !== last) setLast(named);
  return named;
}
