/*
 * Draws an AdMob banner and hands its events to the caller: any size but 'large' gives the plain
 * anchored adaptive banner, and an opened ad counts as a click.
 */
import { googleAds } from '../../device/googleAds';
import type { BannerProps } from '../network';

export function AdmobBanner({ unit, size, onLoaded, onResized, onFailed, onClicked }: BannerProps) {
  const { BannerAd, BannerAdSize } = googleAds;
  return (
    <BannerAd
      unitId={unit}
      size={
        size === 'large' ? BannerAdSize.LARGE_ANCHORED_ADAPTIVE_BANNER : BannerAdSize.ANCHORED_ADAPTIVE_BANNER
      }
      onAdLoaded={({ height }) => onLoaded(height)}
      onSizeChange={({ height }) => onResized(height)}
      onAdFailedToLoad={onFailed}
      onAdOpened={onClicked}
    />
  );
}
