import type { ApiRequestOptions } from '../../core/api/apiClient';
import { ApiError } from '../../core/errors';
import { enablePush, type PushState } from '../../push/registration';
import { communityPushAskStore } from '../communityStorage';

/** What all places that ask share: one sheet and one registration for each member at a time. */

let enablingFor: string | null = null;
/** Their registration failed because the backend demanded something first: it is made up for without asking again. */
let retryOwedFor: string | null = null;
let askShownFor: string | null = null;

export const isEnabling = (memberId: string) => enablingFor === memberId;
export const owesRetry = (memberId: string) => retryOwedFor === memberId;

/** Answers whether the sheet may open: no other place has it open. */
export function claimAsk(memberId: string): boolean {
  if (askShownFor !== null) return false;
  askShownFor = memberId;
  return true;
}

export function releaseAsk(memberId: string): void {
  if (askShownFor === memberId) askShownFor = null;
}

/** An answer of any kind is one; only a registration that ended on its way leaves the question open. */
const isAnswered = (state: PushState) => state.kind !== 'off' || state.promptRefused === true;

export async function enableFromAsk(memberId: string, options?: ApiRequestOptions): Promise<PushState> {
  enablingFor = memberId;
  try {
    const state = await enablePush(memberId, options);
    if (isAnswered(state)) {
      communityPushAskStore.markAsked(memberId);
      if (retryOwedFor === memberId) retryOwedFor = null;
    }
    return state;
  } catch (error) {
    const isForced = error instanceof ApiError && error.forcedActionCode !== null;
    if (isForced) retryOwedFor = memberId;
    else if (retryOwedFor === memberId) retryOwedFor = null;
    throw error;
  } finally {
    if (enablingFor === memberId) enablingFor = null;
  }
}
