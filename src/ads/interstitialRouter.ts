import { logger } from '../core/logger';
import type { AdWait } from './adWait';

export const POLL_BUDGET_MS = 250;
export const POLL_HANG_MS = 10_000;
export const AD_WAIT_CAP_MS = 5_000;
export const AD_WAIT_POLL_MS = 250;
export const AD_WAIT_MAX_ERRORS = 3;
export const SHELF_SWEEP_MS = 60_000;

/** A loaded full-screen ad, which whoever holds it shows or destroys. */
export type FullScreenAd = {
  /** The key of the pool that it came from. */
  readonly placement: string;
  isStale(): boolean;
  destroy(): void;
  /** Settles when the ad is gone. */
  show(onOpened?: () => void, onGone?: () => void): Promise<void>;
};

export type AdMiss = 'no-fill' | 'error';

/** Asks one pool for an ad. */
export type PoolPoller = {
  (): FullScreenAd | null | Promise<FullScreenAd | null>;
  /** What several pollers of one pool share. */
  pool?: object;
  /** Why no ad can come until `until`; each error is told once. */
  lastMiss?(since?: number, until?: number): AdMiss | null;
};

/** The unanswered poll of each pool: it must not be asked twice at once, whoever asks. */
const unanswered = new WeakMap<object, { since: number }>();

/**
 * Finds an ad for a placement while a person waits to go on: from its own pool or one that lends, within a moment.
 * What comes too late is kept for the next request.
 */
export class InterstitialRouter {
  readonly shelf = new Map<string, FullScreenAd>();
  disposed = false;
  successor: InterstitialRouter | undefined;
  private sweep: ReturnType<typeof setInterval> | undefined;

  constructor(
    readonly pollers: ReadonlyMap<string, PoolPoller>,
    readonly poolOf: (placement: string) => string = (placement) => placement,
    readonly neverLent: ReadonlySet<string> = new Set(),
    readonly trace: (line: string) => void = () => {},
  ) {}

  async take(placement: string, budgetMs = POLL_BUDGET_MS): Promise<FullScreenAd | null> {
    const own = this.poolOf(placement);
    const lenders = [...this.pollers.keys()].filter((key) => key !== own && !this.neverLent.has(key));
    const sources = [own, ...lenders];
    for (const source of sources) {
      const ad = this.unshelve(source);
      if (ad) return ad;
    }

    const deadline = Date.now() + budgetMs;
    for (const source of sources) {
      const poller = this.pollers.get(source);
      if (!poller || isBusy(poller)) continue;
      const remaining = deadline - Date.now();
      if (remaining <= 0) return null;
      const poll = ask(poller);
      const ad = poll && (await withBudget(poll, remaining, (late) => this.keepLate(source, late)));
      if (ad && !ad.isStale()) return ad;
      ad?.destroy();
    }
    return null;
  }

  /** Takes again and again until an ad comes, `capMs` is over, the wait is cancelled or the pool has no hope. */
  async takeWaiting(
    placement: string,
    capMs: number,
    cancel: Pick<AdWait, 'cancelled' | 'whenCancelled'>,
    hooks?: { onPending?: () => void },
  ): Promise<FullScreenAd | null> {
    const start = Date.now();
    const end = start + capMs;
    const own = this.pollers.get(this.poolOf(placement));
    // A browse press is in a hurry: an error from before it counts too, and one is enough.
    const since = hooks ? undefined : start;
    let errorsLeft = hooks ? 1 : AD_WAIT_MAX_ERRORS;
    const isHopeless = () => {
      const miss = own?.lastMiss?.(since, end);
      if (miss === 'error') errorsLeft -= 1;
      return miss === 'no-fill' || errorsLeft <= 0;
    };

    for (let first = true; ; first = false) {
      if (cancel.cancelled() || Date.now() >= end) return null;
      if (!first && isHopeless()) return null;
      const ad = await this.take(placement, Math.min(POLL_BUDGET_MS, end - Date.now()));
      if (ad && !cancel.cancelled()) return ad;
      if (ad) {
        this.shelve(ad);
        return null;
      }
      const pause = Math.min(AD_WAIT_POLL_MS, end - Date.now());
      if (isHopeless() || pause <= 0) return null;
      if (first) hooks?.onPending?.();
      await pauseOr(pause, cancel.whenCancelled);
    }
  }

