import { fields, number, type Fields } from '../narrow';

export type LegalDocumentKey = 'TERMS' | 'PRIVACY';
export type RequiredLegalAction = {
  documentKey: LegalDocumentKey;
  versionLabel?: string | null;
  /** Why it is owed, such as `MATERIAL_CHANGE`. */
  reason?: string | null;
};

/** The signed-in member. Right after a sign-in only part of it is known. */
export type CurrentUser = {
  userId: string;
  email?: string | null;
  username?: string | null;
  displayName?: string | null;
  firstName?: string | null;
  lastName?: string | null;
  avatarUrl?: string | null;
  avatarVersion?: number;
  /** With or without a leading `ROLE_`. */
  roles?: string[];
  primaryRole?: string;
  permissions?: string[];
  hasPassword?: boolean;
  twoFactorEnabled?: boolean;
  ageConfirmed?: boolean;
  /** Null: never; absent: not known yet. */
  termsAcceptedAt?: string | null;
  requiredActions?: RequiredLegalAction[];
  currentLegalVersions?: { terms?: string | null; privacy?: string | null };
  emails?: unknown[];
  phones?: unknown[];
  phone?: string | null;
  createdAt?: string;
  lastActiveAt?: string;
};

export type LoginMismatch = {
  requestDevice?: string | null;
  requestLocation?: string | null;
  verificationDevice?: string | null;
  verificationLocation?: string | null;
};

type LoginBody = {
  userId?: string;
  user?: { id?: string } & Omit<CurrentUser, 'userId'>;
  email?: string | null;
  username?: string | null;
  displayName?: string | null;
  avatarUrl?: string | null;
  avatarVersion?: number;
  roles?: string[];
  primaryRole?: string;
  isNewUser?: boolean;
  twoFactorRequired?: boolean;
  challengeToken?: string;
  methods?: string[];
  expiresAt?: string;
  /** Seconds. */
  expiresIn?: number;
  /** The sign-in was confirmed from another device or place than it was asked for. */
  ipMismatch?: boolean;
  mismatchDetails?: LoginMismatch;
};

/** What a sign-in answers: a member or a two-factor challenge, at the top level or inside `data`. */
export type LoginResponse = LoginBody & { data?: LoginBody | null };

export type TwoFactorChallenge = {
  challengeToken: string;
  methods: string[];
  /** False when the answer named none and the authenticator app is assumed. */
  methodsKnown: boolean;
  expiresAt?: string;
  expiresIn?: number;
};

export const HANDOFF_CODE_INVALID = 'HANDOFF_CODE_INVALID';

type Answer = LoginResponse | null | undefined;
type Member = CurrentUser | null | undefined;

export function isTwoFactorRequired(answer: Answer): boolean {
  return challengeSource(answer) !== undefined;
}

/** Null also where a challenge is required but can't be answered, because it came without its token. */
export function extractTwoFactorChallenge(answer: Answer): TwoFactorChallenge | null {
  const source = challengeSource(answer);
  if (typeof source?.challengeToken !== 'string') return null;
  const { challengeToken, methods, expiresAt, expiresIn } = source;
  return {
    challengeToken,
    methods: Array.isArray(methods) ? methods : ['totp'],
    methodsKnown: Array.isArray(methods),
    ...(typeof expiresAt === 'string' && { expiresAt }),
    ...(typeof expiresIn === 'number' && { expiresIn }),
  };
}

export function loginUserFromResponse(answer: Answer): CurrentUser | null {
  const body = loginBody(answer);
  const nested = fields(body?.user);
  const source =
    typeof body?.userId !== 'string' && typeof nested?.id === 'string'
      ? { ...nested, userId: nested.id }
      : body;
  if (typeof source?.userId !== 'string' || source.userId === '') return null;

  const member: CurrentUser = { userId: source.userId };
  for (const name of ['email', 'username', 'displayName', 'avatarUrl'] as const) {
    const value = source[name];
    if (typeof value === 'string' || value === null) member[name] = value;
  }
  const avatarVersion = number(source.avatarVersion);
  if (avatarVersion !== undefined) member.avatarVersion = avatarVersion;
  if (Array.isArray(source.roles)) member.roles = source.roles.filter((role) => typeof role === 'string');
  if (typeof source.primaryRole === 'string') member.primaryRole = source.primaryRole;
  return member;
}

export function loginCreatedAccount(answer: Answer): boolean {
  return answer?.isNewUser === true || loginBody(answer)?.isNewUser === true;
}

export function hasRole(user: Member, role: string): boolean {
  const bare = role.replace(/^ROLE_/, '');
  return user?.roles?.some((held) => held === bare || held === `ROLE_${bare}`) ?? false;
}

export function hasAnyRole(user: Member, roles: readonly string[]): boolean {
  return roles.some((role) => hasRole(user, role));
}

export function hasPermission(user: Member, permission: string): boolean {
  return user?.permissions?.includes(permission) ?? false;
}

function loginBody(answer: Answer): Fields | undefined {
  return fields(answer?.data) ?? fields(answer);
}

function challengeSource(answer: Answer): Fields | undefined {
  return [fields(answer), fields(answer?.data)].find((source) => source?.twoFactorRequired);
}
