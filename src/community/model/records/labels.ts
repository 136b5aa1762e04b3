import type { CommunitySearchHit } from './findings';

/** A text of the catalogue with what fills its gaps. */
export type CommunityLine = { key: string; params: Record<string, string | number> };

/** The text of a value that the backend names in capitals. */
export function communityLabelKey(word: string, name: string): string {
  return `community.${word}.${name}`;
}

export function communityFlairLabelKey(flair: string): string {
  return communityLabelKey('flair', flair);
}

export function communityReportReasonLabelKey(reason: string): string {
  return communityLabelKey('reportReason', reason);
}

export function communityRemovalReasonLabelKey(reasonClass: string): string {
  return communityLabelKey('removalReason', reasonClass);
}

export function communityActivityVerbLabelKey(verb: string): string {
  return communityLabelKey('activityVerb', verb);
}

export function communityObjectKindLabelKey(kind: string): string {
  return communityLabelKey('objectKind', kind);
}

export function communitySearchHitTypeLabelKey(type: string): string {
  return communityLabelKey('searchHitType', type);
}

export function communitySearchFilterLabelKey(type: string): string {
  return communitySearchHitTypeLabelKey(type);
}

/** A request is a post to the search, but not to a reader. */
export function communitySearchHitLabelKey({
  type,
  flair,
}: Pick<CommunitySearchHit, 'type' | 'flair'>): string {
  return communitySearchHitTypeLabelKey(type === 'POST' && flair === 'REQUEST' ? 'REQUEST' : type);
}

export function communityRequestStateLabelKey(state: string): string {
  return communityLabelKey('requestState', state);
}

export function communityContentStateLabelKey(state: string): string {
  return communityLabelKey('contentState', state);
}

export function communitySanctionTriggerLabelKey(trigger: string): string {
  return communityLabelKey('sanctionTrigger', trigger);
}
