/*
 * Sends the staff requests address on to the community feed with the open-requests filters set.
 * The filters become an address first, which localePath then puts under the current language.
 */
import { Redirect } from 'expo-router';

import { communityFeedFilterHref } from '../../../../../../community/model/rules/feedFilterAddress';
import { COMMUNITY_OPEN_REQUESTS_FILTERS } from '../../../../../../community/model/rules/feedFilters';
import { localePath } from '../../../../../../core/routes/routePaths';
import { useAppLocale } from '../../../../../../i18n/LocaleProvider';

export default function CommunityStaffRequestsRoute() {
  return (
    <Redirect href={localePath(useAppLocale(), communityFeedFilterHref(COMMUNITY_OPEN_REQUESTS_FILTERS))} />
  );
}
