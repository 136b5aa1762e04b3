import type { Context } from 'hono';

import { setSessionCookie, type Member } from '../members';
import { Refusal } from '../refusal';
import { resettable } from '../state';
import { accountAt, securityOf } from './accounts';
import type { SecondFactor } from './knownAccounts';
import { CODE_LIFE_S, sendCode } from './codes';
import { deliver } from './messages';

type Challenge = { address: string; methods: SecondFactor[] };

const challenges = resettable(() => new Map<string, Challenge>());

/** Lets in whoever proved that an address is theirs, or asks for their second factor. */
export function admit(c: Context, address: string): Response {
  const { member, isNewUser } = accountAt(address);
  const challenge = challengeFor(c, address);
  if (!challenge) return startedSession(c, member, isNewUser);
  handOutCodes(challenge.challengeToken);
  return c.json({ data: challenge });
}

/** Null for an account without a second factor, or on a device that it trusts. */
export function challengeFor(c: Context, address: string) {
  const { member } = accountAt(address);
  const { isSuspended, secondFactors, trustedDevices } = securityOf(member);
  if (isSuspended) {
    const message = 'This account was suspended for breaking the community rules.';
    throw new Refusal(403, message, { errorCode: 'ACCOUNT_SUSPENDED' });
  }
  if (!secondFactors.length || trustedDevices.has(deviceOf(c))) return null;

  const challengeToken = crypto.randomUUID();
  challenges.current.set(challengeToken, { address, methods: secondFactors });
  return { twoFactorRequired: true, challengeToken, methods: secondFactors, expiresIn: CODE_LIFE_S };
}

/** What the person looks up once they are asked for their second factor. */
export function handOutCodes(challengeToken: string): void {
  const { address, methods } = challengeBy(challengeToken);
  const { backupCodes } = securityOf(accountAt(address).member);
  if (methods.includes('backup_code'))
    deliver({ via: 'backupCodes', to: address, code: backupCodes[0] ?? '' });
  if (methods.includes('totp')) sendCode(challengeToken, { via: 'authenticator', to: address });
}

export function challengeBy(token: string): Challenge {
  const challenge = challenges.current.get(token);
  if (!challenge) throw new Refusal(400, 'Sign in again', { errorCode: 'TOKEN_INVALID' });
  return challenge;
}

/** One of the codes that a member keeps for emergencies. */
export function redeemBackupCode(member: Member, code: string): void {
  const { backupCodes } = securityOf(member);
  const place = backupCodes.indexOf(code.toUpperCase());
  if (place < 0) throw new Refusal(400, 'That backup code is not right', { errorCode: 'CODE_INVALID' });
  backupCodes.splice(place, 1);
}

/** How the app names the device that asks. */
export function deviceOf(c: Context): string {
  return c.req.header('X-Tavorin-Device-Id') ?? '';
}

export function startedSession(c: Context, member: Member, isNewUser: boolean): Response {
  setSessionCookie(c, member);
  const { userId, email, username, displayName, avatarUrl, avatarVersion, roles, primaryRole } = member;
  return c.json({
    data: {
      ...{ userId, email, username, displayName, avatarUrl, avatarVersion, roles, primaryRole, isNewUser },
      ...(securityOf(member).isElsewhere && {
        ipMismatch: true,
        mismatchDetails: {
          requestDevice: 'Chrome on Windows',
          requestLocation: 'Lisbon, Portugal',
          verificationDevice: 'Lumora on Android',
          verificationLocation: 'London, United Kingdom',
        },
      }),
    },
  });
}
