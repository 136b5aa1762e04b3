import { holdOtaReload, noteAppPress } from '../core/app/reloadGuard';
import { isNoAdSurface, type AdSurface } from './placements';

export const FULL_SCREEN_WATCHDOG_MS = 180_000;
export const APP_OPEN_MIN_AWAY_MS = 30_000;
const DISMISSAL_GAP_MS = 2_000;

export const HANDOFF_LAUNCH_WINDOW_MS = 2_000;
export const HANDOFF_COPY_WINDOW_MS = 60_000;
export const HANDOFF_MIN_TRIP_MS = 5_000;

export type AdCoordinator = {
  mayShow(kind: string): boolean;
  tryAcquire(kind: string): boolean;
  release(kind: string, dismissed?: boolean): void;
  showing(): string | null;
  lastDismissedAt(): number | null;
  noteAdInteraction(): void;
};

type Hold = { kind: string; since: number; releaseReload: () => void };

/** Gives the screen to one full-screen ad at a time, and takes it back from one that never reports its end. */
export function createAdCoordinator(now: () => number = Date.now): AdCoordinator {
  let hold: Hold | null = null;
  let dismissedAt: number | null = null;

  const end = (dismissed: boolean) => {
    hold?.releaseReload();
    hold = null;
    if (dismissed) dismissedAt = now();
  };
  const current = () => {
    if (hold && now() - hold.since >= FULL_SCREEN_WATCHDOG_MS) end(true);
    return hold;
  };
  const free = () => current() === null && !formOnScreen;

  return {
    mayShow: free,
    tryAcquire(kind) {
      if (!free()) return false;
      hold = { kind, since: now(), releaseReload: holdOtaReload(FULL_SCREEN_WATCHDOG_MS) };
      return true;
    },
    release(kind, dismissed = true) {
      if (hold?.kind === kind) end(dismissed);
    },
    showing: () => current()?.kind ?? null,
    lastDismissedAt: () => dismissedAt,
    noteAdInteraction() {
      dismissedAt = now();
      noteAppPress();
    },
  };
}

export type AppOpenInput = {
  enabled: boolean;
  consentResolved: boolean;
  fullScreenShowing: boolean;
  trigger: 'cold_start' | 'resume';
  surface: AdSurface;
  awayMs: number;
  /** The person comes back from the download manager. */
  handoffReturn?: boolean;
  msSinceLastAdDismissed: number | null;
};

export function shouldShowAppOpen(input: AppOpenInput): boolean {
  const { trigger, surface, awayMs, handoffReturn, msSinceLastAdDismissed } = input;
  if (!input.enabled || !input.consentResolved || input.fullScreenShowing) return false;
  if (trigger === 'cold_start') return surface === 'none' || !isNoAdSurface(surface);
  if (isNoAdSurface(surface)) return false;
  if (awayMs < APP_OPEN_MIN_AWAY_MS && !handoffReturn) return false;
  // Whoever left through an ad, or right after one, has seen theirs.
  return msSinceLastAdDismissed === null || msSinceLastAdDismissed >= awayMs + DISMISSAL_GAP_MS;
}

let handoff: { at: number; windowMs: number } | null = null;

/** The app is about to hand a link over: leaving it within the window belongs to that. */
export function noteExternalHandoff(windowMs = HANDOFF_LAUNCH_WINDOW_MS, at = Date.now()): void {
  handoff = { at, windowMs };
}

export function clearExternalHandoff(): void {
  handoff = null;
}

/** Whether the absence that began at `leftAt` was a trip to the download manager. Each hand-over counts once. */
export function takeHandoffTrip(leftAt: number, now = Date.now()): boolean {
  const stamp = handoff;
  handoff = null;
  if (!stamp || now - leftAt < HANDOFF_MIN_TRIP_MS) return false;
  const leftAfter = leftAt - stamp.at;
  return leftAfter >= 0 && leftAfter <= stamp.windowMs;
}

let formOnScreen = false;

export function markConsentFormOnScreen(on: boolean): void {
  formOnScreen = on;
}

export function consentFormOnScreen(): boolean {
  return formOnScreen;
}
