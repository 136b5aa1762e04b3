/*
 * Turns a pool of ads into a poller that hands out one full-screen ad at a time, and carries such
 * an ad through its showing. The pool's events and the poll answers write to one shared `miss`,
 * which lastMiss reads, so a failure between two polls is known too. An ad of the right format is
 * wrapped with its placement, and showing it runs through a promise that settles once.
 * onPoolFailure listens to a pool on its own and shares no state with the poller.
 */
import type { AdMiss, FullScreenAd, PoolPoller } from '../../ads/interstitialRouter';
import { logger } from '../../core/logger';
import type { AdPool, LoadedAd, PooledAd } from '../network';
import { guardAgainstBlankAd } from './blankAds';

const isFullScreen = (ad: LoadedAd): ad is PooledAd => /^(app_?open|interstitial)$/i.test(ad.format);

/** Asks a pool for its ad, and remembers why it has none. Made with the pool, so that no failure is missed. */
export function fromPool(placement: string, pool: AdPool, rescueOn: () => boolean = () => false): PoolPoller {
  // `told` lets lastMiss report one error only once, while a no-fill is reported again until an ad
  // comes or `since` rules it out.
  let miss: { kind: AdMiss; at: number; told: boolean } | null = null;
  const note = (kind: AdMiss) => {
    miss = { kind, at: Date.now(), told: false };
  };
  pool.addListener?.(({ type, error }) => {
    if (type === 'available') miss = null;
    // Only the end of the reason counts, so 'x/no-fill' is a no-fill too; an event without a
    // reason is an error.
    if (type === 'error') note(error?.reason?.endsWith('no-fill') ? 'no-fill' : 'error');
  });

  const poll = async (): Promise<FullScreenAd | null> => {
    const answer = await pool.poll().catch((error: unknown) => {
      note('error');
      throw error;
    });
    if (answer.status === 'no-fill' || answer.status === 'error') note(answer.status);
    if (answer.status !== 'filled') return null;
    miss = null;
    const { ad } = answer;
    if (!isFullScreen(ad)) {
      // The caller gets null and never sees this ad, so it has to be destroyed here.
      ad.destroy();
      return null;
    }
    return {
      placement,
      isStale: () => ad.isStaleByPolicy(),
      destroy: () => ad.destroy(),
      show: (onOpened, onGone) =>
        show(ad, placement, { mayBeBlank: placement === 'app_open' && rescueOn(), onOpened, onGone }),
    };
  };
  return Object.assign(poll, {
    pool,
    lastMiss(since?: number, until?: number): AdMiss | null {
      const next = pool.nextLoadAt?.() ?? null;
      // With `until` at 5000 and the next load at 8000 the pool can't have an ad in time, so this
      // is a no-fill even when no miss was noted.
      if (until !== undefined && next !== null && next > until) return 'no-fill';
      if (!miss || (since !== undefined && miss.at < since)) return null;
      if (miss.kind === 'error' && miss.told) return null;
      miss.told = true;
      return miss.kind;
    },
  });
}

type Showing = { mayBeBlank: boolean; onOpened?: () => void; onGone?: () => void };

/** Ends when the ad is gone, and fails when it never opened. */
function show(ad: PooledAd, placement: string, { mayBeBlank, onOpened, onGone }: Showing) {
  return new Promise<void>((resolve, reject) => {
    let opened = false;
    let ended = false;
    const stops: (() => void)[] = [];

    const end = (failure?: { error: unknown }) => {
      // Close, error, blank guard and a failed show can each get here; the first one decides the
      // outcome.
      if (ended) return;
      ended = true;
      // If this throw got out, the listeners would stay, the ad would not be destroyed and the
      // promise would never settle.
      try {
        onGone?.();
      } catch (error) {
        logger.error('ADS', 'the ad-gone callback threw', error);
      }
      for (const stop of stops) stop();
      ad.destroy();
      if (failure) reject(failure.error);
      else resolve();
    };
    const fail = (how: string, error: unknown) => {
      logger.warn('ADS', `pooled full-screen ad ${how}`, error);
      end({ error: error ?? new Error(`full-screen ad ${how}`) });
    };

    const guard = mayBeBlank ? guardAgainstBlankAd(ad, placement, end) : null;
    if (guard) stops.push(guard.stop);
    stops.push(
      ad.addAdEventListener('opened', () => {
        if (opened) return;
        opened = true;
        guard?.opened();
        onOpened?.();
      }),
      ad.addAdEventListener('closed', () => end()),
      ad.addAdEventListener('error', (error) => {
        // An error after opening doesn't end the showing; that is left to 'closed' or to the
        // guard.
        if (!opened) fail('failed to present', error);
      }),
    );

    const present = async () => {
      // The ad may end during this wait, and is then already destroyed, so `ended` is asked again
      // before it is shown.
      if (guard) await guard.prepare();
      if (!ended) await ad.show();
    };
    present().catch((error: unknown) => {
      if (!ended) fail('declined to present', error);
    });
  });
}

/** Hears why the pool has no ad, until it has had its first. */
export function onPoolFailure(
  pool: AdPool | null,
  onFailure: (reason: string | undefined) => void,
  earlier: readonly { type: string; reason?: string }[] = [],
): () => void {
  let hadAd = false;
  const hear = (type: string, reason?: string) => {
    if (type === 'available') hadAd = true;
    else if (type === 'error' && !hadAd) onFailure(reason);
  };
  // Earlier events are replayed before listening, so an 'available' among them silences the errors
  // that follow.
  for (const { type, reason } of earlier) hear(type, reason);
  return pool?.addListener?.(({ type, error }) => hear(type, error?.reason)) ?? (() => {});
}
