import { NATIVE_POOL_LOAD_TIMEOUT_MS } from '../../ads/nativeAdPool';
import { retryDelayMs } from '../../ads/retryDelay';
import type { NativeAd } from '../../ads/runtime';
import { logger } from '../../core/logger';
import { currentAppState } from '../../device/appState';

export const EXIT_AD_MAX_AGE_MS = 3_300_000;
export const EXIT_AD_MAX_RETRIES = 4;

type Owner<Ad> = {
  load: () => Promise<Ad>;
  onAd: (ad: Ad) => void;
  /** It has waited too long to be shown. */
  onOld: () => void;
  /** No further try before the person moves. */
  onParked: () => void;
  /** What the log calls the ad. */
  name: string;
};

/** Loads one ad for later, and tries again for a while. The answer ends that; the ad is the owner's to destroy. */
export function loadExitAd<Ad extends NativeAd>({
  load,
  onAd,
  onOld,
  onParked,
  name,
}: Owner<Ad>): () => void {
  let stopped = false;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const failed = (attempt: number, error: unknown) => {
    if (attempt >= EXIT_AD_MAX_RETRIES) {
      logger.warn('ADS', `exit-dialog ${name} did not load; parked until the next navigation`, error);
      onParked();
      return;
    }
    logger.warn('ADS', `exit-dialog ${name} did not load; retrying`, error);
    timer = setTimeout(() => {
      if (currentAppState() === 'background') onParked();
      else void tryOnce(attempt + 1);
    }, retryDelayMs(attempt));
  };

  async function tryOnce(attempt: number): Promise<void> {
    let settled = false;
    const settle = () => {
      if (settled || stopped) return false;
      settled = true;
      clearTimeout(timer);
      return true;
    };
    timer = setTimeout(() => {
      if (settle()) failed(attempt, new Error(`exit-dialog ${name} load timed out`));
    }, NATIVE_POOL_LOAD_TIMEOUT_MS);

    let ad: Ad;
    try {
      ad = await load();
    } catch (error) {
      if (settle()) failed(attempt, error);
      return;
    }
    if (!settle()) {
      ad.destroy();
      return;
    }
    onAd(ad);
    timer = setTimeout(onOld, EXIT_AD_MAX_AGE_MS);
  }

  void tryOnce(0);
  return () => {
    stopped = true;
    clearTimeout(timer);
  };
}
