/*
 * Turns the host's order into a pool of the Google SDK, where `depth` becomes the buffer size and
 * a format other than app_open means interstitial.
 */
import { googleAds } from '../../device/googleAds';
import type { AdPool, AdPoolOrder } from '../network';

/** Google's SDK fills such a pool by itself. */
export function openAdmobPool({ format, unit, id, depth }: AdPoolOrder): Promise<AdPool> {
  const { AdFormat, AdPools } = googleAds;
  return AdPools.create({
    poolId: id,
    formats: [format === 'app_open' ? AdFormat.APP_OPEN : AdFormat.INTERSTITIAL],
    adUnitId: unit,
    bufferSize: depth,
  });
}
