import { logger } from '../../core/logger';
import { createStore } from '../../core/state/store';
import { placementOn, type AdsConfig } from '../adsConfig';
import { failureText } from '../failureText';
import { createAdaptivePool } from '../fullScreenPools';
import { InterstitialRouter, type PoolPoller } from '../interstitialRouter';
import { adMemoryDepth } from '../memoryPressure';
import type { AdNetwork, AdPool } from '../networks/network';
import {
  FULLSCREEN_POOL_DEPTH,
  INTERSTITIAL_POOLS_NEVER_LENT,
  interstitialPoolFor,
  PLACEMENT_KEYS,
  type AdsHomeApp,
  type PlacementKey,
} from '../placements';
import { retryDelayMs } from '../retryDelay';
import { createPoolPoller } from './poolPoller';

type OpenPool = { unit: string; pool: AdPool; poller: PoolPoller };

/** The units that the interstitials of a configuration draw from, by pool. No two pools share one. */
export function wantedPools(app: AdsHomeApp, config: AdsConfig, network: Pick<AdNetwork, 'unitFor'>) {
  const wanted = new Map<PlacementKey, string>();
  for (const key of PLACEMENT_KEYS[app]) {
    if (!key.startsWith('int_') || !placementOn(config, key)) continue;
    const pool = interstitialPoolFor(app, key);
    const unit = network.unitFor(pool) ?? network.unitFor(key);
    if (unit !== null && !wanted.has(pool) && ![...wanted.values()].includes(unit)) wanted.set(pool, unit);
  }
  return wanted;
}

/** Keeps the wanted pools open, and a router over them. */
export function createInterstitialPools(app: AdsHomeApp, network: AdNetwork) {
  const router = createStore<InterstitialRouter | null>(null);
  const open = new Map<PlacementKey, OpenPool>();
  let run = 0;
  let retry: ReturnType<typeof setTimeout> | undefined;

  async function openPool(placement: PlacementKey, unit: string): Promise<AdPool> {
    const make = (suffix: string, depth: number) => {
      const id = `${app}-${placement}${suffix}`;
      return network.openPool({ format: 'interstitial', placement, unit, id, depth });
    };
    return createAdaptivePool(make, FULLSCREEN_POOL_DEPTH[app], adMemoryDepth);
  }

  async function openMissing(wanted: ReadonlyMap<PlacementKey, string>, own: number, pass = 0) {
    let complete = true;
    for (const [placement, unit] of wanted) {
      if (open.has(placement)) continue;
      try {
        const pool = await openPool(placement, unit);
        if (own !== run) {
          pool.destroy();
          return;
        }
        open.set(placement, { unit, pool, poller: createPoolPoller(pool) });
      } catch (error) {
        complete = false;
        logger.warn('ADS', 'ad pool could not be created; retrying', { placement, err: failureText(error) });
      }
      if (own !== run) return;
    }
    publish();
    if (!complete) retry = setTimeout(() => void openMissing(wanted, own, pass + 1), retryDelayMs(pass));
  }

  function publish(): void {
    const next = new InterstitialRouter(
      new Map([...open].map(([placement, { poller }]) => [placement, poller])),
      (placement) => interstitialPoolFor(app, placement),
      new Set(INTERSTITIAL_POOLS_NEVER_LENT[app]),
      (line) => logger.trace('ADS', line),
    );
    const before = router.get();
    if (before) next.adoptShelf(before);
    router.set(next);
  }

  return {
    router,
    /** An empty map closes everything. */
    keep(wanted: ReadonlyMap<PlacementKey, string>) {
      run += 1;
      clearTimeout(retry);
      for (const [placement, { unit, pool }] of open) {
        if (wanted.get(placement) === unit) continue;
        pool.destroy();
        open.delete(placement);
      }
      if (wanted.size > 0) {
        void openMissing(wanted, run);
        return;
      }
      router.get()?.dispose();
      router.set(null);
    },
    rearm() {
      for (const { pool } of open.values()) pool.rearm();
    },
  };
}
