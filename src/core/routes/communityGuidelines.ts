export const COMMUNITY_GUIDELINES_ROUTE = '/community/guidelines';

export const COMMUNITY_GUIDELINES_FAQS_SECTION = 'faqs';
export const COMMUNITY_GUIDELINES_RULES_SECTION = 'rules';
export const COMMUNITY_GUIDELINES_POLICIES_SECTION = 'policies';

export const COMMUNITY_GUIDELINES_TABS = [
  COMMUNITY_GUIDELINES_FAQS_SECTION,
  COMMUNITY_GUIDELINES_RULES_SECTION,
  COMMUNITY_GUIDELINES_POLICIES_SECTION,
] as const;

export type CommunityGuidelinesTab = (typeof COMMUNITY_GUIDELINES_TABS)[number];

const POLICY_ANCHOR = 'policy-';

const POLICY_DOCUMENT_KEYS = ['COMMUNITY_GUIDELINES', 'CONTENT_POLICY', 'REPORT_REASONS'];

export function isCommunityPolicyDocumentKey(key: string | null | undefined): key is string {
  return Boolean(key) && POLICY_DOCUMENT_KEYS.includes(String(key).trim().toUpperCase().replaceAll('-', '_'));
}

/** The section that opens the policies at one document. */
export function communityGuidelinesPolicyAnchor(documentKey: string): string {
  return POLICY_ANCHOR + documentKey.trim().toLowerCase().replaceAll('_', '-');
}

export function communityGuidelinesTabForSection(section: string | null | undefined): CommunityGuidelinesTab {
  if (section?.startsWith(POLICY_ANCHOR)) return COMMUNITY_GUIDELINES_POLICIES_SECTION;
  return COMMUNITY_GUIDELINES_TABS.find((tab) => tab === section) ?? COMMUNITY_GUIDELINES_FAQS_SECTION;
}
