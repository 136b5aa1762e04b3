import { Hono, type Context } from 'hono';

import { memberNamed, requireMember } from '../members';
import { Refusal } from '../refusal';
import { jsonBody } from '../requests';
import { resettable } from '../state';

type Entry = { handle: string | null; displayName: string | null; createdAt: string };

const GONE: Entry = { handle: null, displayName: null, createdAt: '2026-03-01T10:00:00Z' };

/** By kind and member. Everybody once blocked an account that is gone. */
const lists = resettable(() => new Map<string, Entry[]>());
const visibilities = resettable(() => new Map<string, string>());

/** Whom a member doesn't want to hear from, and what others may see of them. */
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

for (const kind of ['blocks', 'mutes'] as const) {
  const keyOf = (c: Context) => `${kind} ${requireMember(c).userId}`;
  const entriesOf = (c: Context) => lists.current.get(keyOf(c)) ?? (kind === 'blocks' ? [GONE] : []);
  privacy
    .get(`/user/${kind}`, (c) => c.json({ data: entriesOf(c) }))
    .put(`/user/${kind}/:handle`, (c) => {
      const found = memberNamed(c.req.param('handle').toLowerCase());
      if (!found || found === requireMember(c)) throw new Refusal(404, 'There is no such member');
      const { username: handle, displayName } = found;
      const others = entriesOf(c).filter((entry) => entry.handle !== handle);
      lists.current.set(keyOf(c), [{ handle, displayName, createdAt: new Date().toISOString() }, ...others]);
      return c.json({ active: true });
    })
    .delete(`/user/${kind}/:handle`, (c) => {
      lists.current.set(
        keyOf(c),
        entriesOf(c).filter(({ handle }) => handle !== c.req.param('handle')),
      );
      return c.json({ active: false });
    });
}
