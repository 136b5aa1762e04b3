/*
 * Serves decisions as numbered pages of statements. The seeded decisions are repeated to fill
 * several pages, turned into records and held until a reset; the banned member gets them, and
 * others get an empty list.
 */
import { Hono } from 'hono';

import { numberedPage } from '../catalogue/paging';
import { DECISIONS, type Decision } from '../data/decisions';
import { requireMember, type Member } from '../members';
import { resettable } from '../state';
import { BANNED } from './standing';

const DAY_MS = 24 * 3_600_000;
/** Enough for three pages. */
const ROUNDS = 5;

/**
 * Each round reuses the same decisions, so id and time come from the place in the whole list: age
 * 3 gives statement-4, 27 days back. The newest comes first.
 */
const decided = resettable(() =>
  Array.from({ length: ROUNDS }, () => DECISIONS)
    .flat()
    .map((decision, age) => statementRecord(decision, `statement-${age + 1}`, Date.now() - age * 9 * DAY_MS)),
);

function statementRecord(
  { actionKind, targetKind, message, language, clause, automated, outcome }: Decision,
  id: string,
  at: number,
) {
  return {
    id,
    actionKind,
    targetKind: targetKind ?? null,
    memberMessage: message,
    createdAt: new Date(at).toISOString(),
    deliveredLocale: language,
    withdrawn: outcome === 'withdrawn' || outcome === 'both',
    overturned: outcome === 'overturned' || outcome === 'both',
    automated: automated === true,
    clauseKey: clause ?? null,
    policyVersionLabel: clause ? '2026-03' : null,
  };
}

export function statementsAbout(member: Member) {
  return member.email === BANNED ? decided.current : [];
}

export const statements = new Hono().get('/community/statements', (c) =>
  c.json(numberedPage(c, statementsAbout(requireMember(c)), (statement) => statement)),
);
