import { Hono } from 'hono';

import { securityOf } from '../auth/accounts';
import { requireMember } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, noBody, requiredTexts } from '../requests';
import { resettable } from '../state';

const HOUR = 3_600_000;
const ago = (hours: number) => new Date(Date.now() - hours * HOUR).toISOString();

/** One session for each way in which a list can name it. */
const elsewhere = () => [
  {
    sessionId: 'laptop',
    browserName: 'Firefox',
    osName: 'Linux',
    locationLabel: 'Lisbon, Portugal',
    createdAt: ago(90),
    lastAccessedAt: ago(3),
  },
  { sessionId: 'script', isBot: true, createdAt: ago(400), lastAccessedAt: ago(200) },
  {
    sessionId: 'nameless',
    city: 'Porto',
    approximate: true,
    createdAt: ago(30),
    lastAccessedAt: ago(0.3),
  },
];

const ended = resettable(() => new Map<string, Set<string>>());

const endedBy = (userId: string) => {
  const { current } = ended;
  const known = current.get(userId) ?? new Set<string>();
  current.set(userId, known);
  return known;
};

export function endOtherSessions(userId: string): void {
  for (const { sessionId } of elsewhere()) endedBy(userId).add(sessionId);
}

export const security = new Hono()
  .get('/auth/sessions', (c) => {
    const { userId } = requireMember(c);
    const here = {
      sessionId: 'here',
      isCurrent: true,
      browserName: 'Lumora',
      deviceName: 'Simulated phone',
      createdAt: ago(0.1),
    };
    const others = elsewhere().filter(({ sessionId }) => !endedBy(userId).has(sessionId));
    return c.json({ sessions: [here, ...others], maxSessions: 5 });
  })
  .delete('/auth/sessions/:id', (c) => {
    endedBy(requireMember(c).userId).add(c.req.param('id'));
    return c.body(null, 204);
  })
  .post('/auth/sessions/revoke-all-others', async (c) => {
    await noBody(c);
    endOtherSessions(requireMember(c).userId);
    return c.json({});
  })
  .post('/auth/password/set', async (c) => {
    const member = requireMember(c);
    const { newPassword } = requiredTexts(await jsonBody(c), ['newPassword', 'confirmPassword']);
    if (newPassword.length < 8) throw new Refusal(400, 'Use at least 8 characters');
    securityOf(member).password = newPassword;
    member.hasPassword = true;
    return c.json({});
  });
