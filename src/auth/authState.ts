import { GUEST_STATE, type AuthState } from '../core/session/authContext';

export const START: AuthState = { ...GUEST_STATE, status: 'loading', isInitializing: true };

export const NO_ERROR = { error: null, errorKind: null } as const;
