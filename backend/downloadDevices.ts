import { Hono } from 'hono';

import { jsonBody, requiredTexts } from './requests';
import { Refusal } from './refusal';
import { resettable } from './state';

const tokens = resettable(() => new Set<string>());

export const downloadDevices = new Hono().post('/library/downloads/device-token', async (c) => {
  if (c.req.header('X-Tavorin-Device-Id') !== undefined) {
    throw new Refusal(400, 'A device that asks for a token has no name yet');
  }
  const superseded = (await c.req.raw.clone().text())
    ? requiredTexts(await jsonBody(c), ['supersedesDeviceId']).supersedesDeviceId
    : undefined;
  const deviceToken = `${superseded ?? crypto.randomUUID()}_${crypto.randomUUID().replaceAll('-', '')}`;
  tokens.current.add(deviceToken);
  return c.json({ deviceToken });
});

/** For the requests of the download family: refuses a token that this backend didn't sign. */
export function requireDeviceToken(token: string | undefined): string {
  if (token && tokens.current.has(token)) return token;
  throw new Refusal(400, 'The download device token is not valid', {
    errorCode: 'DOWNLOAD_DEVICE_TOKEN_INVALID',
  });
}
