import { Hono } from 'hono';

import { requireMember } from '../members';
import { jsonBody } from '../requests';
import { resettable } from '../state';

const visibilities = resettable(() => new Map<string, string>());

/** What others may see of a member. */
export const privacy = new Hono()
  .get('/user/profile/privacy', (c) => {
    const { userId } = requireMember(c);
    return c.json({
      data: [{ section: 'ACTIVITY', visibility: visibilities.current.get(userId) ?? 'PRIVATE' }],
    });
  })
  .put('/user/profile/privacy/:section', async (c) => {
    const { userId } = requireMember(c);
    const visibility = String((await jsonBody(c)).visibility);
    visibilities.current.set(userId, visibility);
    return c.json({ section: c.req.param('section'), visibility });
  });
