import type { AuthContextValue } from '../core/authContext';

/** The fields of what screens see, without the operations. */
export type AuthState = {
  [
    Field in keyof AuthContextValue as AuthContextValue[Field] extends (...args: never[]) => unknown
      ? never
      : Field
  ]: AuthContextValue[Field];
};

export const START: AuthState = {
  user: null,
  status: 'loading',
  isInitializing: true,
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

export const NO_ERROR = { error: null, errorKind: null } as const;
