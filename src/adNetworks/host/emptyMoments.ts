import { logAnalyticsEvent } from '../../ads/analyticsConsent';
import { adMemoryDepth } from '../../ads/memoryPressure';
import { logger } from '../../core/logger';

/** An ad could have shown, and there was none. */
export function noteEmptyAdMoment(
  format: 'app_open' | 'interstitial' | 'native',
  tier: 'low' | 'normal' = adMemoryDepth.tier(),
): void {
  logger.trace('ADS', `empty moment: ${format} (${tier})`);
  logAnalyticsEvent('ad_moment_empty', { format, tier });
}
