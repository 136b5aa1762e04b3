import { Hono, type Context } from 'hono';

import { Refusal } from '../refusal';
import { jsonBody, requiredTexts } from '../requests';
import { resettable } from '../state';
import { accountAt, isKnown, securityOf } from './accounts';
import { admit } from './admission';
import { redeemCode, sendCode } from './codes';

/** Accounts that wait to be connected to a provider, by the token that stands for the attempt. */
const attempts = resettable(() => new Map<string, string>());

/** An account that never used the provider must first be proven to belong to the same person. */
export function linkNeeded(address: string): { linkToken: string; hasPassword: boolean } | null {
  if (!isKnown(address)) return null;
  const { hasGoogle, password } = securityOf(accountAt(address).member);
  if (hasGoogle) return null;
  const linkToken = crypto.randomUUID();
  attempts.current.set(linkToken, address);
  return { linkToken, hasPassword: password !== null };
}

export const accountLinks = new Hono()
  .post('/auth/oauth2/link/email/request', async (c) => {
    const { linkToken } = requiredTexts(await jsonBody(c), ['linkToken']);
    const email = addressOf(linkToken);
    sendCode(linkToken, { via: 'mail', to: email });
    return c.json({ email });
  })
  .post('/auth/oauth2/link/email/verify', async (c) => {
    const { linkToken, code } = requiredTexts(await jsonBody(c), ['linkToken', 'code']);
    addressOf(linkToken);
    redeemCode(linkToken, code);
    return connect(c, linkToken);
  })
  .post('/auth/oauth2/link/confirm', async (c) => {
    const { linkToken, password } = requiredTexts(await jsonBody(c), ['linkToken', 'password']);
    if (password !== securityOf(accountAt(addressOf(linkToken)).member).password) {
      const message = 'That password is not right';
      throw new Refusal(400, message, { errors: [{ field: 'password', message }] });
    }
    return connect(c, linkToken);
  });

function addressOf(linkToken: string): string {
  const address = attempts.current.get(linkToken);
  if (!address) throw new Refusal(400, 'That took too long. Please sign in again.');
  return address;
}

function connect(c: Context, linkToken: string): Response {
  const address = addressOf(linkToken);
  attempts.current.delete(linkToken);
  securityOf(accountAt(address).member).hasGoogle = true;
  return admit(c, address);
}
