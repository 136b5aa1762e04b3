import type { LoginResponse } from '../../core/session/member';
import { registerOnSessionReset } from '../../core/session/sessionReset';
import type { OAuthCallback } from '../../navigation/oauthCallback';

/** A provider's answer that reached the app outside a sign-in form, kept for the one that goes on with it. */
export type ResumableOAuthOutcome = { callback: OAuthCallback; response?: LoginResponse };

let stashed: ResumableOAuthOutcome | null = null;
const listeners: (() => void)[] = [];

registerOnSessionReset(() => {
  stashed = null;
});

export function stashResumableOAuthOutcome(callback: OAuthCallback, response?: LoginResponse): void {
  stashed = { callback, response };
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
  const outcome = stashed;
  stashed = null;
  return outcome;
}

export function peekResumableOAuthOutcome(): ResumableOAuthOutcome | null {
  return stashed;
}

export function hasResumableOAuthOutcome(): boolean {
  return stashed !== null;
}
