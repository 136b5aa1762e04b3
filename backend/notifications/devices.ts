import { Hono } from 'hono';

import { requireMember, type Member } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, requiredTexts } from '../requests';
import { resettable } from '../state';

const MOST_DEVICES = 10;

type PushDevice = { id: string; userId: string; token: string };

const devices = resettable<PushDevice[]>(() => []);

const of = ({ userId }: Member) => devices.current.filter((device) => device.userId === userId);

/** A token is one phone: whoever registers it takes it over. */
export const pushDevices = new Hono()
  .post('/notifications/devices', async (c) => {
    const member = requireMember(c);
    const { token, platform } = requiredTexts(await jsonBody(c), ['token', 'platform']);
    if (platform !== 'android') throw new Refusal(400, 'platform must be android');
    devices.current = devices.current.filter((device) => device.token !== token);
    if (of(member).length >= MOST_DEVICES)
      throw new Refusal(400, 'You have too many devices', { errorCode: 'DEVICE_LIMIT_EXCEEDED' });
    const device = { id: crypto.randomUUID(), userId: member.userId, token };
    devices.current.push(device);
    return c.json({ data: { id: device.id } }, 201);
  })
  .delete('/notifications/devices/:id', (c) => {
    const device = of(requireMember(c)).find(({ id }) => id === c.req.param('id'));
    if (!device) throw new Refusal(404, 'There is no such device');
    devices.current = devices.current.filter((each) => each !== device);
    return c.body(null, 204);
  });

/** `GET /members/:id/push-devices` lists the tokens that a member's messages go to. */
export const pushDeviceSwitches = new Hono().get('/members/:id/push-devices', (c) =>
  c.json(devices.current.filter(({ userId }) => userId === c.req.param('id')).map(({ token }) => token)),
);
