import { FREQUENT_WRITER } from '../data/supportRequests';

export type SecondFactor = 'totp' | 'backup_code';

/** What makes an account other than those of ordinary members. */
export type Account = {
  about: string;
  member?: {
    username?: string | null;
    renamedAt?: number;
    emails?: string[];
    roles?: string[];
    ageConfirmed?: boolean;
  };
  password?: string;
  secondFactors?: SecondFactor[];
  /** Of the backup codes; all without it. */
  codesLeft?: number;
  /** Devices that sign in without the second factor. */
  trusts?: string[];
  /** Signs in through Google. */
  hasGoogle?: boolean;
  isSuspended?: boolean;
  /** Each sign-in looks as if it was finished somewhere else than it was asked for. */
  isElsewhere?: boolean;
};

/** One account for each road through a sign-in. Whoever comes with another address or number is new here. */
export const ACCOUNTS: Readonly<Record<string, Account>> = {
  'member@lumora.example': { about: 'A member' },
  '+15550100': { about: 'A member with a phone only' },
  'five@lumora.example': {
    about: 'Has five addresses, one unconfirmed',
    member: {
      emails: ['five', 'work', 'home', 'old', 'unconfirmed'].map((name) => `${name}@lumora.example`),
    },
  },
  'renamed@lumora.example': {
    about: 'Has just changed the username',
    member: { username: 'just-renamed', renamedAt: Date.now() },
  },
  'collector@lumora.example': { about: 'Saved 140 titles' },
  [FREQUENT_WRITER]: { about: 'Often writes to the support desk' },
  'two-factor@lumora.example': {
    about: 'Second factor, and two trusted devices',
    secondFactors: ['totp', 'backup_code'],
    trusts: ['tablet', 'old-phone'],
  },
  'few-codes@lumora.example': {
    about: 'Has two backup codes left',
    secondFactors: ['totp', 'backup_code'],
    codesLeft: 2,
  },
  'no-codes@lumora.example': { about: 'Has no backup code left', secondFactors: ['totp'], codesLeft: 0 },
  'backup-codes@lumora.example': { about: 'Has only backup codes left', secondFactors: ['backup_code'] },
  'elsewhere@lumora.example': { about: 'Signs in from another device', isElsewhere: true },
  'suspended@lumora.example': {
    about: 'Suspended',
    isSuspended: true,
    member: { username: 'shown-out' },
  },
  'taken@lumora.example': { about: 'Has a password, and no Google', hasGoogle: false, password: 'Lumora-1' },
  'mail-only@lumora.example': { about: 'Has neither password nor Google', hasGoogle: false },
  'nameless@lumora.example': { about: 'Has no username yet', member: { username: null } },
  'young@lumora.example': { about: 'Never said how old they are', member: { ageConfirmed: false } },
  'new-here@lumora.example': { about: 'So new that the community limits them' },
  'banned@lumora.example': { about: 'May not write in the community for a week, after 45 decisions' },
  'owes-policies@lumora.example': { about: 'Has yet to agree to the community’s policies' },
  'moderator@lumora.example': {
    about: 'Keeps order in the community',
    member: { username: 'front-of-house', roles: ['ROLE_USER', 'ROLE_CONTENT_MODERATOR'] },
  },
};
