import { Hono } from 'hono';
import { createHash } from 'node:crypto';

import { endAllSessions, endSession, memberInAnyCase, requireMember } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, noBody, requiredTexts } from '../requests';
import { resettable } from '../state';
import { admit, startedSession } from './admission';

/** What the older app has handed over: a code, and the challenge that its redeemer must answer. */
const handedOver = resettable(() => new Map<string, string>());

export const session = new Hono()
  .get('/auth/me', (c) => {
    const { preferences, deletionAt, renamedAt, ...member } = memberInAnyCase(c);
    return c.json({ data: member });
  })
  .post('/auth/logout', async (c) => {
    await noBody(c);
    endSession(c);
    return c.body(null, 204);
  })
  .post('/auth/token/refresh', (c) => startedSession(c, requireMember(c), false))
  .post('/auth/session-transfer/redeem', async (c) => {
    const { code, codeVerifier } = requiredTexts(await jsonBody(c), ['code', 'codeVerifier']);
    const challenge = handedOver.current.get(code);
    handedOver.current.delete(code);
    if (!challenge || createHash('sha256').update(codeVerifier).digest('base64url') !== challenge)
      throw new Refusal(400, 'This code is not valid', { errorCode: 'HANDOFF_CODE_INVALID' });
    return admit(c, 'member@lumora.example');
  });

/**
 * `DELETE /sessions` signs everybody out, as from another device. `POST /session-transfer` with the challenge that the
 * older app was given answers the code that it hands over.
 */
export const sessionSwitches = new Hono()
  .delete('/sessions', (c) => {
    endAllSessions();
    return c.body(null, 204);
  })
  .post('/session-transfer', async (c) => {
    const { challenge } = requiredTexts(await jsonBody(c), ['challenge']);
    const code = crypto.randomUUID();
    handedOver.current.set(code, challenge);
    return c.json({ code });
  });
