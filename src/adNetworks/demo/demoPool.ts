/*
 * Simulates a network's preloading pool. `load` fills the shelf one ad at a time and calls itself
 * again until it holds `depth`; `poll` takes the oldest and starts a refill. After a failure the
 * pool waits for its timer, or for `rearmDemoPools`, before it loads again.
 */
import { retryDelayMs } from '../../ads/retryDelay';
import type { AdPool, AdPoolEvent, AdPoolOrder, PooledAd, PooledAdEvent } from '../network';
import { putOnStage } from './stage';
import { demoFailureCode, loadDemoAd } from './supply';

const STALE_AFTER_MS = 60 * 60_000;

const pools = new Set<{ tryAgain(): void }>();

/** Wakes the pools that wait before they try again. */
export function rearmDemoPools(): void {
  for (const pool of pools) pool.tryAgain();
}

/** Keeps `depth` ads loaded, one load after the other. */
export function openDemoPool({ format, depth }: AdPoolOrder): AdPool {
  const listeners = new Set<(event: AdPoolEvent) => void>();
  const ready: PooledAd[] = [];
  let loading = false;
  let destroyed = false;
  let failures = 0;
  let retry: { at: number; timer: ReturnType<typeof setTimeout> } | null = null;

  const tell = (event: AdPoolEvent) => {
    // Goes over a copy, so a listener may add or remove listeners while it is called.
    for (const listener of [...listeners]) listener(event);
  };

  async function load(): Promise<void> {
    // The one gate for loading, which lets callers ask at any time. A pending retry blocks it as
    // well, so a poll doesn't cut the wait short.
    if (loading || destroyed || retry || ready.length >= depth) return;
    loading = true;
    try {
      await loadDemoAd();
      failures = 0;
      ready.push(makeAd(format));
      tell({ type: 'available' });
    } catch (error) {
      // The first failure waits `retryDelayMs(0)`, the second in a row `retryDelayMs(1)`. A
      // success sets the count back to 0.
      const wait = retryDelayMs(failures);
      failures += 1;
      if (!destroyed) retry = { at: Date.now() + wait, timer: setTimeout(tryAgain, wait) };
      tell({ type: 'error', error: { reason: demoFailureCode(error) } });
    }
    loading = false;
    // Fills the next place. It also makes up for a poll from within the `available` listener,
    // whose own `load` was turned away while `loading` was true. After a failure the pending retry
    // stops it.
    void load();
  }

  // Clears `retry` first, or the gate in `load` would stay shut. The count of failures stays, so
  // another failure waits by the next step.
  function tryAgain(): void {
    clearTimeout(retry?.timer);
    retry = null;
    void load();
  }

  const own = { tryAgain };
  pools.add(own);
  void load();
  return {
    async poll() {
      const ad = ready.shift();
      void load();
      return ad ? { status: 'filled', ad } : { status: 'empty' };
    },
    addListener(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    nextLoadAt: () => retry?.at ?? null,
    destroy() {
      destroyed = true;
      pools.delete(own);
      clearTimeout(retry?.timer);
      listeners.clear();
      ready.length = 0;
    },
  };
}

function makeAd(format: AdPoolOrder['format']): PooledAd {
  const loadedAt = Date.now();
  const listeners = new Map<PooledAdEvent, () => void>();
  const tell = (event: PooledAdEvent) => listeners.get(event)?.();
  return {
    format,
    // An ad exactly one hour old still counts as fresh.
    isStaleByPolicy: () => Date.now() - loadedAt > STALE_AFTER_MS,
    addAdEventListener(event, listener) {
      listeners.set(event, listener);
      return () => void listeners.delete(event);
    },
    // Settles after the ad has closed, since `putOnStage` resolves at that point.
    async show() {
      await putOnStage(format, () => tell('opened'));
      tell('closed');
    },
    destroy: () => {},
  };
}
