import type { Context } from 'hono';

import type { Member } from '../members';
import { Refusal } from '../refusal';
import { resettable } from '../state';

const written = resettable(() => new Map<string, unknown>());

/** What the member's app sends again under the same `Idempotency-Key` was written the first time. */
export function writtenOnce<T>(c: Context, member: Member, write: () => T): T {
  const attempt = c.req.header('Idempotency-Key');
  if (!attempt) throw new Refusal(400, 'This write needs an Idempotency-Key');
  const key = [member.userId, c.req.path, attempt].join(' ');
  if (!written.current.has(key)) written.current.set(key, write());
  return written.current.get(key) as T;
}
