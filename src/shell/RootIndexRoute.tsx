/*
 * Sends the root address on to the home page in the app's language.
 */
import { Redirect } from 'expo-router';

import { localePath, ROUTES } from '../core/routes/routePaths';
import { useLocaleContext } from '../i18n/LocaleProvider';

export function RootIndexRoute() {
  const { locale, isResolving } = useLocaleContext();
  // The redirect writes the language into the address, so nothing is drawn until it is resolved.
  return isResolving ? null : <Redirect href={localePath(locale, ROUTES.HOME)} />;
}
