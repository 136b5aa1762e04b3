import { placementOn, type AdsConfig } from '../../ads/adsConfig';
import { failureText } from '../../ads/failureText';
import { createAdaptivePool } from '../../ads/fullScreenPools';
import { InterstitialRouter, type PoolPoller } from '../../ads/interstitialRouter';
import { adMemoryDepth } from '../../ads/memoryPressure';
import {
  FULLSCREEN_POOL_DEPTH,
  INTERSTITIAL_POOLS_NEVER_LENT,
  interstitialPoolFor,
  PLACEMENT_KEYS,
  type AdsHomeApp,
  type PlacementKey,
} from '../../ads/placements';
import { retryDelayMs } from '../../ads/retryDelay';
import { logger } from '../../core/logger';
import { createStore } from '../../core/state/store';
import type { AdNetwork, AdPool } from '../network';
import { fromPool } from './poolPoller';
import { traceAdsLine } from './timings';

type OpenPool = { unit: string; pool: AdPool; poller: PoolPoller };

/** The units that the interstitials of a configuration draw from: a line for each pool. */
export function interstitialUnits(
  app: AdsHomeApp,
  config: AdsConfig,
  unitFor: (placement: PlacementKey) => string | null,
  { oneAdPerUnit = false } = {},
): string {
  const wanted = new Map<PlacementKey, string>();
  for (const key of PLACEMENT_KEYS[app]) {
    if (!key.startsWith('int_') || !placementOn(config, key)) continue;
    const pool = interstitialPoolFor(app, key);
    const unit = unitFor(pool) ?? unitFor(key);
    const isTaken = oneAdPerUnit && [...wanted.values()].some((other) => other === unit);
    if (unit !== null && !wanted.has(pool) && !isTaken) wanted.set(pool, unit);
  }
  return [...wanted].map(([pool, unit]) => `${pool}=${unit}`).join('\n');
}

export function parseWantedPools(text: string): Map<string, string> {
  const lines = text.split('\n').map((line) => [line, line.indexOf('=')] as const);
  return new Map(
    lines.filter(([, at]) => at > 0).map(([line, at]) => [line.slice(0, at), line.slice(at + 1)]),
  );
}

/** Keeps the wanted pools open, and a router over them. */
export function createInterstitialPools(app: AdsHomeApp, network: AdNetwork) {
  const router = createStore<InterstitialRouter | null>(null);
  const open = new Map<string, OpenPool>();
  const opening = new Map<string, Promise<void>>();
  let wanted: ReadonlyMap<string, string> = new Map();
  let run = 0;
  let retry: ReturnType<typeof setTimeout> | undefined;

  /** A pool that is being opened is waited for: a second one of its name would take its place at the network. */
  function openOnce(placement: string, unit: string): Promise<void> {
    const running = opening.get(placement);
    if (running) return running;
    const creation = openPool(placement, unit).finally(() => opening.delete(placement));
    opening.set(placement, creation);
    return creation;
  }

  async function openPool(placement: string, unit: string): Promise<void> {
    const depth = network.oneAdPerUnit ? 1 : FULLSCREEN_POOL_DEPTH[app];
    const make = (suffix: string, size: number) => {
      const id = `${app}-${placement}${suffix}`;
      return network.openPool({ format: 'interstitial', placement, unit, id, depth: size });
    };
    const pool = await createAdaptivePool(make, depth, adMemoryDepth);
    if (wanted.get(placement) === unit)
      open.set(placement, { unit, pool, poller: fromPool(placement, pool) });
    else pool.destroy();
  }

  async function openMissing(own: number, pass = 0): Promise<void> {
    for (const [placement, unit] of wanted) {
      if (open.has(placement)) continue;
      try {
        await openOnce(placement, unit);
      } catch (error) {
        logger.warn('ADS', 'ad pool could not be created; retrying', { placement, err: failureText(error) });
      }
      if (own !== run) return;
    }
    publish();
    if (open.size < wanted.size) {
      retry = setTimeout(() => void openMissing(own, pass + 1), retryDelayMs(pass));
    }
  }

  function publish(): void {
    const next = new InterstitialRouter(
      new Map([...open].map(([placement, { poller }]) => [placement, poller])),
      (placement) => interstitialPoolFor(app, placement),
      new Set(INTERSTITIAL_POOLS_NEVER_LENT[app]),
      traceAdsLine,
    );
    const before = router.get();
    if (before) next.adoptShelf(before);
    router.set(next);
  }

  return {
    router,
    /** Closes what isn't among them: with an empty text, everything. */
    keep(units: string) {
      run += 1;
      clearTimeout(retry);
      wanted = parseWantedPools(units);
      for (const [placement, { unit, pool }] of open) {
        if (wanted.get(placement) === unit) continue;
        pool.destroy();
        open.delete(placement);
      }
      if (wanted.size > 0) {
        void openMissing(run);
        return;
      }
      router.get()?.dispose();
      router.set(null);
    },
    all: () => [...open.values()].map(({ pool }) => pool),
  };
}
