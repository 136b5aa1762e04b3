/*
 * Runs the cycle of a unit's ad: load, hold, lend, load again. MAX's events and the timers move
 * the slot's state, poll lends the ad out, and the borrower's destroy lets the cycle go on; until
 * then the slot stays lent and loads nothing. Repeated failures park a slot, and rearmMaxSlots
 * wakes it through a set that all living slots share.
 */
import { logger } from '../../core/logger';
import { currentAppState } from '../../device/appState';
import type { AdPool, PooledAd, PooledAdEvent } from '../network';
import {
  isMaxReady,
  listenMax,
  loadMax,
  showMax,
  type MaxAdEvent,
  type MaxFullScreenFormat,
  type MaxLoadFailureReason,
} from './events';

export const MAX_AD_STALE_MS = 3_600_000;
/**
 * Counts retries after the first failure, so the ninth failure in a row parks the slot.
 */
export const MAX_SLOT_MAX_RETRIES = 8;
export const MAX_SLOT_LOAD_WATCHDOG_MS = 90_000;

export type MaxLentAd = PooledAd;
export type MaxSlotEvent = { type: 'available' } | { type: 'error'; error: { reason: MaxLoadFailureReason } };
export type MaxSlot = Required<AdPool>;

type Timer = ReturnType<typeof setTimeout>;

type Options = {
  setTimer?: (callback: () => void, ms: number) => Timer;
  clearTimer?: (timer: Timer | undefined) => void;
  now?: () => number;
  /** What MAX's reports call the place of the ad. */
  placement?: string | null;
};

/**
 * The other event types have no entry, so they never reach a borrower's listener.
 */
const EVENTS: Partial<Record<MaxAdEvent['type'], PooledAdEvent>> = {
  displayed: 'opened',
  hidden: 'closed',
  display_failed: 'error',
};

/** The `rearm` of every slot that is alive. */
const rearms = new Set<() => void>();

/** Wakes the slots that have given up. */
export function rearmMaxSlots(): void {
  for (const rearm of [...rearms]) rearm();
}

export function maxRetryDelayMs(failures: number): number {
  // With no earlier failure the wait is 2 seconds, with one 4, and from five on 64.
  return 1_000 * 2 ** Math.min(failures + 1, 6);
}

/** Keeps one full-screen ad of a unit ready, and lends it to one at a time. */
export function createMaxSlot(
  format: MaxFullScreenFormat,
  unitId: string,
  { setTimer = setTimeout, clearTimer = clearTimeout, now = Date.now, placement = null }: Options = {},
): MaxSlot {
  const listeners = new Set<(event: MaxSlotEvent) => void>();
  let ad: 'none' | 'available' | 'lent' = 'none';
  let loadedAt = 0;
  let loading = false;
  let parked = false;
  let destroyed = false;
  let failures = 0;
  let retry: { at: number; timer: Timer } | null = null;
  let watchdog: Timer | undefined;

  const tell = (event: MaxSlotEvent) => {
    for (const listener of [...listeners]) listener(event);
  };
  const makeAvailable = () => {
    ad = 'available';
    tell({ type: 'available' });
  };
  const endLoad = () => {
    loading = false;
    clearTimer(watchdog);
  };

  function load(): void {
    // Lets one load run at a time, and only for an empty slot. Callers need not check first: a
    // retry that comes due after an ad arrived ends here.
    if (destroyed || loading || ad !== 'none' || parked) return;
    // The flag and the watchdog come before loadMax, which may report a failure before it returns;
    // endLoad must then find both.
    loading = true;
    watchdog = setTimer(() => {
      if (!loading || destroyed) return;
      loading = false;
      // Only the waiting ends here. The slot keeps listening, so a late 'loaded' still brings its
      // ad.
      failed('timeout');
    }, MAX_SLOT_LOAD_WATCHDOG_MS);
    loadMax(format, unitId);
  }

  function failed(reason: MaxLoadFailureReason): void {
    if (ad === 'lent') return;
    tell({ type: 'error', error: { reason } });
    // A failure during the wait, such as a late answer after a timeout, is told but neither
    // counted nor given a second timer.
    if (retry) return;
    if (failures >= MAX_SLOT_MAX_RETRIES) {
      parked = true;
      return;
    }
    const wait = maxRetryDelayMs(failures);
    failures += 1;
    retry = { at: now() + wait, timer: setTimer(tryAgain, wait) };
  }

  function tryAgain(): void {
    retry = null;
    // Nothing is loaded in the background; the slot parks until it is rearmed.
    if (currentAppState() === 'background') parked = true;
    else load();
  }

  function rearm(): void {
    if (!parked || destroyed) return;
    parked = false;
    failures = 0;
    load();
  }

  const stopListening = listenMax(format, unitId, (event) => {
    if (event.type === 'loaded') {
      endLoad();
      failures = 0;
      // While an ad is lent, its state and age must not be overwritten.
      if (ad === 'lent') return;
      loadedAt = now();
      makeAvailable();
    } else if (event.type === 'load_failed') {
      endLoad();
      failed(event.reason);
    }
  });

  /** Another ad for the one that is gone or too old. */
  function replace(): void {
    ad = 'none';
    load();
  }

  function lend(): MaxLentAd {
    ad = 'lent';
    let shown = false;
    let givenBack = false;
    return {
      format,
      isStaleByPolicy: () => now() - loadedAt > MAX_AD_STALE_MS,
      // Listens to the unit, not to this one loan. It ends by the returned function; destroy does
      // not end it.
      addAdEventListener: (kind, listener) =>
        listenMax(format, unitId, (event) => {
          if (EVENTS[event.type] !== kind) return;
          if (event.type === 'display_failed') listener(event.error);
          else listener();
        }),
      async show() {
        if (givenBack) throw new Error('MAX ad already given back');
        // Set before the call, so an ad whose show threw is not lent again but followed by a new
        // load.
        shown = true;
        showMax(format, unitId, placement, null);
      },
      destroy() {
        if (givenBack) return;
        givenBack = true;
        ad = 'none';
        if (destroyed) return;
        if (shown) load();
        else makeAvailable();
      },
    };
  }

  rearms.add(rearm);
  load();
  return {
    nextLoadAt() {
      // Infinity means that no load will come by itself; null means that an ad is here, one is
      // loading or no retry is set.
      if (destroyed) return Infinity;
      if (ad !== 'none') return null;
      if (parked) return Infinity;
      return loading ? null : (retry?.at ?? null);
    },
    async poll() {
      if (destroyed || ad !== 'available') return { status: 'empty' };
      // An ad of exactly the limit's age is still lent.
      if (now() - loadedAt > MAX_AD_STALE_MS) {
        replace();
        return { status: 'empty' };
      }
      const ready = await isReady(format, unitId);
      // Another poll may have taken it meanwhile.
      if (destroyed || ad !== 'available') return { status: 'empty' };
      if (ready) return { status: 'filled', ad: lend() };
      replace();
      return { status: 'empty' };
    },
    addListener(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    destroy() {
      if (destroyed) return;
      destroyed = true;
      // A load already running at MAX is not stopped; its answer just goes unheard.
      stopListening();
      rearms.delete(rearm);
      listeners.clear();
      clearTimer(retry?.timer);
      clearTimer(watchdog);
    },
  };
}

async function isReady(format: MaxFullScreenFormat, unitId: string): Promise<boolean> {
  try {
    return await isMaxReady(format, unitId);
  } catch (error) {
    logger.warn('ADS', 'MAX isAdReady failed; trusting the load event', error);
    // The ad was already reported as loaded, so an unreadable answer does not throw it away.
    return true;
  }
}
