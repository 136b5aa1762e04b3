import type { Context } from 'hono';

import type { UserPreferences } from '../src/auth/preferences';
import { conditions } from './auth/conditions';
import { DEMANDS } from './auth/demands';
import { ACCOUNTS } from './auth/knownAccounts';
import { Refusal } from './refusal';
import { cookie } from './requests';
import { resettable } from './state';

export type Member = {
  userId: string;
  email: string | null;
  phone: string | null;
  username: string | null;
  displayName: string | null;
  avatarUrl: string | null;
  avatarVersion: number;
  roles: string[];
  primaryRole: string;
  permissions: string[];
  hasPassword: boolean;
  twoFactorEnabled: boolean;
  ageConfirmed: boolean;
  termsAcceptedAt: string | null;
  acceptedVersions?: { terms: string; privacy: string };
  requiredActions: { documentKey: 'TERMS' | 'PRIVACY'; versionLabel: string; reason: string }[];
  emails: string[];
  phones: string[];
  createdAt: string;
  lastActiveAt: string;
  /** There is no language until somebody has chosen one. */
  preferences: UserPreferences & Required<Omit<UserPreferences, 'language'>>;
  /** When the account goes, once its member has asked for that. */
  deletionAt?: string;
  /** Stands beside their posts. */
  bio?: string;
  /** A username stays for a while. */
  renamedAt?: number;
};

const SESSION_COOKIE = 'TAVORIN_SESSION';

const state = resettable(() => ({ members: new Map<string, Member>(), sessions: new Map<string, Member>() }));

/** The member who signs in with this e-mail address, phone number or provider account; a new one when nobody has yet. */
export function memberFor(account: string): { member: Member; isNewUser: boolean } {
  const { members } = state.current;
  const known = members.get(account);
  if (known) return { member: known, isNewUser: false };
  const member = newMember(account, members.size + 1);
  members.set(account, member);
  return { member, isNewUser: true };
}

export function memberAt(account: string): Member | undefined {
  return state.current.members.get(account);
}

/** From now on this address or number signs the member in, too. */
export function nameAccount(account: string, member: Member): void {
  state.current.members.set(account, member);
}

export function forgetAccountName(account: string): void {
  state.current.members.delete(account);
}

export function memberById(userId: string): Member | undefined {
  return [...state.current.members.values()].find((member) => member.userId === userId);
}

/** Capitals make no other name. */
export function memberNamed(username: string): Member | undefined {
  return [...state.current.members.values()].find((member) => member.username?.toLowerCase() === username);
}

/** Starts a session and answers its cookie's value. */
export function startSession(member: Member): string {
  const session = crypto.randomUUID();
  state.current.sessions.set(session, member);
  return session;
}

export function setSessionCookie(c: Context, member: Member): void {
  c.header('Set-Cookie', `${SESSION_COOKIE}=${startSession(member)}; Path=/; HttpOnly; SameSite=Lax`);
}

export function endSession(c: Context): void {
  state.current.sessions.delete(cookie(c, SESSION_COOKIE) ?? '');
}

export function signedInMember(c: Context): Member | undefined {
  return state.current.sessions.get(cookie(c, SESSION_COOKIE) ?? '');
}

/** The member who asks, as long as they owe nothing. */
export function requireMember(c: Context): Member {
  const member = memberInAnyCase(c);
  const owesTerms = member.termsAcceptedAt === null || member.requiredActions.length > 0;
  const own = member.deletionAt ? DEMANDS.deletion : owesTerms && DEMANDS.terms;
  const errorCode = conditions.current.demand ?? own;
  if (errorCode) throw new Refusal(403, 'Something has to be done first', { errorCode });
  return member;
}

/** For what a member needs to do what they owe, or to leave. */
export function memberInAnyCase(c: Context): Member {
  const member = signedInMember(c);
  if (!member) throw new Refusal(401, 'Sign in to go on');
  return member;
}

export function endSessionsOf(member: Member): void {
  const { sessions } = state.current;
  for (const [session, owner] of sessions) if (owner === member) sessions.delete(session);
}

/** Ends every session, as somebody can from another device. */
export function endAllSessions(): void {
  state.current.sessions.clear();
}

function newMember(account: string, count: number): Member {
  const email = account.includes('@') ? account : null;
  const phone = account.startsWith('+') ? account : null;
  const now = new Date().toISOString();
  const known = ACCOUNTS[account];
  return {
    userId: `member-${count}`,
    email,
    phone,
    username: `member${count}`,
    displayName: null,
    avatarUrl: null,
    avatarVersion: 0,
    roles: ['ROLE_USER'],
    primaryRole: 'USER',
    permissions: [],
    hasPassword: Boolean(known?.password),
    twoFactorEnabled: known?.secondFactors !== undefined,
    ageConfirmed: true,
    termsAcceptedAt: now,
    requiredActions: [],
    emails: email ? [email] : [],
    phones: phone ? [phone] : [],
    createdAt: now,
    lastActiveAt: now,
    preferences: {
      theme: 'dark',
      dateFormat: 'yyyy-MM-dd',
      timeFormat: '24h',
      currency: 'EUR',
      notificationsEmail: true,
      notificationsPush: true,
      notificationsMarketing: false,
      privacyProfilePublic: true,
      privacyShowEmail: false,
      contentLanguage: null,
      contentLanguageSecondary: null,
      showOriginalTitles: false,
      autoplayNext: true,
      subtitleLanguage: null,
      audioLanguage: null,
      autoplayPreviews: true,
      reducedMotion: false,
      spoilerSuppression: false,
      downloadQuality: 'auto',
      dataSaver: false,
      personalisedRowsEnabled: true,
      handleRedirectEnabled: true,
      presenceEnabled: false,
      presenceGranularity: 'ONLINE',
      effectiveTheme: 'dark',
      themeLocked: false,
      historyPaused: false,
    },
    ...known?.member,
  };
}
