import { ApiError } from '../../../core/errors';
import { COMMUNITY_POLICY_ACCEPTANCE_REQUIRED_CODE } from '../../../core/routes/communityPolicies';
import { createEvent } from '../../../core/state/event';

const policyAcceptanceRequired = createEvent();

/** Hears of each write that was refused because the member has yet to agree to the current policies. */
export const subscribeToPolicyAcceptanceRequired = policyAcceptanceRequired.listen;
export const notifyPolicyAcceptanceRequired = policyAcceptanceRequired.tell;

export async function signallingPolicy<T>(write: () => Promise<T>): Promise<T> {
  try {
    return await write();
  } catch (error) {
    if (error instanceof ApiError && error.errorCode === COMMUNITY_POLICY_ACCEPTANCE_REQUIRED_CODE)
      notifyPolicyAcceptanceRequired();
    throw error;
  }
}
