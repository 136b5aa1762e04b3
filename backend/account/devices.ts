import { Hono } from 'hono';

import type { UserDevice } from '../../src/settings/devices/userDevices';
import { requireMember } from '../members';
import { forgetPushDevice, pushDevicesOf } from '../notifications/devices';
import { Refusal } from '../refusal';
import { resettable } from '../state';

const DAY_MS = 86_400_000;
const ago = (days: number) => new Date(Date.now() - days * DAY_MS).toISOString();

const device = (id: string, kind: string, more: Partial<UserDevice>): UserDevice => ({
  id,
  kind,
  label: null,
  lastSeenAt: ago(1),
  createdAt: ago(40),
  revokedAt: null,
  pushTokenId: kind === 'playback' ? null : `token-${id}`,
  pushExpired: false,
  ...more,
});

const STUBBORN = 'projector';

/** One device for each way in which a list can show it. */
const everybodys = () => [
  device('tablet', 'linked', { label: 'Tablet in the kitchen' }),
  device(STUBBORN, 'playback', { label: 'Projector that stays linked', lastSeenAt: ago(0.1) }),
  device('old-phone', 'push', { label: 'Old phone', pushExpired: true, lastSeenAt: ago(90) }),
  device('lost-phone', 'push', { revokedAt: ago(12) }),
  device('sign', 'billboard', { label: 'Foyer display', lastSeenAt: null }),
];

const revoked = resettable(() => new Map<string, string>());

/** The devices that a member's messages go to, or that they watch on. */
export const userDevices = new Hono()
  .get('/user/devices', (c) => {
    const member = requireMember(c);
    const phones = pushDevicesOf(member).map(({ id, label, createdAt }) =>
      device(id, 'push', { label, createdAt, lastSeenAt: new Date().toISOString() }),
    );
    const others = everybodys().map((each) => ({
      ...each,
      revokedAt: revoked.current.get(`${member.userId} ${each.id}`) ?? each.revokedAt,
    }));
    return c.json({ data: [...phones, ...others] });
  })
  .delete('/user/devices/:id', (c) => {
    const member = requireMember(c);
    const id = c.req.param('id');
    if (forgetPushDevice(member, id)) return c.json({ pushRevoked: true, playbackRevoked: false });
    const found = everybodys().find((each) => each.id === id);
    if (!found) throw new Refusal(404, 'There is no such device');
    if (id === STUBBORN) return c.json({ pushRevoked: false, playbackRevoked: false });
    revoked.current.set(`${member.userId} ${id}`, new Date().toISOString());
    return c.json({ pushRevoked: found.kind !== 'playback', playbackRevoked: found.kind !== 'push' });
  });
