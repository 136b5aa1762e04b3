/*
 * Holds the rules for one shared banner: a reducer for its loads, functions for retry times and
 * layout, and a registry of the places where it may sit. The slot goes from idle to loading and on
 * to filled or waiting; a retry, a nudge or another unit takes it from waiting back to loading.
 * The reducer sets no timers: the delay and the permission for a timed retry are worked out
 * separately from its failure count. The registry keeps the anchors and the band, and tells its
 * listeners when either changes.
 */
import type { AppStateStatus } from 'react-native';

import { createEvent } from '../core/state/event';
import type { AdSurface } from './placements';

export const BANNER_RETRY_FIRST_MS = 10_000;
export const BANNER_RETRY_MAX_MS = 300_000;
const RETRY_JITTER = 0.2;
/**
 * From this count on the timer may not retry; a nudge or another unit sets the count back to 0.
 */
export const BANNER_MAX_FAILED_CYCLES = 4;
export const BANNER_LOAD_TIMEOUT_MS = 60_000;

export const BANNER_SETTLE_MS = 50;
export const BANNER_FADE_MS = 150;
export const BANNER_SEPARATION = { above: 8, below: 8 } as const;

export type BannerSize = 'large' | 'standard';

/** The one banner of the app, from its first load on. */
export type BannerSlotState = {
  readonly unit: string | null;
  readonly size: BannerSize;
  readonly phase: 'idle' | 'loading' | 'filled' | 'waiting';
  /** Each load gets a banner view of its own. */
  readonly attempt: number;
  /** Since the last success or nudge. */
  readonly failures: number;
  readonly filledSize: BannerSize | null;
};

export type BannerSlotAction =
  { type: 'surface'; unit: string | null } | { type: 'loaded' | 'failed' | 'stalled' | 'retry' | 'nudge' };

export const INITIAL_BANNER_SLOT: BannerSlotState = {
  unit: null,
  size: 'large',
  phase: 'idle',
  attempt: 0,
  failures: 0,
  filledSize: null,
};

/**
 * An action that doesn't fit the phase returns the same state object, so late and repeated events
 * change nothing.
 */
export function bannerSlotReducer(state: BannerSlotState, action: BannerSlotAction): BannerSlotState {
  const { phase, size, failures } = state;
  const loading = phase === 'loading';
  const waiting = phase === 'waiting';
  switch (action.type) {
    case 'surface':
      // Only an idle or waiting slot takes a new unit. The same unit is refused too, or a repeated
      // report would cut short the wait after a failure.
      if (action.unit === null || action.unit === state.unit || loading || phase === 'filled') return state;
      // Everything starts afresh except the attempt count. If it began again, the new load could
      // share its number with an earlier one: two loads of one unit, then another unit, give
      // attempt 3.
      return load({ ...INITIAL_BANNER_SLOT, unit: action.unit, attempt: state.attempt });
    case 'loaded':
      return loading || phase === 'filled'
        ? { ...state, phase: 'filled', failures: 0, filledSize: size }
        : state;
    case 'failed':
      if (!loading) return state;
      // A smaller banner often fills where a large one doesn't, but it gets its chance only once.
      return size === 'large' && failures === 0 ? load({ ...state, size: 'standard' }) : pause(state);
    case 'stalled':
      // A stall gets no second try in the smaller size, even when it is the first failure.
      return loading ? pause(state) : state;
    case 'retry':
      return waiting ? load({ ...state, size: state.filledSize ?? 'large' }) : state;
    case 'nudge':
      // Unlike a retry, a nudge clears the failures, which brings back both the timed retries and
      // the second try in the smaller size.
      return waiting ? load({ ...state, size: state.filledSize ?? 'large', failures: 0 }) : state;
  }
}

function load(state: BannerSlotState): BannerSlotState {
  return { ...state, phase: 'loading', attempt: state.attempt + 1 };
}

/**
 * Counts pauses, not loads: a large try and the standard one right after it make one failure.
 */
function pause(state: BannerSlotState): BannerSlotState {
  return { ...state, phase: 'waiting', failures: state.failures + 1 };
}

