/*
 * Draws the stack of pages for the language in the address, each page inside its own error
 * boundary, or a not-found page in the app's current language when the address names one that
 * can't be normalized.
 */
import { Stack, useLocalSearchParams } from 'expo-router';

import { ScreenErrorBoundary } from '../chrome/screen/ErrorBoundaries';
import { FirstScreenReady } from '../chrome/screen/FirstScreenReady';
import { firstParam } from '../core/routes/routePaths';
import { useAppLocale } from '../i18n/LocaleProvider';
import { normalizeLocale } from '../i18n/locales';
import { NotFoundScreen } from '../chrome/screen/NotFoundScreen';

/** Every page lies under a language. One that the app can't speak has no pages. */
export function LocaleLayout() {
  const segment = firstParam(useLocalSearchParams().locale);
  const appLocale = useAppLocale();
  // No segment counts as known too, so the not-found page needs a segment that is there and that
  // normalizeLocale answers with null.
  const known = !segment || normalizeLocale(segment) !== null;
  return (
    <>
      {known ? (
        <Stack
          screenOptions={{ headerShown: false }}
          screenLayout={({ children }) => <ScreenErrorBoundary>{children}</ScreenErrorBoundary>}
        />
      ) : (
        <NotFoundScreen locale={appLocale} />
      )}
      <FirstScreenReady />
    </>
  );
}
