import { apiGet, apiPost } from '../core/api/apiClient';
import type { CurrentUser } from '../core/member';
import { fields, text } from '../core/narrow';
import { clearSession } from '../core/session/sessionCookie';
import { readPreferences, USER_PREFERENCES_PATH, type UserPreferences } from './preferences';

export async function fetchCurrentUser(
  signal?: AbortSignal,
  { suppressUnauthorized }: { suppressUnauthorized?: boolean } = {},
): Promise<CurrentUser | null> {
  const answer = fields(await apiGet('/auth/me', { signal, suppressUnauthorized }));
  const member = fields(answer?.data);
  const userId = text(member?.userId);
  return userId ? { ...member, userId } : null;
}

/** A read that only a working session without open demands gets through. */
export async function probeSessionValidity(signal?: AbortSignal): Promise<UserPreferences> {
  return readPreferences(await apiGet(USER_PREFERENCES_PATH, { signal }));
}

/** The device forgets the session whatever the backend says. */
export async function logout(): Promise<void> {
  try {
    await apiPost('/auth/logout');
  } finally {
    await clearSession();
  }
}
