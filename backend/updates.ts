import { Hono } from 'hono';

import { fields } from '../src/core/narrow';
import { Refusal } from './refusal';
import { resettable } from './state';

const rule = resettable<Record<string, unknown>>(() => ({ mode: 'none' }));

export const updates = new Hono().get('/app/force-update', (c) => {
  const { platform, package: packageName, versionCode } = c.req.query();
  if (platform !== 'android' || !packageName || !/^[1-9]\d*$/.test(versionCode ?? '')) {
    throw new Refusal(400, 'An update check names its platform, package and version');
  }
  return c.json({ ...rule.current, visitorCountry: 'GB' });
});

/** `POST /force-update` with the rule that every build gets: {mode, url?, forceAt?, title?, body?, …}. */
export const updateSwitch = new Hono().post('/force-update', async (c) => {
  rule.current = fields(await c.req.json()) ?? { mode: 'none' };
  return c.body(null, 204);
});
