import type { LoginResponse } from '../../core/session/member';
import { keptOfPerson } from '../../core/session/sessionReset';
import type { OAuthCallback } from '../../navigation/oauthCallback';

/** A provider's answer that reached the app outside a sign-in form, kept for the one that goes on with it. */
export type ResumableOAuthOutcome = { callback: OAuthCallback; response?: LoginResponse };

const stashed = keptOfPerson<ResumableOAuthOutcome | null>(() => null);
const listeners: (() => void)[] = [];

export function stashResumableOAuthOutcome(callback: OAuthCallback, response?: LoginResponse): void {
  stashed.now = { callback, response };
}

/** Tells the form that opened last. False when none is open. */
export function offerResumableOAuthOutcome(): boolean {
  const newest = listeners.at(-1);
  newest?.();
  return newest !== undefined;
}

export function subscribeResumableOAuthOutcome(listener: () => void): () => void {
  listeners.push(listener);
  return () => {
    const place = listeners.lastIndexOf(listener);
    if (place >= 0) listeners.splice(place, 1);
  };
}

export function takeResumableOAuthOutcome(): ResumableOAuthOutcome | null {
  const outcome = stashed.now;
  stashed.now = null;
  return outcome;
}

export function peekResumableOAuthOutcome(): ResumableOAuthOutcome | null {
  return stashed.now;
}

export function hasResumableOAuthOutcome(): boolean {
  return stashed.now !== null;
}
