import { communityPolicyUrlSegment } from './communityPolicies';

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

/** The section that opens the policies at one document. */
export function communityGuidelinesPolicyAnchor(documentKey: string): string {
  return POLICY_ANCHOR + communityPolicyUrlSegment(documentKey);
}

export function communityGuidelinesTabForSection(section: string | null | undefined): CommunityGuidelinesTab {
  if (section?.startsWith(POLICY_ANCHOR)) return COMMUNITY_GUIDELINES_POLICIES_SECTION;
  return COMMUNITY_GUIDELINES_TABS.find((tab) => tab === section) ?? COMMUNITY_GUIDELINES_FAQS_SECTION;
}

// The web site has a page for each tab; the app has one screen, which `communityGuidelinesPath` opens.

export function communityGuidelinesTabRoute(tab: CommunityGuidelinesTab): string {
  return tab === COMMUNITY_GUIDELINES_FAQS_SECTION
    ? COMMUNITY_GUIDELINES_ROUTE
    : `${COMMUNITY_GUIDELINES_ROUTE}/${tab}`;
}

export function communityGuidelinesHref(section?: string | null): string {
  const page = communityGuidelinesTabRoute(communityGuidelinesTabForSection(section));
  return section?.startsWith(POLICY_ANCHOR) ? `${page}#${section}` : page;
}

export function isCommunityGuidelinesPath(path: string): boolean {
  return COMMUNITY_GUIDELINES_TABS.some((tab) => communityGuidelinesTabRoute(tab) === path);
}

/** Where an old address with its section behind "#" lives now; null where it is on the right page already. */
export function communityGuidelinesHashTarget(hash: string | null | undefined): string | null {
  const section = (hash ?? '').replace(/^#/, '');
  const isElsewhere = communityGuidelinesTabForSection(section) !== COMMUNITY_GUIDELINES_FAQS_SECTION;
  return isElsewhere ? communityGuidelinesHref(section) : null;
}
