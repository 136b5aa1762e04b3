import { Hono } from 'hono';

import { memberFor, startSession } from './members';
import { jsonBody, requiredTexts } from './requests';

/** `POST /sessions` with {account} signs somebody in without a code, for journeys that are about something else. */
export const sessionSwitch = new Hono().post('/sessions', async (c) => {
  const { account } = requiredTexts(await jsonBody(c), ['account']);
  const { member } = memberFor(account);
  return c.json({ userId: member.userId, session: startSession(member) }, 201);
});