export function bannerRetryDelayMs(failures: number, random: () => number = Math.random): number {
  // Zero and one failure both wait 10 s, then the wait doubles: three failures give 10,000 × 2^2 =
  // 40,000 ms, which the jitter spreads over 32,000 to 48,000.
  const base = Math.min(BANNER_RETRY_MAX_MS, BANNER_RETRY_FIRST_MS * 2 ** Math.max(0, failures - 1));
  const jitter = 1 + (random() * 2 - 1) * RETRY_JITTER;
  // The maximum is applied again because the jitter could lift a capped wait by up to a fifth.
  return Math.round(Math.min(BANNER_RETRY_MAX_MS, base * jitter));
}

/**
 * Limits the timer only: the reducer accepts a retry or nudge in any app state and after any
 * number of failures. An inactive app may still retry.
 */
export function bannerTimerRetryAllowed(state: BannerSlotState, appState: AppStateStatus): boolean {
  return state.phase === 'waiting' && state.failures < BANNER_MAX_FAILED_CYCLES && appState !== 'background';
}

export function bannerSlotVisible(state: BannerSlotState, surfaceHasUnit: boolean): boolean {
  return surfaceHasUnit && state.phase === 'filled';
}

export function bannerBandLayout(
  shown: boolean,
  creativeHeight: number | null | undefined,
): { height: number; creativeTop: number; divider: boolean } {
  // A missing, zero or negative height gives an empty band, so that no bare margin or divider
  // shows.
  if (!shown || !creativeHeight || creativeHeight < 0) return { height: 0, creativeTop: 0, divider: false };
  const { above, below } = BANNER_SEPARATION;
  return { height: Math.ceil(creativeHeight) + above + below, creativeTop: above, divider: true };
}

/** A place on a screen where the banner may sit. */
export type BannerAnchor = {
  id: number;
  surface: AdSurface;
  /** Distance from the bottom of the window. */
  bottom: number;
  focused: boolean;
  /** Rises each time its screen gets the focus. */
  focusSeq: number;
};

export type BannerBand = { anchorId: number | null; height: number };

/**
 * Among focused anchors the highest focusSeq wins, and a tie stays with the earlier one in the
 * list. Null means that none has the focus.
 */
export function activeBannerAnchor(anchors: readonly BannerAnchor[]): BannerAnchor | null {
  let active: BannerAnchor | null = null;
  for (const anchor of anchors) {
    if (anchor.focused && (!active || anchor.focusSeq > active.focusSeq)) active = anchor;
  }
  return active;
}

export type BannerRegistry = {
  nextId(): number;
  nextFocusSeq(): number;
  put(anchor: BannerAnchor): void;
  remove(id: number): void;
  /** The same list until something changes. */
  anchors(): readonly BannerAnchor[];
  band(): BannerBand;
  setBand(band: BannerBand): void;
  subscribe(listener: () => void): () => void;
};

/** Where screens say that the banner may sit, and learn how much room it takes. */
export function createBannerRegistry(): BannerRegistry {
  const byId = new Map<number, BannerAnchor>();
  const changed = createEvent();
  let list: readonly BannerAnchor[] = [];
  let band: BannerBand = { anchorId: null, height: 0 };
  let ids = 0;
  let focuses = 0;

  // The list has to be replaced before the listeners hear, because they read it through anchors().
  // As nothing else replaces it, readers can detect a change by identity.
  const tell = () => {
    list = [...byId.values()];
    changed.tell();
  };

  return {
    nextId: () => ++ids,
    nextFocusSeq: () => ++focuses,
    put(anchor) {
      const known = byId.get(anchor.id);
      // Without this check, a listener that puts its anchor again on every change would never come
      // to rest. The map keeps the caller's object, so an anchor must be replaced and not changed
      // in place, or the change goes unnoticed.
      if (known && sameAnchor(known, anchor)) return;
      byId.set(anchor.id, anchor);
      tell();
    },
    remove(id) {
      if (byId.delete(id)) tell();
    },
    anchors: () => list,
    band: () => band,
    setBand(next) {
      if (next.anchorId === band.anchorId && next.height === band.height) return;
      band = next;
      // The anchors haven't changed, so their list stays the same object and only the listeners
      // are told.
      changed.tell();
    },
    subscribe: changed.listen,
  };
}

function sameAnchor(a: BannerAnchor, b: BannerAnchor): boolean {
  return (
    a.surface === b.surface && a.bottom === b.bottom && a.focused === b.focused && a.focusSeq === b.focusSeq
  );
}
