import { apiGet, type ApiRequestOptions } from '../../core/api/apiClient';
import { withQuery } from '../../core/api/query';
import { flag, number, type Fields } from '../../core/narrow';
import { pageFrom, type NumberedPage } from '../../core/state/paging';
import { createTicket } from '../../support/client/deskApi';
import { all, record, string } from '../model/client/shape';
import { APPEAL_CATEGORY } from './appealLimits';

export const COMMUNITY_STATEMENTS_PATH = '/community/statements';
export const COMMUNITY_STATEMENTS_PAGE_SIZE = 20;

/** A decision about the member or about something that they wrote. */
export type CommunityStatement = {
  /** Goes back with an appeal as it came. */
  id: string | number;
  /** One of `COMMUNITY_STATEMENT_ACTION_KINDS`. */
  actionKind: string;
  /** One of `COMMUNITY_STATEMENT_TARGET_KINDS`. */
  targetKind?: string | null;
  /** Why, in words for the member. */
  memberMessage?: string;
  createdAt?: string;
  /** The language of the message. */
  deliveredLocale?: string | null;
  withdrawn?: boolean;
  overturned?: boolean;
  automated?: boolean;
  clauseKey?: string | null;
  policyVersionLabel?: string | null;
};

const statementFields = record<CommunityStatement>(
  {
    id: (value) => string(value) ?? number(value),
    ...all(['actionKind', 'targetKind', 'memberMessage', 'createdAt', 'deliveredLocale'], string),
    ...all(['clauseKey', 'policyVersionLabel'], string),
    ...all(['withdrawn', 'overturned', 'automated'], flag),
  },
  'id',
);

function statement(value: unknown): CommunityStatement | undefined {
  const read = statementFields(value);
  return read?.actionKind ? read : undefined;
}

/** The member's own, newest first; pages count from 0. */
export async function fetchCommunityStatements(
  page = 0,
  options: ApiRequestOptions = {},
): Promise<NumberedPage<CommunityStatement>> {
  const path = withQuery(COMMUNITY_STATEMENTS_PATH, { page, size: COMMUNITY_STATEMENTS_PAGE_SIZE });
  return pageFrom(await apiGet(path, options), statement);
}

export function createAppealTicket(
  {
    subject,
    message,
    statementId,
  }: { subject: string; message: string; statementId: CommunityStatement['id'] },
  options: ApiRequestOptions = {},
): Promise<Fields | undefined> {
  const appeal = { subject, message, category: APPEAL_CATEGORY, appealStatementId: statementId };
  return createTicket(appeal, options);
}
