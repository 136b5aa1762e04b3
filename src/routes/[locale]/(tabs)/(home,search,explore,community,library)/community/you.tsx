/*
 * Sends the old address on to the notifications screen, with its requests tab chosen by the query.
 */
import { Redirect } from 'expo-router';

import { localePath, ROUTES } from '../../../../../core/routes/routePaths';
import { useAppLocale } from '../../../../../i18n/LocaleProvider';

export default function RetiredCommunityYouRoute() {
  return <Redirect href={`${localePath(useAppLocale(), ROUTES.NOTIFICATIONS)}?tab=requests`} />;
}
