/*
 * Shows a MAX banner and reports its height to the parent once an ad has loaded. The height that
 * MAX gives for the window's width comes first, then the size reported with the ad, then 0. The
 * banner refreshes itself only while it is in view.
 */
import { useEffect, useState } from 'react';
import { useWindowDimensions } from 'react-native';

import { logger } from '../../core/logger';
import { maxAds } from '../../device/maxAds';
import type { BannerProps } from '../network';

export function MaxBanner({ unit, inView, onLoaded, onFailed, onClicked }: BannerProps) {
  const adaptiveHeight = useAdaptiveHeight();
  const { AdFormat, AdView } = maxAds;
  return (
    <AdView
      adUnitId={unit}
      adFormat={AdFormat.BANNER}
      placement="banner"
      adaptiveBannerEnabled
      autoRefresh={inView}
      style={BANNER}
      onAdLoaded={({ size }) => onLoaded(adaptiveHeight ?? size?.height ?? 0)}
      onAdLoadFailed={onFailed}
      onAdClicked={onClicked}
    />
  );
}

const BANNER = { width: '100%' } as const;

/** A banner is as high as the window is wide allows; null until MAX has said how high that is. */
function useAdaptiveHeight(): number | null {
  const { width } = useWindowDimensions();
  // The width is kept with the height, so an answer for an earlier width can be told apart.
  const [known, setKnown] = useState<{ width: number; height: number } | null>(null);
  useEffect(() => {
    let current = true;
    maxAds.BannerAd.getAdaptiveHeightForWidth(width).then(
      (height) => {
        // A height of 0 is not kept, which leaves the reported size in use.
        if (current && height > 0) setKnown({ width, height });
      },
      (error: unknown) => {
        logger.warn('ADS', 'MAX adaptive banner height unknown; using the reported size', error);
      },
    );
    return () => {
      current = false;
    };
  }, [width]);
  // When the window turns from 390 to 844 wide, the height for 390 no longer counts and this is
  // null until the new answer comes.
  return known?.width === width ? known.height : null;
}