  /** Takes over from the router before this one: its ads, and those that it still waits for. */
  adoptShelf(previous: InterstitialRouter): void {
    for (const [key, ad] of previous.shelf) this.keep(key, ad);
    previous.shelf.clear();
    previous.dispose();
    previous.successor = this;
  }

  dropShelf(): void {
    for (const ad of this.shelf.values()) ad.destroy();
    this.shelf.clear();
    this.stopSweep();
  }

  dispose(): void {
    this.disposed = true;
    this.dropShelf();
  }

  unshelve(poolKey: string): FullScreenAd | null {
    const ad = this.shelf.get(poolKey);
    if (!ad) return null;
    this.shelf.delete(poolKey);
    if (this.shelf.size === 0) this.stopSweep();
    if (!ad.isStale()) return ad;
    ad.destroy();
    return null;
  }

  shelve(ad: FullScreenAd): void {
    if (this.disposed && this.successor) this.successor.shelve(ad);
    else this.keep(ad.placement, ad);
  }

  /** One ad for each pool: a newer one replaces what is there. */
  keep(poolKey: string, ad: FullScreenAd): boolean {
    if (this.disposed || ad.isStale()) {
      ad.destroy();
      return false;
    }
    this.shelf.get(poolKey)?.destroy();
    this.shelf.set(poolKey, ad);
    this.startSweep();
    return true;
  }

  keepLate(poolKey: string, ad: FullScreenAd | null): void {
    if (!ad) return;
    if (this.disposed && this.successor) {
      this.successor.keepLate(poolKey, ad);
      return;
    }
    this.trace('interstitial: poll late');
    if (this.keep(poolKey, ad)) this.trace('interstitial: late ad kept');
  }

  startSweep(): void {
    this.sweep ??= setInterval(() => {
      for (const key of [...this.shelf.keys()]) {
        const ad = this.shelf.get(key);
        if (!ad?.isStale()) continue;
        this.shelf.delete(key);
        ad.destroy();
      }
      if (this.shelf.size === 0) this.stopSweep();
    }, SHELF_SWEEP_MS);
  }

  stopSweep(): void {
    clearInterval(this.sweep);
    this.sweep = undefined;
  }
}

function isBusy(poller: PoolPoller): boolean {
  const poll = unanswered.get(poller.pool ?? poller);
  return poll !== undefined && Date.now() - poll.since < POLL_HANG_MS;
}

function ask(poller: PoolPoller): Promise<FullScreenAd | null> | null {
  let answer: ReturnType<PoolPoller>;
  try {
    answer = poller();
  } catch {
    // As good as an empty pool; the next one may have an ad.
    return null;
  }
  const pool = poller.pool ?? poller;
  const poll = { since: Date.now() };
  unanswered.set(pool, poll);
  return Promise.resolve(answer).finally(() => {
    if (unanswered.get(pool) === poll) unanswered.delete(pool);
  });
}

/** The answer if it comes in time, else null; `onLate` gets what comes later. */
export function withBudget<T>(
  answer: Promise<T | null>,
  budgetMs: number,
  onLate: (late: T | null) => void,
): Promise<T | null> {
  return new Promise((resolve) => {
    let late = false;
    const timer = setTimeout(() => {
      late = true;
      resolve(null);
    }, budgetMs);
    const settle = (result: T | null) => {
      clearTimeout(timer);
      if (late) onLate(result);
      else resolve(result);
    };
    answer.then(settle, (error: unknown) => {
      logger.warn('ADS', 'ad pool poll failed', error);
      settle(null);
    });
  });
}

function pauseOr(ms: number, interruption: Promise<unknown>): Promise<void> {
  return new Promise((resolve) => {
    const timer = setTimeout(resolve, ms);
    void interruption.then(() => {
      clearTimeout(timer);
      resolve();
    });
  });
}
