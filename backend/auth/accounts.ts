import { MAGIC_CODE_ALPHABET } from '../../src/forms/codeAlphabet';
import { memberFor, type Member } from '../members';
import { resettable } from '../state';
import { randomCode } from './randomCode';
import { ACCOUNTS, type Account, type SecondFactor } from './knownAccounts';

/** What the backend knows about an account and tells nobody. */
export type Security = {
  password: string | null;
  secondFactors: SecondFactor[];
  hasGoogle: boolean;
  isSuspended: boolean;
  isElsewhere: boolean;
  /** Each works once. */
  backupCodes: string[];
  /** Since when the second factor is asked for. */
  protectedSince: string;
  /** Devices that are let in without the second factor, and since when. */
  trustedDevices: Map<string, number>;
};

const DAY_MS = 86_400_000;

const securities = resettable(() => new Map<string, Security>());

/** The account at an address or number. A new one still owes the terms and a username. */
export function accountAt(address: string): { member: Member; isNewUser: boolean } {
  const found = memberFor(address);
  const isNewUser = found.isNewUser && !isKnown(address);
  if (isNewUser) Object.assign(found.member, { username: null, termsAcceptedAt: null, ageConfirmed: false });
  const { password, secondFactors } = securityOf(found.member);
  Object.assign(found.member, {
    hasPassword: password !== null,
    twoFactorEnabled: secondFactors.length > 0,
  });
  return { member: found.member, isNewUser };
}

export function newBackupCodes(): string[] {
  return Array.from({ length: 10 }, () => randomCode(MAGIC_CODE_ALPHABET, 8));
}

export function isKnown(address: string): boolean {
  return address in ACCOUNTS;
}

export function securityOf({ userId, email, phone }: Member): Security {
  const { current } = securities;
  const { codesLeft, trusts = [], ...known }: Partial<Account> = ACCOUNTS[email ?? phone ?? ''] ?? {};
  const security = current.get(userId) ?? {
    password: null,
    secondFactors: [],
    hasGoogle: true,
    isSuspended: false,
    isElsewhere: false,
    backupCodes: known.secondFactors ? newBackupCodes().slice(0, codesLeft) : [],
    protectedSince: '2026-03-01T09:00:00.000Z',
    trustedDevices: new Map(trusts.map((device) => [device, Date.now() - DAY_MS])),
    ...known,
  };
  current.set(userId, security);
  return security;
}
