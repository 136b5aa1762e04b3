import { MAGIC_CODE_ALPHABET } from '../../src/forms/codeAlphabet';
import { Refusal } from '../refusal';
import { resettable } from '../state';
import { conditions } from './conditions';
import { deliver, type SentMessage } from './messages';
import { randomCode } from './randomCode';

export const CODE_LIFE_S = 600;
const CODE_LENGTH = 6;
const TRIES = 5;
const UNDER_WAY_MS = 20_000;

type SentCode = { code: string; via: SentMessage['via']; sentAt: number; triesLeft: number };

/** The last code of each address, number or challenge. */
const codes = resettable(() => new Map<string, SentCode>());

export function sendCode(subject: string, message: Omit<SentMessage, 'code'>): void {
  const code = randomCode(message.via === 'mail' ? MAGIC_CODE_ALPHABET : '0123456789', CODE_LENGTH);
  codes.current.set(subject, { code, via: message.via, sentAt: Date.now(), triesLeft: TRIES });
  deliver({ ...message, code });
}

/** A code went out this way a moment ago and may still arrive. */
export function isUnderWay(subject: string, via: SentMessage['via']): boolean {
  const sent = codes.current.get(subject);
  return sent?.via === via && Date.now() - sent.sentAt < UNDER_WAY_MS;
}

/** A code works once. */
export function redeemCode(subject: string, code: string): void {
  const sent = codes.current.get(subject);
  const { codes: state } = conditions.current;
  if (!sent || state === 'expired' || Date.now() - sent.sentAt > CODE_LIFE_S * 1000)
    throw new Refusal(400, 'This code has expired. Get a new one.', { errorCode: 'TOKEN_EXPIRED' });
  if (sent.triesLeft === 0 || state === 'exhausted')
    throw new Refusal(400, 'Too many wrong codes. Get a new one.', { errorCode: 'MAX_ATTEMPTS_EXCEEDED' });
  if (code !== sent.code) {
    sent.triesLeft -= 1;
    const message = 'That code is not right';
    throw new Refusal(400, message, { errorCode: 'CODE_INVALID', errors: [{ field: 'code', message }] });
  }
  codes.current.delete(subject);
}
