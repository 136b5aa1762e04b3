import { Hono } from 'hono';

import { oneOf, text } from '../../src/core/narrow';
import type { CommunityReportReceipt } from '../../src/community/model/records/members';
import { COMMUNITY_REPORT_REASONS } from '../../src/community/model/records/vocabulary';
import { isCommunityReportSubmittable } from '../../src/community/model/rules/reports';
import { requireMember } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, requiredTexts } from '../requests';
import { resettable } from '../state';
import { isBy, postById, replyById } from './store';

/** The first report's reference, by what it is about: later ones join it. */
const received = resettable(() => new Map<string, string>());

export const communityReports = new Hono().post('/community/reports', async (c) => {
  const member = requireMember(c);
  const body = await jsonBody(c);
  const { targetKind, targetId, reason } = requiredTexts(body, ['targetKind', 'targetId', 'reason']);
  const content = targetKind === 'REPLY' ? replyById(targetId).reply : postById(targetId);
  const refuse = (field: string, message: string) =>
    new Refusal(400, 'This report can’t be taken', { errors: [{ field, message }] });
  if (isBy(content, member)) throw refuse('targetId', 'You can’t report what you wrote yourself');
  if (!oneOf<string>(COMMUNITY_REPORT_REASONS, reason)) throw refuse('reason', 'There is no such reason');
  if (!isCommunityReportSubmittable(reason, text(body.note))) throw refuse('note', 'Tell us what is wrong');

  const { current: known } = received;
  const earlier = known.get(targetId);
  const ticketReference = earlier ?? `COM-${3001 + known.size}`;
  known.set(targetId, ticketReference);
  const receipt: CommunityReportReceipt = { collapsed: earlier !== undefined, ticketReference, reason };
  return c.json(receipt, 201);
});
