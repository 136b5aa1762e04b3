/*
 * Sends the old display address on to the settings screen, in the current language.
 */
import { Redirect } from 'expo-router';

import { localePath, ROUTES } from '../../../../../core/routes/routePaths';
import { useAppLocale } from '../../../../../i18n/LocaleProvider';

export default function RetiredDisplayRoute() {
  return <Redirect href={localePath(useAppLocale(), ROUTES.SETTINGS)} />;
}
