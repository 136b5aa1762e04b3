/*
 * Spreads MAX's full-screen events over listeners kept by format and unit, and wraps loading,
 * showing and readiness. The first listenMax of a format installs the real listeners, which turn
 * each MAX event into a MaxAdEvent for dispatch. A load is answered by events alone, so listen
 * before loading. A load that throws becomes an event too, while a show that throws reaches the
 * caller.
 */
import { logger } from '../../core/logger';
import { maxAds } from '../../device/maxAds';

/**
 * MAX knows full-screen ads by their unit, and has one listener for each event in the whole process. Here each unit has
 * listeners of its own; nobody else may listen to MAX.
 */

export type MaxFullScreenFormat = 'app_open' | 'interstitial' | 'rewarded';
/**
 * The slot's watchdog gives 'timeout', and a load call that threw gives 'internal-error'; neither
 * comes from a MAX error code.
 */
export type MaxLoadFailureReason = 'no-fill' | 'network-error' | 'internal-error' | 'timeout';

export type MaxAdEvent =
  | { type: 'loaded' | 'displayed' | 'hidden' | 'reward' }
  | { type: 'load_failed'; reason: MaxLoadFailureReason }
  | { type: 'display_failed'; error: Error };

type Listener = (event: MaxAdEvent) => void;

/**
 * An emptied set stays in the map, so a later listener joins the same set that the older stop
 * functions work on.
 */
const listeners = new Map<string, Set<Listener>>();
/**
 * Marks the formats that already have their listeners, because a second install would replace or
 * double them.
 */
const installed = new Set<MaxFullScreenFormat>();

export function listenMax(format: MaxFullScreenFormat, unitId: string, listener: Listener): () => void {
  install(format);
  const key = `${format}:${unitId}`;
  const own = listeners.get(key) ?? new Set();
  listeners.set(key, own.add(listener));
  return () => void own.delete(listener);
}

export function loadMax(format: MaxFullScreenFormat, unitId: string): void {
  try {
    adsOf(format).loadAd(unitId);
  } catch (error) {
    logger.warn('ADS', 'MAX load refused', error);
    // This reaches the listeners before loadMax returns, so a caller must have its own state ready
    // before the call.
    dispatch(format, unitId, { type: 'load_failed', reason: 'internal-error' });
  }
}

export function showMax(
  format: MaxFullScreenFormat,
  unitId: string,
  placement: string | null,
  customData: string | null,
): void {
  adsOf(format).showAd(unitId, placement, customData);
}

export function isMaxReady(format: MaxFullScreenFormat, unitId: string): Promise<boolean> {
  return adsOf(format).isAdReady(unitId);
}

export function maxLoadFailureReason(code: number): MaxLoadFailureReason {
  // Every code but NO_FILL counts as a network error.
  return code === maxAds.ErrorCode.NO_FILL ? 'no-fill' : 'network-error';
}

function adsOf(format: MaxFullScreenFormat) {
  const { AppOpenAd, InterstitialAd, RewardedAd } = maxAds;
  return { app_open: AppOpenAd, interstitial: InterstitialAd, rewarded: RewardedAd }[format];
}

function install(format: MaxFullScreenFormat): void {
  if (installed.has(format)) return;
  installed.add(format);
  const ads = adsOf(format);
  const tell = (adUnitId: string, event: MaxAdEvent) => dispatch(format, adUnitId, event);
  ads.addAdLoadedEventListener(({ adUnitId }) => tell(adUnitId, { type: 'loaded' }));
  ads.addAdLoadFailedEventListener(({ adUnitId, code }) =>
    tell(adUnitId, { type: 'load_failed', reason: maxLoadFailureReason(code) }),
  );
  ads.addAdDisplayedEventListener(({ adUnitId }) => tell(adUnitId, { type: 'displayed' }));
  ads.addAdFailedToDisplayEventListener(({ adUnitId, code }) =>
    tell(adUnitId, { type: 'display_failed', error: new Error(`MAX display failed (${code})`) }),
  );
  ads.addAdHiddenEventListener(({ adUnitId }) => tell(adUnitId, { type: 'hidden' }));
  if (format === 'rewarded') {
    maxAds.RewardedAd.addAdReceivedRewardEventListener(({ adUnitId }) => tell(adUnitId, { type: 'reward' }));
  }
}

function dispatch(format: MaxFullScreenFormat, unitId: string, event: MaxAdEvent): void {
  // The copy keeps a round steady when a listener adds or removes others; one removed during the
  // round still hears this event. The try inside the loop lets the rest hear it when one throws.
  for (const listener of [...(listeners.get(`${format}:${unitId}`) ?? [])]) {
    try {
      listener(event);
    } catch (error) {
      logger.error('ADS', 'MAX full-screen listener threw', error);
    }
  }
}
