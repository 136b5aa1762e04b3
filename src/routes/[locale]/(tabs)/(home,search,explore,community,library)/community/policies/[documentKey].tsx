/*
 * Sends the old address of a single policy on to its place in the community guidelines, in the
 * current language.
 */
import { Redirect, useLocalSearchParams } from 'expo-router';

import {
  COMMUNITY_GUIDELINES_POLICIES_SECTION,
  communityGuidelinesPolicyAnchor,
} from '../../../../../../core/routes/communityGuidelines';
import { isCommunityPolicyDocumentKey } from '../../../../../../core/routes/communityPolicies';
import { communityGuidelinesPath, firstParam } from '../../../../../../core/routes/routePaths';
import { useAppLocale } from '../../../../../../i18n/LocaleProvider';

export default function RetiredCommunityPolicyRoute() {
  const documentKey = firstParam(useLocalSearchParams().documentKey);
  // A known key leads to that policy's own anchor; an unknown one still lands on the policies
  // section instead of failing.
  const section = isCommunityPolicyDocumentKey(documentKey)
    ? communityGuidelinesPolicyAnchor(documentKey)
    : COMMUNITY_GUIDELINES_POLICIES_SECTION;
  return <Redirect href={communityGuidelinesPath(useAppLocale(), section)} />;
}
