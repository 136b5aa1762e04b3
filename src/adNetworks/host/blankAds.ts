import { breadcrumb, logger } from '../../core/logger';
import { webViewWatch } from '../../device/webViewWatch';
import type { PooledAd } from '../network';

/** An app-open ad may open and stay blank. A phone that has the watch can end it. */

export const BLANK_AD_RESCUE_MS = 5_000;
/** After so many, a process has said enough. */
export const RESCUE_EVENTS_PER_PROCESS = 3;
export const MARK_WAIT_MS = 500;

let rescues = 0;

export function blankAdRescueAvailable(): boolean {
  const watch = webViewWatch();
  return Boolean(watch?.markAdShowing && watch.rescueBlankAd);
}

/** Whether the ad that shows next can be rescued. It doesn't wait long for the answer. */
export async function markAdShowing(): Promise<boolean> {
  if (!blankAdRescueAvailable()) return false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<'late'>((resolve) => {
    timer = setTimeout(resolve, MARK_WAIT_MS, 'late');
  });
  try {
    const answer = await Promise.race([webViewWatch()?.markAdShowing?.(), late]);
    if (answer === 'late') {
      logger.warn('ADS', 'blank-ad rescue mark did not answer in time; the ad presents anyway');
    }
    return answer === true;
  } catch (error) {
    logger.warn('ADS', 'blank-ad rescue could not mark the show', error);
    return false;
  } finally {
    clearTimeout(timer);
  }
}

export function clearAdShowing(): void {
  try {
    webViewWatch()?.clearAdShowing?.();
  } catch (error) {
    logger.warn('ADS', 'blank-ad rescue could not clear its mark', error);
  }
}

/** Answers how many screens it ended. */
export async function rescueBlankAd(placement: string): Promise<number> {
  let finished = 0;
  try {
    finished = Number(await webViewWatch()?.rescueBlankAd?.()) || 0;
  } catch (error) {
    logger.warn('ADS', 'blank-ad rescue could not finish the ad', error);
  }
  rescues += 1;
  breadcrumb('ADS', 'blank app-open rescued', { placement, finished, rescues });
  if (rescues <= RESCUE_EVENTS_PER_PROCESS) {
    const options = { userImpact: 'none' as const, fingerprint: ['ads-blank-app-open-rescued'] };
    logger.error('ADS', 'blank app-open rescued', { placement, finished }, options);
  }
  return finished;
}

/** Ends a show whose ad opened and has nothing to see: an ad that somebody sees counts as seen, or is paid for. */
export function guardAgainstBlankAd(ad: PooledAd, placement: string, endShow: () => void) {
  if (!blankAdRescueAvailable()) return null;
  let seen = false;
  let marked = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const noteSeen = () => {
    seen = true;
    clearTimeout(timer);
  };
  const stops = [ad.addAdEventListener('impression', noteSeen), ad.addAdEventListener('paid', noteSeen)];

  return {
    async prepare() {
      marked = await markAdShowing();
    },
    opened() {
      if (!marked || seen) return;
      timer = setTimeout(async () => {
        if ((await rescueBlankAd(placement)) > 0 && !seen) endShow();
      }, BLANK_AD_RESCUE_MS);
    },
    stop() {
      clearTimeout(timer);
      clearAdShowing();
      stops.forEach((stop) => stop());
    },
  };
}
