import { Redirect } from 'expo-router';

import { localePath, ROUTES } from '../../../../../../core/routes/routePaths';
import { useAppLocale } from '../../../../../../i18n/LocaleProvider';

/** The feed, showing the open requests that most people want. */
const OPEN_REQUESTS = '?show=requests&status=open&sort=wanted';

export default function CommunityStaffRequestsRoute() {
  return <Redirect href={localePath(useAppLocale(), ROUTES.COMMUNITY) + OPEN_REQUESTS} />;
}
