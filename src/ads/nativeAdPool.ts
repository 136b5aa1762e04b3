/*
 * Holds a queue of loaded ads, oldest first, and tops it up whenever one is taken, expires or
 * arrives. Loads start in fill and end in loaded or failed; a failure schedules one shared retry,
 * and too many in a row park the pool until wake. Ready and loading ads together are kept within
 * the depth that memory allows. The owner calls prime first, since nothing loads while the pool is
 * inactive, and dispose at the end.
 */
import { fields } from '../core/narrow';
import { createEvent } from '../core/state/event';
import { bannerRetryDelayMs } from './bannerSlots';
import { afterMs, type Schedule } from './schedule';

export const NATIVE_POOL_TARGET = 5;
/**
 * 55 minutes.
 */
export const NATIVE_POOL_MAX_AGE_MS = 3_300_000;
export const NATIVE_POOL_NO_FILL_RETRY_MS = 3_000;
/**
 * After this many short waits a network without ads is asked at growing intervals too.
 */
export const NATIVE_POOL_NO_FILL_FLAT_CYCLES = 5;
export const NATIVE_POOL_LOAD_TIMEOUT_MS = 60_000;
/**
 * A first failure may be followed by eight retries; if the last of them fails as well, the pool
 * parks.
 */
export const NATIVE_POOL_MAX_RETRIES = 8;
export const NATIVE_POOL_PARKED_TAKE_REARM_MS = 60_000;

export type NativeAdPool<Ad> = {
  prime(): void;
  /** The oldest ad that is fresh enough; the taker destroys it. */
  take(): Ad | null;
  dispose(): void;
  /** Gives up what memory has no room for. */
  resize(): void;
  subscribe(listener: () => void): () => void;
  /** Wakes a pool that has given up. */
  rearm(): void;
  size(): { ready: number; loading: number };
  parked(): boolean;
};

type PoolDepth = { current(): number; atRefill(): number };

export function classifyPoolLoadFailure(error: unknown): 'no-fill' | 'error' {
  // A missing code becomes an empty string and counts as an error. The pattern allows a prefix
  // that ends in a slash, but an unknown word before no-fill, as in error-code-really-no-fill,
  // does not match.
  const code = String(fields(error)?.code ?? '');
  return /(^|\/)(error-code-)?(mediation-)?no-fill$/.test(code) ? 'no-fill' : 'error';
}

/**
 * Keeps a few ads ready for the lists. A network without ads is asked less and less, one ad at a time, and in the end
 * not at all until somebody wants one again.
 */
