import { Hono, type MiddlewareHandler } from 'hono';

import { COMMUNITY_POLICY_ACCEPTANCE_REQUIRED_CODE } from '../../src/core/routes/communityPolicies';
import type {
  CommunityPolicyDocument,
  CommunityPolicyVersion,
} from '../../src/community/policies/policiesApi';
import { isSaidIn, said } from '../catalogue/reader';
import { COMMUNITY_POLICIES, COMMUNITY_RULES } from '../data/communityPolicies';
import { requireMember, signedInMember, type Member } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, language, requiredTexts } from '../requests';
import { resettable } from '../state';

/** Has never agreed to anything here; everybody else has, until the policies change. */
const OWES_ALL = 'owes-policies@lumora.example';

const state = resettable(() => ({
  /** Since the policies have changed, everybody owes them. */
  changed: false,
  accepted: new Map<Member, Set<string>>(),
  unpublished: new Set<string>(),
}));

function owedBy(member: Member) {
  const { changed, accepted } = state.current;
  if (!changed && member.email !== OWES_ALL) return [];
  return COMMUNITY_POLICIES.filter(({ versionId }) => !accepted.get(member)?.has(versionId));
}

/** Nobody writes in the community who has yet to agree to its policies; taking back what one wrote is always possible. */
const agreedToPolicies: MiddlewareHandler = async (c, next) => {
  const member = signedInMember(c);
  const isWrite = ['POST', 'PUT', 'PATCH'].includes(c.req.method);
  if (isWrite && member && owedBy(member).some(({ blocking }) => blocking)) {
    throw new Refusal(403, 'Agree to the new policies first', {
      errorCode: COMMUNITY_POLICY_ACCEPTANCE_REQUIRED_CODE,
    });
  }
  await next();
};

export const policies = new Hono()
  .use('/community/posts/*', agreedToPolicies)
  .use('/community/replies/*', agreedToPolicies)
  .use('/community/requests/*', agreedToPolicies)
  .get('/community/policies/acceptance/outstanding', (c) => {
    const locale = language(c);
    const versions = owedBy(requireMember(c)).map(
      ({ versionId, heading, version, changes, blocking }): CommunityPolicyVersion => ({
        versionId,
        versionLabel: `${said(heading, locale)} ${version}`,
        diffSummary: said(changes, locale),
        blocking,
      }),
    );
    return c.json({ versions });
  })
  .post('/community/policies/acceptance', async (c) => {
    const member = requireMember(c);
    const { versionId } = requiredTexts(await jsonBody(c), ['versionId', 'source']);
    if (!COMMUNITY_POLICIES.some((policy) => policy.versionId === versionId))
      throw new Refusal(404, 'There is no such version');
    const { accepted } = state.current;
    accepted.set(member, new Set(accepted.get(member)).add(versionId));
    return c.json({ versionId });
  })
  .get('/community/policies/:key', (c) => {
    const policy = COMMUNITY_POLICIES.find(({ key }) => key === c.req.param('key'));
    if (!policy || state.current.unpublished.has(policy.key))
      throw new Refusal(404, 'This policy isn’t published', { errorCode: 'COMMUNITY_POLICY_NOT_PUBLISHED' });
    const locale = language(c);
    const isForeign = !isSaidIn(policy.body, locale);
    const served = isForeign ? 'en' : locale;
    const document: CommunityPolicyDocument = {
      heading: said(policy.heading, locale),
      versionLabel: policy.version,
      effectiveAt: policy.effectiveAt,
      diffSummary: said(policy.changes, served),
      localeFallbackUsed: isForeign,
      locale: served,
      body: said(policy.body, locale),
      clauses: policy.clauses.map(({ key, heading, body }) => ({
        clauseKey: key,
        heading: said(heading, locale),
        body: said(body, locale),
        localeFallbackUsed: !isForeign && !isSaidIn(body, locale),
      })),
    };
    return c.json(document);
  })
  .get('/community/rules', (c) => {
    const locale = language(c);
    return c.json({
      sections: COMMUNITY_RULES.map(({ ordinal, title, body }) => ({
        ordinal,
        title: said(title, locale),
        body: said(body, locale),
      })),
    });
  });

/** `POST /policies/change`: from now on everybody owes them. `POST /policies/unpublish` with {key} takes one away. */
export const policySwitches = new Hono()
  .post('/policies/change', (c) => {
    state.current.changed = true;
    return c.body(null, 204);
  })
  .post('/policies/unpublish', async (c) => {
    state.current.unpublished.add(requiredTexts(await jsonBody(c), ['key']).key);
    return c.body(null, 204);
  });
