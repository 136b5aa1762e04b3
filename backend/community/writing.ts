/*
 * Turns the fields an app sent into a contribution by the member, or refuses them with an error on
 * the body field. It stores nothing and takes nothing from the allowance; both are left to the
 * caller.
 */
import { list, text, type Fields } from '../../src/core/narrow';
import { span } from '../../src/community/model/client/postAnswers';
import { communityBodyMaxLength } from '../../src/community/model/rules/composing';
import type { Member } from '../members';
import { Refusal } from '../refusal';
import { composerState } from './standing';
import type { Contribution } from './store';

/** What a member has just written, as their app sent it. */
export function contributionBy(member: Member, sent: Fields, { mayBeEmpty = false } = {}): Contribution {
  // Trimmed before it is measured, so spaces at the ends don't count towards the limit, and a text
  // of spaces alone is refused as EMPTY unless mayBeEmpty is set.
  const body = text(sent.body)?.trim() ?? '';
  const max = communityBodyMaxLength(composerState(member).belowFloor === true);
  if (body.length > max) refuse('TOO_LONG', `Use no more than ${max} characters`);
  if (body === '' && !mayBeEmpty) refuse('EMPTY', 'Write something first');
  return {
    id: crypto.randomUUID(),
    by: member,
    language: 'en',
    body: { en: body },
    references: sent.references === undefined ? undefined : list(sent.references, span),
    createdAt: Date.now(),
    likesElsewhere: 0,
    likedBy: new Set(),
    marks: new Set(sent.spoiler === true ? ['spoiler'] : []),
    removed: null,
  };
}

function refuse(reason: string, message: string): never {
  throw new Refusal(400, message, {
    errorCode: 'COMMUNITY_CONTENT_REJECTED',
    errors: [{ field: 'body', message }],
    metadata: { reason },
  });
}
