import { Hono } from 'hono';

import { number } from '../src/core/narrow';
import { requireMember } from './members';
import { jsonBody } from './requests';
import { resettable } from './state';

const counts = resettable(() => new Map<string, { count: number; unseenCount: number }>());

export const notifications = new Hono().get('/notifications/unread-count', (c) =>
  c.json(counts.current.get(requireMember(c).userId) ?? { count: 0, unseenCount: 0 }),
);

/** `PUT /members/:id/unread` with {count, unseenCount} sets what waits for a member. */
export const notificationSwitches = new Hono().put('/members/:id/unread', async (c) => {
  const { count, unseenCount } = await jsonBody(c);
  counts.current.set(c.req.param('id'), { count: number(count) ?? 0, unseenCount: number(unseenCount) ?? 0 });
  return c.body(null, 204);
});
