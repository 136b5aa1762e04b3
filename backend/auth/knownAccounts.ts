import type { Security } from './accounts';

type Account = { about: string } & Partial<Security>;

/** One account for each road through a sign-in. Whoever comes with another address or number is new here. */
export const ACCOUNTS: Readonly<Record<string, Account>> = {
  'member@lumora.example': { about: 'A member' },
  '+15550100': { about: 'A member with a phone only' },
  'collector@lumora.example': { about: 'Saved 140 titles' },
  'two-factor@lumora.example': { about: 'Second factor', secondFactors: ['totp', 'backup_code'] },
  'backup-codes@lumora.example': { about: 'Has only backup codes left', secondFactors: ['backup_code'] },
  'elsewhere@lumora.example': { about: 'Signs in from another device', isElsewhere: true },
  'suspended@lumora.example': { about: 'Suspended', isSuspended: true },
  'taken@lumora.example': { about: 'Has a password, and no Google', hasGoogle: false, password: 'Lumora-1' },
  'mail-only@lumora.example': { about: 'Has neither password nor Google', hasGoogle: false },
};
