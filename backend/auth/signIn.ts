/*
 * Signs people in by mailed code or link, by phone, and through a second step. Each request route
 * files a code under an address, a number or a token, and the matching verify route redeems it
 * under the same key before a session is answered. The shared conditions decide which phone
 * channels are open and whether mailed links still work. Links have a token store of their own
 * here, apart from the codes.
 */
import { Hono } from 'hono';

import { isValidE164 } from '../../src/auth/phone/phoneInput';
import { Refusal } from '../refusal';
import { jsonBody, requiredTexts } from '../requests';
import { resettable } from '../state';
import { accountAt, isKnown, securityOf } from './accounts';
import { admit, challengeBy, deviceOf, redeemBackupCode, startedSession } from './admission';
import { CODE_LIFE_S, isUnderWay, redeemCode, sendCode } from './codes';
import { conditions } from './conditions';

/**
 * The address that each mailed link signs in. A further request for the same address adds a token
 * and leaves earlier ones in place.
 */
const linkTokens = resettable(() => new Map<string, string>());

export const signIn = new Hono()
  .post('/auth/magic-link/request', async (c) => {
    const { email } = requiredTexts(await jsonBody(c), ['email']);
    if (!/^\S+@\S+\.\S+$/.test(email)) throw fieldRefusal('email', 'This is no email address');
    const token = crypto.randomUUID();
    linkTokens.current.set(token, email);
    // One mail serves both ways in: the code filed under the address, and the link with the token
    // stored just above.
    sendCode(email, { via: 'mail', to: email, link: `/en/sign-in?token=${token}` });
    return c.json({ data: { expiresInSeconds: CODE_LIFE_S } });
  })
  .post('/auth/magic-link/verify-code', async (c) => {
    const { email, code } = requiredTexts(await jsonBody(c), ['email', 'code']);
    // The result is not looked at, so only a throw from redeemCode keeps admit from running.
    redeemCode(email, code);
    return admit(c, email);
  })
  .get('/auth/magic-link/verify', (c) => {
    const token = c.req.query('token') ?? '';
    const email = linkTokens.current.get(token);
    // The codes condition governs links as well. When it is not 'valid', a known token is refused
    // but stays stored, because the delete comes after this check.
    if (!email || conditions.current.codes !== 'valid')
      throw new Refusal(400, 'This link has expired or was already used.', { errorCode: 'TOKEN_EXPIRED' });
    // Makes the link work once: opening it again finds no address and is refused.
    linkTokens.current.delete(token);
    return admit(c, email);
  })

  .get('/auth/phone/channels', (c) => {
    const { channels, smsNewNumbers, phoneAvailable } = conditions.current;
    return c.json({ data: { channels, smsNewNumbers, phoneAvailable } });
  })
  .post('/auth/phone/request', async (c) => {
    const body = await jsonBody(c);
    const { phoneNumber } = requiredTexts(body, ['phoneNumber', 'purpose']);
    if (!isValidE164(phoneNumber)) throw fieldRefusal('phoneNumber', 'This is no phone number');
    const channel = deliverableChannel(phoneNumber, body.channel === 'whatsapp');
    // Only a request marked as a resend can go without a new message, and only if a code is under
    // way on the channel chosen now. When the choice has moved from sms to whatsapp, for example,
    // the check is made for whatsapp.
    const alreadySent = body.resend === true && isUnderWay(phoneNumber, channel);
    if (!alreadySent) sendCode(phoneNumber, { via: channel, to: phoneNumber });
    return c.json({ data: { channel, alreadySent, expiresInSeconds: CODE_LIFE_S } });
  })
  .post('/auth/phone/retry', async (c) => {
    const { phoneNumber } = requiredTexts(await jsonBody(c), ['phoneNumber', 'purpose']);
    // The called code is filed under the number, as a texted one is, so the same verify route
    // takes both.
    sendCode(phoneNumber, { via: 'call', to: phoneNumber });
    return c.json({ data: { channel: 'call', expiresInSeconds: CODE_LIFE_S } });
  })
  .post('/auth/phone/verify', async (c) => {
    const { phoneNumber, code } = requiredTexts(await jsonBody(c), ['phoneNumber', 'code']);
    redeemCode(phoneNumber, code);
    return admit(c, phoneNumber);
  })

  .post('/auth/2fa/verify', async (c) => {
    const body = await jsonBody(c);
    const { challengeToken, code, method } = requiredTexts(body, ['challengeToken', 'code', 'method']);
    // The token leads back to the address from the first step, so the request need not name one.
    const { address } = challengeBy(challengeToken);
    const { member, isNewUser } = accountAt(address);
    // Backup codes belong to the member, while a code from another method is filed under the
    // challenge token.
    if (method === 'backup_code') redeemBackupCode(member, code);
    else redeemCode(challengeToken, code);
    // Must stay after the redemption, so that a code that makes it throw does not leave the device
    // trusted.
    if (body.trustDevice === true) securityOf(member).trustedDevices.set(deviceOf(c), Date.now());
    return startedSession(c, member, isNewUser);
  });

/**
 * The message goes out twice: for the whole answer, and under the field's name so that a form can
 * place it.
 */
function fieldRefusal(field: string, message: string): Refusal {
  return new Refusal(400, message, { errors: [{ field, message }] });
}

/** A new number may have to take its code on WhatsApp although a text was asked for. */
function deliverableChannel(phoneNumber: string, wantsWhatsapp: boolean): 'sms' | 'whatsapp' {
  const { channels, smsNewNumbers, textsSpent, phoneAvailable } = conditions.current;
  const hasWhatsapp = channels.includes('whatsapp');
  // Checked before the channels, since none of them helps while phone sign-in is off.
  if (!phoneAvailable) throw new Refusal(503, 'Signing in by phone is not available right now.');
  if (wantsWhatsapp && hasWhatsapp) return 'whatsapp';
  // Known numbers may get a text even when smsNewNumbers is off.
  if (!textsSpent && (smsNewNumbers || isKnown(phoneNumber))) return 'sms';
  // Steps in for new numbers only while texts remain. With smsNewNumbers off and WhatsApp open, an
  // unknown number that asked for a text gets 'whatsapp'; once textsSpent is true, the same
  // request ends in the 429 below, and WhatsApp has to be asked for outright.
  if (!textsSpent && hasWhatsapp) return 'whatsapp';
  const message = 'No more text messages can be sent today.';
  throw new Refusal(429, message, { errorCode: 'SMS_BUDGET_EXCEEDED' });
}
