/*
 * Imitates a network's pool of full-screen ads. Loads run one at a time until the depth is
 * reached; a failure puts a timed retry in their place, and each poll takes the oldest ad and
 * starts a replacement. Listeners are told of every ad that arrives and every load that fails.
 */
import { retryDelayMs } from '../../retryDelay';
import type { FullScreenAd } from '../../interstitialRouter';
import type { AdPool, AdPoolEvent, AdPoolOrder } from '../network';
import { putOnStage } from './stage';
import { demoFailureCode, loadDemoAd } from './supply';

const STALE_AFTER_MS = 60 * 60_000;

/** Keeps `depth` ads loaded, one load after the other. */
export function openDemoPool({ format, placement, depth }: AdPoolOrder): AdPool {
  const listeners = new Set<(event: AdPoolEvent) => void>();
  const ready: FullScreenAd[] = [];
  let loading = false;
  let destroyed = false;
  let failures = 0;
  let retry: { at: number; timer: ReturnType<typeof setTimeout> } | null = null;

  const tell = (event: AdPoolEvent) => {
    // Goes over a copy, so a listener may remove itself or others while it is being told.
    for (const listener of [...listeners]) listener(event);
  };

  const makeAd = (): FullScreenAd => {
    const loadedAt = Date.now();
    return {
      placement,
      isStale: () => Date.now() - loadedAt > STALE_AFTER_MS,
      destroy: () => {},
      async show(onOpened, onGone) {
        await putOnStage(format, onOpened);
        onGone?.();
      },
    };
  };

  async function load(): Promise<void> {
    // The single gate for loading, which makes it harmless to call load at any time.
    if (loading || destroyed || retry || ready.length >= depth) return;
    loading = true;
    try {
      await loadDemoAd();
      failures = 0;
      ready.push(makeAd());
      // Loading is still true here, so a listener that polls at once starts nothing; the call at
      // the end of load makes up for it.
      tell({ type: 'available' });
    } catch (error) {
      // Reads the count before raising it, so the first failure waits for step 0. Only a
      // successful load resets it.
      const wait = retryDelayMs(failures);
      failures += 1;
      if (!destroyed) retry = { at: Date.now() + wait, timer: setTimeout(tryAgain, wait) };
      tell({ type: 'error', reason: demoFailureCode(error) });
    }
    loading = false;
    // Goes on until the pool is full; after a failure the pending retry stops it.
    void load();
  }

  function tryAgain(): void {
    clearTimeout(retry?.timer);
    retry = null;
    void load();
  }

  void load();
  return {
    async poll() {
      // Answers from what is ready and does not wait for a load.
      const ad = ready.shift();
      void load();
      return ad ? { status: 'filled', ad } : { status: 'empty' };
    },
    addListener(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    nextLoadAt: () => retry?.at ?? null,
    rearm: tryAgain,
    destroy() {
      destroyed = true;
      clearTimeout(retry?.timer);
      listeners.clear();
      ready.length = 0;
    },
  };
}
