import type { Context, MiddlewareHandler } from 'hono';

import { fields, text, type Fields } from '../src/core/narrow';
import { PHONE_COOKIE, PHONE_SET_COOKIE, PHONE_USER_AGENT } from '../src/device/phoneHeaders';
import { SUPPORTED_LOCALES, type LocaleCode } from '../src/i18n/locales';
import { Refusal } from './refusal';

/** The reachability probe asks without saying who it is. */
const OPEN_PATH = '/api/v1/catalog/genres';

/** Refuses what the app would never send on purpose, so that its mistakes show. */
export const strictRequests: MiddlewareHandler = async (c, next) => {
  if (!c.req.header('Accept')?.includes('application/json'))
    throw new Refusal(400, 'Accept must name application/json');
  if (c.req.path !== OPEN_PATH) {
    language(c);
    const agent = c.req.header(PHONE_USER_AGENT) ?? c.req.header('User-Agent') ?? '';
    if (!/^\S+\/\S+ \([^()]+; [^()]+\)$/.test(agent))
      throw new Refusal(400, 'User-Agent must name the app and device');
  }
  const device = c.req.header('X-Tavorin-Device-Id');
  if (device !== undefined && (device.length < 8 || device.length > 128)) {
    throw new Refusal(400, 'X-Tavorin-Device-Id must have 8 to 128 characters');
  }
  await next();
};

/** A browser hides `Set-Cookie` from the app, so the simulated phone gets a copy that it can read. */
export const mirrorCookies: MiddlewareHandler = async (c, next) => {
  await next();
  const cookie = c.res.headers.get('Set-Cookie');
  if (cookie && c.req.header(PHONE_USER_AGENT)) c.header(PHONE_SET_COOKIE, cookie);
};

/** The language that the app asked for. */
export function language(c: Context): LocaleCode {
  const asked = c.req.header('Accept-Language');
  const locale = SUPPORTED_LOCALES.find((code) => code === asked);
  if (!locale) throw new Refusal(400, 'Accept-Language must be one of the app’s languages');
  return locale;
}

export function cookie(c: Context, name: string): string | undefined {
  const sent = c.req.header(PHONE_COOKIE) ?? c.req.header('Cookie') ?? '';
  const pair = sent.split(/; */).find((entry) => entry.startsWith(`${name}=`));
  return pair?.slice(name.length + 1);
}

/** The JSON record that a write must bring. */
export async function jsonBody(c: Context): Promise<Fields> {
  if (!c.req.header('Content-Type')?.startsWith('application/json')) {
    throw new Refusal(415, 'Content-Type must be application/json');
  }
  const body = fields(await c.req.json().catch(() => undefined));
  if (!body) throw new Refusal(400, 'The body must be a JSON object');
  return body;
}

/** A write that brings anything is wrong here. */
export async function noBody(c: Context): Promise<void> {
  if (await c.req.text()) throw new Refusal(400, 'This request takes no body');
}

/** The texts that a form must have, by name; what is missing comes back as field errors. */
export function requiredTexts<Name extends string>(
  body: Fields,
  names: readonly Name[],
): Record<Name, string> {
  const missing = names.filter((name) => text(body[name]) === undefined);
  if (missing.length) {
    const errors = missing.map((field) => ({ field, message: 'This field is required' }));
    throw new Refusal(400, 'Some fields are missing', { errors });
  }
  return Object.fromEntries(names.map((name) => [name, body[name]])) as Record<Name, string>;
}
