import { keptOfPerson, registerOnSessionReset } from '../../core/session/sessionReset';
import { createStore, useStore } from '../../core/state/store';
import { onAppActive } from '../../device/appState';

const DAY_MS = 86_400_000;

/** An account that was told on this device to go. */
export type ScheduledDeletion = {
  /** As the backend sent it. */
  scheduledFor: string;
  /** Days left. */
  days: number;
};

/**
 * Whoever deletes an account is signed out at once, and still has to read when it goes. So the record outlives that one
 * session reset, and is gone with the next or with the app's process.
 */
const held = createStore<ScheduledDeletion | null>(null);
let survivedReset = false;
let isAnnounced = true;
/** Asked for, and nobody knows whether it arrived. */
const unanswered = keptOfPerson<ScheduledDeletion | null>(() => null);

export function recordScheduledDeletion(deletion: ScheduledDeletion): void {
  survivedReset = false;
  isAnnounced = false;
  held.set({ ...deletion });
}

/** A deletion ends the session: if that is over next, it has arrived. */
export function noteUnansweredDeletion(days: number): void {
  unanswered.now = { scheduledFor: new Date(Date.now() + days * DAY_MS).toISOString(), days };
}

/** Told whether the session still holds. Answers whether it has ended by the deletion. */
export function settleUnansweredDeletion(sessionHolds: boolean): boolean {
  const deletion = unanswered.now;
  unanswered.now = null;
  if (deletion === null || sessionHolds) return false;
  recordScheduledDeletion(deletion);
  return true;
}

export function clearScheduledDeletion(): void {
  survivedReset = false;
  held.set(null);
}

/** A member who is signed in reads from the backend how things stand. */
export function forgetScheduledDeletionAfterSignIn(): void {
  if (survivedReset) clearScheduledDeletion();
}

export function refreshScheduledDeletionDays(now: number): void {
  const deletion = held.get();
  const time = Date.parse(deletion?.scheduledFor ?? '');
  if (!deletion || Number.isNaN(time)) return;
  const days = Math.max(0, Math.ceil((time - now) / DAY_MS));
  if (days !== deletion.days) held.set({ ...deletion, days });
}

export function currentScheduledDeletion(): ScheduledDeletion | null {
  return held.get();
}

export function useScheduledDeletion(): ScheduledDeletion | null {
  return useStore(held);
}

/** True once for each deletion, so that only the first card that shows it is read out. */
export function claimScheduledDeletionAnnouncement(): boolean {
  if (!held.get() || isAnnounced) return false;
  isAnnounced = true;
  return true;
}

registerOnSessionReset(() => {
  if (survivedReset) clearScheduledDeletion();
  else survivedReset = held.get() !== null;
});
onAppActive(() => refreshScheduledDeletionDays(Date.now()));
