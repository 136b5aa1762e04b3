import { Hono } from 'hono';

import { list, oneOf, text, type Fields } from '../../src/core/narrow';
import { Refusal } from '../refusal';
import { jsonBody } from '../requests';
import { resettable } from '../state';
import { DEMANDS, type Demand } from './demands';

const CODE_STATES = ['valid', 'expired', 'exhausted'] as const;

/** What sign-in and the accounts are like right now, for everybody. */
export const conditions = resettable(() => ({
  channels: ['sms', 'whatsapp'],
  smsNewNumbers: true,
  phoneAvailable: true,
  /** No more text messages can be paid for today. */
  textsSpent: false,
  /** What becomes of codes that were sent. */
  codes: 'valid' as (typeof CODE_STATES)[number],
  /** What every member suddenly owes before the backend serves them again. */
  demand: null as Demand | null,
  /** The older app may hand its session over. */
  transferOffered: false,
}));

const readers: { [Name in keyof typeof conditions.current]: (value: unknown) => unknown } = {
  channels: (value) => list(value, text),
  smsNewNumbers: Boolean,
  phoneAvailable: Boolean,
  textsSpent: Boolean,
  codes: (value) => oneOf(CODE_STATES, value),
  demand: (value) => (value === null ? null : oneOf(Object.values(DEMANDS), value)),
  transferOffered: Boolean,
};

/** `PATCH /accounts` with any of the conditions sets them; `GET /accounts` tells them. */
export const accountSwitches = new Hono()
  .get('/accounts', (c) => c.json(conditions.current))
  .patch('/accounts', async (c) => {
    const change: Fields = {};
    for (const [name, value] of Object.entries(await jsonBody(c))) {
      change[name] = name in readers ? readers[name as keyof typeof readers](value) : undefined;
      if (change[name] === undefined) throw new Refusal(400, `${name} can't be ${JSON.stringify(value)}`);
    }
    Object.assign(conditions.current, change);
    return c.body(null, 204);
  });
