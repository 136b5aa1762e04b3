import { Hono } from 'hono';

import { securityOf } from '../auth/accounts';
import { requireMember } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, requiredTexts } from '../requests';

/** The outside accounts by which a member can sign in. Google is the only one here, and the phone itself connects it. */
export const connections = new Hono()
  .get('/auth/oauth2/connect', (c) => {
    const member = requireMember(c);
    const google = {
      provider: 'google',
      providerName: 'Google',
      providerEmail: member.email,
      linkedAt: member.createdAt,
    };
    return c.json({ connections: securityOf(member).hasGoogle ? [google] : [] });
  })
  .get('/auth/oauth2/providers', (c) => c.json({ providers: [{ id: 'google', name: 'Google' }] }))
  .post('/auth/oauth2/connect/google/native', async (c) => {
    const security = securityOf(requireMember(c));
    requiredTexts(await jsonBody(c), ['idToken', 'nonce']);
    if (security.hasGoogle) throw new Refusal(409, 'You have connected a Google account already');
    security.hasGoogle = true;
    return c.json({ message: 'Your Google account is connected' });
  })
  .delete('/auth/oauth2/connect/:provider', (c) => {
    const member = requireMember(c);
    if (c.req.param('provider') !== 'google' || !securityOf(member).hasGoogle)
      throw new Refusal(404, 'No such account is connected');
    securityOf(member).hasGoogle = false;
    return c.body(null, 204);
  });
