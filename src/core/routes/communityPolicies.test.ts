/*
 * Checks the small conversions between policy keys, page sections, addresses and sources. Each row
 * names a case and holds an answer next to the value expected for it, so one assertion serves
 * functions from both modules. The rows concentrate on spelling, blank or missing input, and
 * values that nearly match.
 */
import {
  communityGuidelinesHashTarget,
  communityGuidelinesHref,
  communityGuidelinesPolicyAnchor,
  communityGuidelinesTabForSection,
} from './communityGuidelines';
import {
  communityPolicyAcceptanceSource,
  communityPolicyReadPath,
  communityPolicyTextDirection,
  isCommunityPolicyAcceptanceSubmittable,
  isCommunityPolicyDocumentKey,
} from './communityPolicies';

// The calls run while the table is built, before any test starts, so one that throws fails the
// whole table and not its own row.
test.each<[string, unknown, unknown]>([
  ['a read', communityPolicyReadPath(' content-policy '), '/community/policies/CONTENT_POLICY'],
  ['a document in any spelling', isCommunityPolicyDocumentKey('Content_Policy'), true],
  ['an anchor is no document', isCommunityPolicyDocumentKey('policy-content-policy'), false],
  ['no document', isCommunityPolicyDocumentKey(undefined), false],
  ['an anchor', communityGuidelinesPolicyAnchor('REPORT_REASONS'), 'policy-report-reasons'],
  ['an unknown policy', communityGuidelinesTabForSection('policy-of-truth'), 'policies'],
  ['a tab in capitals', communityGuidelinesTabForSection('RULES'), 'faqs'],
  ['a policy on the web', communityGuidelinesHref('policy-x'), '/community/guidelines/policies#policy-x'],
  ['an empty hash', communityGuidelinesHashTarget('#'), null],
  ['a hash of this page', communityGuidelinesHashTarget('#faqs'), null],
  ['a hash of another page', communityGuidelinesHashTarget('rules'), '/community/guidelines/rules'],
  ['Arabic of Egypt', communityPolicyTextDirection(' AR-EG '), 'rtl'],
  ['Mapudungun, which begins alike', communityPolicyTextDirection('arn'), 'ltr'],
  ['this app', communityPolicyAcceptanceSource('lumora'), 'LUMORA'],
  ['a sister app', communityPolicyAcceptanceSource('tavorina'), 'WEB'],
  ['a blank version', isCommunityPolicyAcceptanceSubmittable('   '), false],
])('%s', (_, answer, expected) => {
  expect(answer).toBe(expected);
});
