/** The refusal of a community write from a member who has yet to agree to the current policies. */
export const COMMUNITY_POLICY_ACCEPTANCE_REQUIRED_CODE = 'COMMUNITY_POLICY_ACCEPTANCE_REQUIRED';
const NOT_PUBLISHED_CODE = 'COMMUNITY_POLICY_NOT_PUBLISHED';

export const COMMUNITY_POLICIES_BASE = '/community/policies';
export const COMMUNITY_POLICY_ACCEPTANCE_PATH = '/community/policies/acceptance';
export const COMMUNITY_POLICY_OUTSTANDING_PATH = '/community/policies/acceptance/outstanding';

/** In the order in which they are shown. */
export const COMMUNITY_POLICY_DOCUMENT_KEYS = [
  'COMMUNITY_GUIDELINES',
  'CONTENT_POLICY',
  'REPORT_REASONS',
] as const;

export const COMMUNITY_POLICY_ACCEPTANCE_SOURCES = ['WEB', 'ANDROID', 'IOS', 'LUMORA'] as const;
export type CommunityPolicyAcceptanceSource = (typeof COMMUNITY_POLICY_ACCEPTANCE_SOURCES)[number];

/** A document's key as the backend spells it: CONTENT_POLICY. */
export function communityPolicyWireKey(key: string): string {
  return key.trim().toUpperCase().replaceAll('-', '_');
}

/** A document's key as addresses spell it: content-policy. */
export function communityPolicyUrlSegment(key: string): string {
  return key.trim().toLowerCase().replaceAll('_', '-');
}

export function communityPolicyReadPath(key: string): string {
  return `${COMMUNITY_POLICIES_BASE}/${encodeURIComponent(communityPolicyWireKey(key))}`;
}

export function isCommunityPolicyDocumentKey(key: string | null | undefined): key is string {
  const wireKey = communityPolicyWireKey(key ?? '');
  return COMMUNITY_POLICY_DOCUMENT_KEYS.some((known) => known === wireKey);
}

export function communityPolicyAcceptanceSource(app: string): CommunityPolicyAcceptanceSource {
  switch (app) {
    case 'lumora':
      return 'LUMORA';
    case 'tavorin-ios':
      return 'IOS';
    case 'tavorin-android':
      return 'ANDROID';
    default:
      return 'WEB';
  }
}

export function isCommunityPolicyAcceptanceSubmittable(versionId: unknown): versionId is string {
  return typeof versionId === 'string' && versionId.trim() !== '';
}

/** The backend alone decides which changes a member has to agree to before carrying on. */
export function shouldInterruptForPolicy(version: { blocking: boolean }): boolean {
  return version.blocking;
}

export function shouldMentionPolicyQuietly(version: { blocking: boolean }): boolean {
  return !version.blocking;
}

export function isPolicyLocaleFallback(value: unknown): boolean {
  return value === true;
}

/** Of a policy's text as served, which need not be in the reader's language. */
export function communityPolicyTextDirection(locale: string | null | undefined): 'ltr' | 'rtl' {
  return /^ar(-|$)/.test((locale ?? '').trim().toLowerCase()) ? 'rtl' : 'ltr';
}

export function isCommunityPolicyUnpublished(errorCode: string | null | undefined): boolean {
  return errorCode === NOT_PUBLISHED_CODE;
}

export function communityPolicyLabelKey(group: string, item: string): string {
  return `community.policy.${group}.${item}`;
}

export function communityPolicyDocumentLabelKey(key: string): string {
  return communityPolicyLabelKey('document', communityPolicyWireKey(key));
}
