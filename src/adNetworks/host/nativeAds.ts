import { adMemoryDepth } from '../../ads/memoryPressure';
import { createNativeAdPool, NATIVE_POOL_TARGET, type NativeAdPool } from '../../ads/nativeAdPool';
import { listAdFor, type AdsHomeApp, type AdSurface } from '../../ads/placements';
import type { NativeAd } from '../../ads/runtime';
import { logger } from '../../core/logger';
import { currentAppState } from '../../device/appState';
import type { AdNetwork } from '../network';
import { noteEmptyAdMoment } from './emptyMoments';

/** The ads between a list's rows: one pool for each unit that was ever wanted. */
export function createNativeAds(app: AdsHomeApp, network: AdNetwork, surface: () => AdSurface) {
  const pools = new Map<string, NativeAdPool<NativeAd>>();
  /** Units that had nothing to give, told once until they give again. */
  const empty = new Set<string>();

  const poolOf = (unit: string) => {
    const known = pools.get(unit);
    if (known) return known;
    const room = () => adMemoryDepth.natives(NATIVE_POOL_TARGET);
    const pool = createNativeAdPool(
      () => network.loadNative(unit, 'native_feed'),
      (error) => logger.warn('ADS', 'in-list native preload did not fill', error),
      undefined,
      undefined,
      undefined,
      network.classifyNativeFailure,
      {
        current: room,
        atRefill() {
          adMemoryDepth.refresh();
          return room();
        },
      },
      () => currentAppState() !== 'background' && listAdFor(app, surface()) !== null,
    );
    pools.set(unit, pool);
    return pool;
  };

  return {
    /** Fills the pool of `unit` and empties the others. */
    keep(unit: string | null) {
      for (const [other, pool] of pools) if (other !== unit) pool.dispose();
      if (unit !== null) poolOf(unit).prime();
    },
    take(unit: string): NativeAd | null {
      const ad = poolOf(unit).take();
      if (ad) empty.delete(unit);
      else if (!empty.has(unit)) {
        empty.add(unit);
        noteEmptyAdMoment('native');
      }
      return ad;
    },
    onReady: (unit: string, listener: () => void) => poolOf(unit).subscribe(listener),
    rearm() {
      for (const pool of pools.values()) pool.rearm();
    },
    followMemory: () =>
      adMemoryDepth.subscribe(() => {
        for (const pool of pools.values()) pool.resize();
      }),
  };
}
