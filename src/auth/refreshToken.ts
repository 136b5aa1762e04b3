import { apiDelete, type ApiRequestOptions } from '../core/api/apiClient';
import type { SessionRecoveryOutcome } from '../core/api/accessGuards';

// The session lives in its cookie alone. A second credential that renews it is foreseen and switched off:
// the operations keep their shapes, so that their callers run unchanged on the day when it comes.

export function refreshTokensEnabled(): boolean {
  return false;
}

export async function recoverSession(): Promise<SessionRecoveryOutcome> {
  return 'failed';
}

export async function issueRefreshToken(): Promise<'refused'> {
  return 'refused';
}

export async function enrolExistingSession(): Promise<void> {}

export async function revokeRefreshToken(): Promise<void> {}

export async function forgetRefreshToken(_options?: { withBinding?: boolean }): Promise<void> {}

/** Null: the sessions screen shows no list of sign-in devices. */
export function readSignInDevices(_sessions: unknown): null {
  return null;
}

export function removeSignInDevice(deviceId: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiDelete(`/auth/sessions/devices/${encodeURIComponent(deviceId)}`, options);
}
