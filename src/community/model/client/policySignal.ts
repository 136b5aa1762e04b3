import { ApiError } from '../../../core/errors';
import { COMMUNITY_POLICY_ACCEPTANCE_REQUIRED_CODE } from '../../../core/routes/communityPolicies';

const listeners = new Set<() => void>();

/** Hears of each write that was refused because the member has yet to agree to the current policies. */
export function subscribeToPolicyAcceptanceRequired(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export function notifyPolicyAcceptanceRequired(): void {
  for (const listener of [...listeners]) listener();
}

export async function signallingPolicy<T>(write: () => Promise<T>): Promise<T> {
  try {
    return await write();
  } catch (error) {
    if (error instanceof ApiError && error.errorCode === COMMUNITY_POLICY_ACCEPTANCE_REQUIRED_CODE)
      notifyPolicyAcceptanceRequired();
    throw error;
  }
}
