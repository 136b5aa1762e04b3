import type { AdCoordinator } from '../../ads/coordinator';
import type { FullScreenAd } from '../../ads/interstitialRouter';
import { logger } from '../../core/logger';

type Presentation = {
  kind: 'app_open' | 'interstitial';
  /** An ad that hasn't opened by then loses the screen, though it may still come. */
  openWithinMs: number;
  onOpened?: () => void;
  onGone?: () => void;
  onLate?: () => void;
};

/** Shows an ad for which the coordinator gave the screen. Ends when the ad is gone, and fails when it didn't show. */
export async function presentAd(
  ad: FullScreenAd,
  coordinator: AdCoordinator,
  { kind, openWithinMs, onOpened, onGone, onLate }: Presentation,
): Promise<void> {
  let holding = true;
  const bound = setTimeout(() => {
    holding = false;
    coordinator.release(kind, false);
    onLate?.();
  }, openWithinMs);
  const opened = () => {
    clearTimeout(bound);
    if (!holding) {
      holding = coordinator.tryAcquire(kind);
      const name = kind === 'app_open' ? 'app-open' : kind;
      const message = `a late ${name} opened over another full-screen ad; it is untracked until it closes`;
      if (!holding) logger.warn('ADS', message);
    }
    onOpened?.();
  };

  let dismissed = false;
  try {
    await ad.show(opened, onGone);
    dismissed = true;
  } finally {
    clearTimeout(bound);
    if (holding) coordinator.release(kind, dismissed);
  }
}
