import type { CommunityStatement } from './statementsApi';

export const COMMUNITY_STATEMENT_ACTION_KINDS = ['HIDE', 'REMOVE', 'SANCTION', 'SCOPE_BAN', 'WARN'] as const;
export const COMMUNITY_STATEMENT_TARGET_KINDS = ['POST', 'REPLY', 'LIST', 'LIST_COMMENT'] as const;

/** These say what they were about. */
const TARGETED_KINDS: readonly string[] = ['HIDE', 'REMOVE'];
const TARGETS: readonly (string | null | undefined)[] = COMMUNITY_STATEMENT_TARGET_KINDS;

type Outcome = Pick<CommunityStatement, 'withdrawn' | 'overturned'>;

/** Names a statement in a list. */
export function statementKey({ id }: Pick<CommunityStatement, 'id'>): string {
  return String(id);
}

export function statementActionKindKey(actionKind: string, targetKind?: string | null): string {
  const isTargeted = TARGETED_KINDS.includes(actionKind) && TARGETS.includes(targetKind);
  return `community.statements.kind.${actionKind}${isTargeted ? `_${targetKind}` : ''}`;
}

export function statementStatusKey({ withdrawn, overturned }: Outcome): string | null {
  if (withdrawn) return 'community.statements.withdrawn';
  return overturned ? null : 'community.statements.active';
}

export function statementOverturnedKey({ overturned }: Outcome): string | null {
  return overturned ? 'community.statements.overturned' : null;
}

export function statementReviewKey({ automated }: Pick<CommunityStatement, 'automated'>): string {
  return automated ? 'community.statements.automated' : 'community.statements.humanReviewed';
}

/** The rule that was broken, in the wording of its time. */
export function statementCitation({
  clauseKey,
  policyVersionLabel,
}: Pick<CommunityStatement, 'clauseKey' | 'policyVersionLabel'>): { clause: string; version: string } | null {
  return clauseKey && policyVersionLabel ? { clause: clauseKey, version: policyVersionLabel } : null;
}

/** Whether the member may be unable to read it. Another country's form of their language is theirs all the same. */
export function isStatementLocaleForeign(
  deliveredLocale: string | null | undefined,
  viewerLocale: string | null | undefined,
): boolean {
  const [delivered = '', ...deliveredTags] = subtags(deliveredLocale);
  const [viewer = '', ...viewerTags] = subtags(viewerLocale);
  if (!delivered || !viewer) return false;
  if (delivered !== viewer) return true;
  return delivered === 'zh' && isTraditional(deliveredTags) !== isTraditional(viewerTags);
}

function subtags(locale: string | null | undefined): string[] {
  return (locale ?? '').trim().toLowerCase().split(/[-_]/);
}

/** Chinese has two scripts, and few read both with ease. */
function isTraditional(tags: readonly string[]): boolean {
  return tags.some((tag) => ['tw', 'hk', 'mo', 'hant'].includes(tag));
}
