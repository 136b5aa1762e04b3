import type { AdsConfig } from '../../ads/adsConfig';
import type { AdsHomeApp } from '../../ads/placements';
import { logger } from '../../core/logger';
import { webViewWatch } from '../../device/webViewWatch';
import type { AdPool } from '../network';

/** Loaded ads die with the process that draws them. They must go unseen, wherever they wait. */

/** Without a watch, nothing but a long absence tells. */
export const DEAD_AD_FALLBACK_AWAY_MS = 1_800_000;
export const DRAIN_CAP = 4;
export const DRAIN_TIMEOUT_MS = 5_000;

export function deadAdRescueOn(app: AdsHomeApp, config: AdsConfig): boolean {
  return app === 'lumora' && config.deadAdRescue !== false;
}

export async function armRendererWatch(): Promise<boolean> {
  try {
    return (await webViewWatch()?.arm()) === true;
  } catch (error) {
    logger.warn('ADS', 'the WebView renderer watch could not be armed', error);
    return false;
  }
}

export async function disarmRendererWatch(): Promise<void> {
  try {
    await webViewWatch()?.disarm();
  } catch (error) {
    logger.warn('ADS', 'the WebView renderer watch could not be disarmed', error);
  }
}

export function heldAdsAreDead(watchArmed: boolean, awayMs: number): boolean {
  if (!watchArmed) return awayMs >= DEAD_AD_FALLBACK_AWAY_MS;
  try {
    return webViewWatch()?.takeRendererGone() === true;
  } catch (error) {
    logger.warn('ADS', 'the WebView renderer watch gave no answer', error);
    return false;
  }
}

/** Answers how many ads it destroyed. A pool that goes on filling is left after a few. */
export async function drainPool(pool: Pick<AdPool, 'poll'>, cap = DRAIN_CAP): Promise<number> {
  let drained = 0;
  try {
    while (drained < cap) {
      const answer = await pool.poll();
      if (answer.status !== 'filled') break;
      answer.ad.destroy();
      drained += 1;
    }
  } catch (error) {
    logger.warn('ADS', 'a pool could not be drained of its dead ads', error);
  }
  return drained;
}

/** Drains all at once, and answers what was done by then; what takes longer still ends. */
export async function drainPools(
  pools: readonly Pick<AdPool, 'poll'>[],
  timeoutMs = DRAIN_TIMEOUT_MS,
): Promise<number> {
  let total = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const drains = pools.map(async (pool) => {
    const drained = await drainPool(pool);
    total += drained;
  });
  await Promise.race([
    Promise.all(drains),
    new Promise((resolve) => {
      timer = setTimeout(resolve, timeoutMs);
    }),
  ]);
  clearTimeout(timer);
  return total;
}
