import { createContext, use } from 'react';

import type { CurrentUser, LoginResponse, TwoFactorChallenge } from './member';

/** `loading` lasts until the stored session is proven or refused. */
export type AuthStatus = 'loading' | 'authenticated' | 'unauthenticated' | 'two_factor_pending';

export type AuthErrorKind = 'refused' | 'transient' | 'unauthorized';

export type LiveAuth = { status: AuthStatus; forcedAction: string | null; user: CurrentUser | null };

/** The signed-in state and what can be done about it. Every operation keeps its identity. */
export type AuthContextValue = {
  user: CurrentUser | null;
  status: AuthStatus;
  /** Until the stored session had its first outcome. */
  isInitializing: boolean;
  isLoading: boolean;
  twoFactorChallenge: TwoFactorChallenge | null;
  /** Ready to be shown. */
  error: string | null;
  errorKind: AuthErrorKind | null;
  /** Failed attempts to restore the session since the last success. */
  retryAttempt: number;
  /** What the backend demands before it serves the member again. */
  forcedAction: string | null;
  sessionValidated: boolean;
  hasEverSignedIn: boolean;
  isAuthModalOpen: boolean;
  blockedMessage: string | null;

  /** Never rejects. In silence, for what nobody asked for: it is tried again instead of telling of a lost connection. */
  refreshUser(options?: { isSilent?: boolean }): Promise<void>;
  retryAuth(): void;
  /** Ends the session on this device only. */
  clearAuth(): Promise<void>;
  signOut(): Promise<void>;
  setTwoFactorChallenge(challenge: TwoFactorChallenge | null): void;
  completeLogin(answer: LoginResponse): Promise<void>;
  /** Sheets may overlap: each says when it opens and when it closes. */
  setAuthModalOpen(open: boolean): void;
  clearError(): void;
  revalidateSession(): Promise<void>;
  clearForcedAction(): void;
  /** The values of this moment, for code that resumes after a wait. */
  readLiveAuth(): LiveAuth;
};

const nothing = () => {};
const done = async () => {};

/** The fields of what screens see, without the operations. */
export type AuthState = {
  [
    Field in keyof AuthContextValue as AuthContextValue[Field] extends (...args: never[]) => unknown
      ? never
      : Field
  ]: AuthContextValue[Field];
};

export const GUEST_STATE: AuthState = {
  user: null,
  status: 'unauthenticated',
  isInitializing: false,
  isLoading: false,
  twoFactorChallenge: null,
  error: null,
  errorKind: null,
  retryAttempt: 0,
  forcedAction: null,
  sessionValidated: false,
  hasEverSignedIn: false,
  isAuthModalOpen: false,
  blockedMessage: null,
};

/** What a screen sees where nobody can sign in. */
const GUEST: AuthContextValue = {
  ...GUEST_STATE,
  refreshUser: done,
  retryAuth: nothing,
  clearAuth: done,
  signOut: done,
  setTwoFactorChallenge: nothing,
  completeLogin: done,
  setAuthModalOpen: nothing,
  clearError: nothing,
  revalidateSession: done,
  clearForcedAction: nothing,
  readLiveAuth: () => ({ status: 'unauthenticated', forcedAction: null, user: null }),
};

export const AuthContext = createContext<AuthContextValue>(GUEST);

export function useAuth(): AuthContextValue {
  return use(AuthContext);
}
