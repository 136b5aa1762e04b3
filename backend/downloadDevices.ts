import { Hono } from 'hono';

import { jsonBody, requiredTexts } from './requests';
import { Refusal } from './refusal';
import { resettable } from './state';

const tokens = resettable(() => new Set<string>());

const DAILY_CAP = 3;

/** One device's downloads of a day. A file counts once, however often it is fetched; so does each kind of reward. */
export type Allowance = { dailyCap: number; used: number; files: Set<string>; rewarded: Set<string> };

const allowances = resettable(() => new Map<string, Allowance>());

export function allowanceOf(device: string): Allowance {
  const today = `${new Date().toDateString()} ${device}`;
  const known = allowances.current.get(today);
  if (known) return known;
  const fresh: Allowance = { dailyCap: DAILY_CAP, used: 0, files: new Set(), rewarded: new Set() };
  allowances.current.set(today, fresh);
  return fresh;
}

/** Gives the whole allowance back, or one download more; false when today's reward has been had. */
export function creditReward(device: string, kind: 'DOWNLOAD' | 'DOWNLOAD_BONUS'): boolean {
  const allowance = allowanceOf(device);
  if (allowance.rewarded.has(kind)) return false;
  allowance.rewarded.add(kind);
  if (kind === 'DOWNLOAD') allowance.used = 0;
  else allowance.dailyCap += 1;
  return true;
}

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
