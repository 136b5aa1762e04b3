import { apiGet, apiPost, type ApiRequestOptions } from '../../core/api/apiClient';
import { fields, flag, list } from '../../core/narrow';
import {
  COMMUNITY_POLICY_ACCEPTANCE_PATH,
  COMMUNITY_POLICY_OUTSTANDING_PATH,
  communityPolicyReadPath,
  type CommunityPolicyAcceptanceSource,
} from '../../core/routes/communityPolicies';
import { createEvent } from '../../core/state/event';
import { all, many, record, string } from '../model/client/shape';
import type { Maybe } from '../model/records/posts';

/** A version that the member has yet to agree to. */
export type CommunityPolicyVersion = {
  versionId: string;
  versionLabel: string;
  /** What has changed. */
  diffSummary: string | null;
  /** The member has to agree before carrying on; otherwise the change is only mentioned. */
  blocking: boolean;
};

export type CommunityPolicyOutstanding = { versions: CommunityPolicyVersion[] };

export type CommunityPolicyClause = {
  /** What moderation statements cite. */
  clauseKey?: Maybe<string>;
  heading?: Maybe<string>;
  body?: Maybe<string>;
  localeFallbackUsed?: Maybe<boolean>;
};

export type CommunityPolicyDocument = {
  heading: string;
  versionLabel: string;
  effectiveAt?: Maybe<string>;
  diffSummary?: Maybe<string>;
  /** The text isn't there in the member's language, but in `locale`. */
  localeFallbackUsed?: Maybe<boolean>;
  locale: string;
  body: string;
  clauses?: Maybe<CommunityPolicyClause[]>;
};

const version = record<CommunityPolicyVersion>({
  ...all(['versionId', 'versionLabel', 'diffSummary'], string),
  blocking: flag,
});

const clause = record<CommunityPolicyClause>({
  ...all(['clauseKey', 'heading', 'body'], string),
  localeFallbackUsed: flag,
});

const policy = record<CommunityPolicyDocument>(
  {
    ...all(['heading', 'versionLabel', 'effectiveAt', 'diffSummary', 'locale', 'body'], string),
    localeFallbackUsed: flag,
    clauses: many(clause),
  },
  'heading',
);

/** Nothing where the backend had nothing to say. */
export async function fetchOutstandingPolicyAcceptances(
  options?: ApiRequestOptions,
): Promise<CommunityPolicyOutstanding | undefined> {
  const answer = fields(await apiGet(COMMUNITY_POLICY_OUTSTANDING_PATH, options));
  return answer && { versions: list(answer.versions, version) };
}

/** Tells every open page that asks for it. */
export const policyAccepted = createEvent<[versionId: string]>();

export async function acceptCommunityPolicy(
  versionId: string,
  source: CommunityPolicyAcceptanceSource,
  options?: ApiRequestOptions,
): Promise<unknown> {
  const answer = await apiPost(COMMUNITY_POLICY_ACCEPTANCE_PATH, { versionId, source }, options);
  policyAccepted.tell(versionId);
  return answer;
}

export async function fetchCommunityPolicy(
  documentKey: string,
  options?: ApiRequestOptions,
): Promise<CommunityPolicyDocument> {
  const answer = await apiGet(communityPolicyReadPath(documentKey), { ...options, expectBody: true });
  const document = policy(answer);
  if (!document) throw new TypeError('the policy is unreadable');
  return document;
}