export function createNativeAdPool<Ad extends { destroy(): void }>(
  load: () => Promise<Ad>,
  onFailure: (error: unknown) => void,
  now: () => number = Date.now,
  target = NATIVE_POOL_TARGET,
  schedule: Schedule = afterMs,
  classify: (error: unknown) => 'no-fill' | 'error' = classifyPoolLoadFailure,
  depth: PoolDepth = { current: () => target, atRefill: () => target },
  canLoad: () => boolean = () => true,
): NativeAdPool<Ad> {
  type ReadyAd = { ad: Ad; loadedAt: number; stopExpiry: () => void };
  let ready: ReadyAd[] = [];
  let loading = 0;
  let active = false;
  /** Raised by every dispose: an answer to an older load finds nobody. */
  let generation = 0;
  const adReady = createEvent();

  let stopRetry: (() => void) | null = null;
  let probing = false;
  let retries = 0;
  let flatCycles = 0;
  let backoffStep = 0;
  let lastWasNoFill = false;
  let parkedSince: number | null = null;
  /** A load was due while none was allowed. */
  let blocked = false;

  let lastDepth = depth.current();
  /** Memory has just recovered: one ad at a time until the pool is full. */
  let ramping = false;

  const held = () => ready.length + loading;
  // True while a retry is scheduled, a probe is out or the pool is parked. Ordinary refills hold
  // back then, so that takes and expiries cannot get round the backoff.
  const isWaiting = () => stopRetry !== null || probing || parkedSince !== null;

  function fill(count?: number, forced = false): void {
    // A full pool returns before permission is asked, so it is not marked as blocked without need.
    if (!active || held() >= depth.current()) return;
    if (!forced && !canLoad()) {
      blocked = true;
      return;
    }
    const wanted = depth.atRefill();
    // Growth since the last refill means that room has come back. With lastDepth 3 and wanted 5,
    // ramping starts, and each ad that arrives starts the next load until five are held.
    if (wanted > lastDepth) ramping = true;
    lastDepth = wanted;
    if (held() >= wanted) ramping = false;
    if (ramping && loading > 0) return;
    const most = ramping ? 1 : (count ?? wanted);
    // The count of started loads bounds the loop even if a load throws at once and held() falls
    // back. A failure callback may also dispose the pool, hence the check of active.
    for (let started = 0; started < most && active && held() < wanted; started += 1) void loadOne();
  }

  async function loadOne(): Promise<void> {
    loading += 1;
    const loadedFor = generation;
    let settled = false;
    // Lets exactly one outcome count for each load: answer, failure or timeout. After a dispose it
    // refuses as well, because loading has been set to zero and must not drop below it.
    const settle = () => {
      if (settled || loadedFor !== generation) return false;
      settled = true;
      loading -= 1;
      stopTimeout();
      return true;
    };
    // The schedule must not call back before it returns, since settle uses stopTimeout.
    const stopTimeout = schedule(() => {
      if (settle()) failed(new Error('native ad load timed out'));
    }, NATIVE_POOL_LOAD_TIMEOUT_MS);

    let ad: Ad;
    try {
      ad = await load();
    } catch (error) {
      if (settle()) failed(error);
      return;
    }
    if (settle()) loaded(ad);
    else ad.destroy();
  }

  function loaded(ad: Ad): void {
    forgetFailures();
    // The room may have shrunk while this ad was loading.
    if (ready.length >= depth.current()) {
      ad.destroy();
      return;
    }
    const entry: ReadyAd = {
      ad,
      loadedAt: now(),
      stopExpiry: schedule(() => expire(entry), NATIVE_POOL_MAX_AGE_MS),
    };
    ready.push(entry);
    adReady.tell();
    fill();
  }

  function failed(error: unknown): void {
    probing = false;
    onFailure(error);
    // One retry covers all loads of a refill.
    if (!active || stopRetry) return;
    // Only the failure that schedules the retry, or one that comes while parked, sets this; it
    // decides whether the next attempt is a probe or a full refill.
    lastWasNoFill = classify(error) === 'no-fill';
    if (parkedSince !== null) return;
    if (retries >= NATIVE_POOL_MAX_RETRIES) {
      parkedSince = now();
      return;
    }
    retries += 1;
    const afterNoFill = lastWasNoFill;
    stopRetry = schedule(() => {
      stopRetry = null;
      if (canLoad()) tryAgain(afterNoFill);
      else blocked = true;
    }, nextDelay());
  }

  function nextDelay(): number {
    // Flat waits leave backoffStep alone, so the first growing wait after them starts at step 1.
    if (lastWasNoFill && flatCycles < NATIVE_POOL_NO_FILL_FLAT_CYCLES) {
      flatCycles += 1;
      return NATIVE_POOL_NO_FILL_RETRY_MS;
    }
    backoffStep += 1;
    return bannerRetryDelayMs(backoffStep);
  }

  /** After a no-fill, one ad shows whether there are any. */
  function tryAgain(afterNoFill: boolean): void {
    const before = loading;
    probing = afterNoFill;
    fill(afterNoFill ? 1 : undefined);
    // If no load started, no answer will come to clear the probe, and refills would stay held
    // back.
    if (loading === before) probing = false;
  }

  function forgetFailures(): void {
    stopRetry?.();
    stopRetry = null;
    probing = false;
    retries = 0;
    flatCycles = 0;
    backoffStep = 0;
    lastWasNoFill = false;
    parkedSince = null;
  }

  function wake(): void {
    if (!active || (parkedSince === null && !blocked)) return;
    // lastWasNoFill survives on purpose of the probe: a pool parked by no-fills wakes with one
    // load, one parked by errors with a full refill.
    if (parkedSince !== null) {
      retries = 0;
      flatCycles = 0;
      backoffStep = 0;
    }
    parkedSince = null;
    blocked = !canLoad();
    // A retry that is already scheduled will do the loading itself.
    if (!blocked && !isWaiting()) tryAgain(lastWasNoFill);
  }

  function refill(): void {
    if (blocked) wake();
    else if (!isWaiting()) fill();
  }

  function expire(entry: ReadyAd): void {
    ready = ready.filter((other) => other !== entry);
    entry.ad.destroy();
    refill();
  }

  function drop({ ad, stopExpiry }: ReadyAd): void {
    stopExpiry();
    ad.destroy();
  }

  function takeFresh(): Ad | null {
    for (let entry = ready.shift(); entry; entry = ready.shift()) {
      // A timer can fire late, so the age is checked again before an ad is handed out. One that is
      // too old is destroyed and the next is tried.
      if (now() - entry.loadedAt <= NATIVE_POOL_MAX_AGE_MS) {
        entry.stopExpiry();
        return entry.ad;
      }
      drop(entry);
    }
    return null;
  }

  return {
    prime() {
      active = true;
      fill(undefined, true);
    },
    take() {
      // The ad leaves the queue before the refill, so that its place counts as free.
      const ad = takeFresh();
      if (parkedSince !== null && now() - parkedSince >= NATIVE_POOL_PARKED_TAKE_REARM_MS) wake();
      else refill();
      return ad;
    },
    dispose() {
      active = false;
      generation += 1;
      // Open loads no longer count themselves down once the generation has changed.
      loading = 0;
      forgetFailures();
      blocked = false;
      ready.splice(0).forEach(drop);
    },
    resize() {
      if (!active) return;
      const room = depth.current();
      // Lowering the remembered depth is what lets fill notice later that room has returned.
      lastDepth = Math.min(lastDepth, room);
      // Ads are queued oldest first, so cutting from the end gives up the newest. With room for 3,
      // the entries 3 and 4 of five go.
      ready.splice(room).forEach(drop);
    },
    subscribe: adReady.listen,
    rearm: wake,
    size: () => ({ ready: ready.length, loading }),
    parked: () => parkedSince !== null,
  };
}
