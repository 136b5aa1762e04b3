/*
 * Turns the backend's answer about ads into a small normalised configuration, and fetches, stores
 * and compares such values. What comes from the network or the store passes through
 * `parseAdsConfig`, so a stored copy obeys the same rules as a fresh answer. Failed requests and
 * storage calls are logged and become a fallback value instead of a rejection. Fetching does not
 * store anything; that takes a separate call to `writeCachedAdsConfig`.
 */
import { apiGet } from '../core/api/apiClient';
import { logger } from '../core/logger';
import { fields } from '../core/narrow';
import { asyncStore } from '../device/asyncStore';
import { failureText } from './failureText';
import { PLACEMENT_KEYS, type AdsHomeApp, type PlacementKey } from './placements';

/** The backend's word on ads. Two configurations are compared by their JSON, so the order of the fields is fixed. */
export type AdsConfig = {
  readonly enabled: boolean;
  /** Only what is on. */
  readonly placements: Readonly<Partial<Record<PlacementKey, true>>>;
  /** Absent means AdMob. */
  readonly mediator?: 'max';
  /** Absent means on, here and below. */
  readonly lowRamStagger?: false;
  readonly deadAdRescue?: false;
};

/**
 * One object serves every refusal, so it must not change; `placements` is frozen separately
 * because `Object.freeze` is shallow.
 */
export const ADS_OFF: AdsConfig = Object.freeze({ enabled: false, placements: Object.freeze({}) });

const cacheKey = (app: AdsHomeApp) => `ads.config.v1.${app}`;

/** Strict, because a wrong reading shows ads that nobody ordered: only exactly `true` turns anything on. */
export function parseAdsConfig(app: AdsHomeApp, body: unknown): AdsConfig {
  const answer = fields(body);
  const asked = fields(answer?.placements);
  // Missing `placements` turns everything off, the mediator included, while an empty object stays
  // enabled with nothing on.
  if (answer?.enabled !== true || !asked) return ADS_OFF;

  const placements: Partial<Record<PlacementKey, true>> = {};
  // Walking the app's own keys drops unknown ones and fixes their order, which `sameAdsConfig`
  // depends on.
  for (const key of PLACEMENT_KEYS[app]) {
    if (Object.hasOwn(asked, key) && asked[key] === true) placements[key] = true;
  }
  // A condition that fails spreads `false`, which adds no field. So `lowRamStagger: true` and no
  // word about it give the same configuration.
  return {
    enabled: true,
    placements,
    ...(answer.mediator === 'max' && app === 'lumora' && { mediator: 'max' as const }),
    ...(answer.lowRamStagger === false && { lowRamStagger: false as const }),
    ...(answer.deadAdRescue === false && { deadAdRescue: false as const }),
  };
}

export function mediatorOf(config: AdsConfig | null | undefined): 'max' | 'admob' {
  return config?.mediator === 'max' ? 'max' : 'admob';
}

export function placementOn(config: AdsConfig, key: PlacementKey | null | undefined): boolean {
  return Boolean(key && config.enabled && config.placements[key] === true);
}

export async function fetchAdsConfigFresh(
  app: AdsHomeApp,
  signal?: AbortSignal,
): Promise<{ config: AdsConfig; fetched: boolean }> {
  const forced = forcedOnConfig(app);
  if (forced) return { config: forced, fetched: true };
  try {
    const body = await apiGet(`/app/ads-config?app=${app}`, {
      auth: false,
      signal,
      suppressUnauthorized: true,
    });
    return { config: parseAdsConfig(app, body), fetched: true };
  } catch (error) {
    logger.warn('ADS', 'ads-config read failed', { app, err: failureText(error) });
    // `fetched` tells this apart from a backend that really answered with ads off.
    return { config: ADS_OFF, fetched: false };
  }
}

export async function readCachedAdsConfig(app: AdsHomeApp): Promise<AdsConfig | null> {
  try {
    const stored = await asyncStore.getItem(cacheKey(app));
    // Parsed again rather than trusted as stored: a placement no longer in the app's keys drops
    // out here.
    return stored === null ? null : parseAdsConfig(app, JSON.parse(stored));
  } catch (error) {
    logger.warn('ADS', 'cached ads-config unreadable; the fetch decides', { app, err: failureText(error) });
    return null;
  }
}

export async function writeCachedAdsConfig(app: AdsHomeApp, config: AdsConfig): Promise<void> {
  try {
    await asyncStore.setItem(cacheKey(app), JSON.stringify(config));
  } catch (error) {
    logger.warn('ADS', 'ads-config not cached', { app, err: failureText(error) });
  }
}

/**
 * Compares text, so it suits configurations from `parseAdsConfig`; the same fields put together in
 * another order would count as different.
 */
export function sameAdsConfig(a: AdsConfig, b: AdsConfig): boolean {
  return JSON.stringify(a) === JSON.stringify(b);
}

/** A build could carry a configuration that nothing turns off; none does. */
export function forcedOnConfig(_app: AdsHomeApp): AdsConfig | null {
  return null;
}
