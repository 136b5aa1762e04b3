/*
 * Sends the old FAQ address on to the FAQ section of the community guidelines, in the current
 * language, and shows nothing itself.
 */
import { Redirect } from 'expo-router';

import { COMMUNITY_GUIDELINES_FAQS_SECTION } from '../../../../../core/routes/communityGuidelines';
import { communityGuidelinesPath } from '../../../../../core/routes/routePaths';
import { useAppLocale } from '../../../../../i18n/LocaleProvider';

export default function RetiredCommunityFaqsRoute() {
  return <Redirect href={communityGuidelinesPath(useAppLocale(), COMMUNITY_GUIDELINES_FAQS_SECTION)} />;
}
