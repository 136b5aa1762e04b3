/*
 * Plugs MAX into the shared ads host: AdsHost gets one object with MAX's units, pools, native ads,
 * rewarded sessions and banner, and beside it the pipeline that starts the SDK. The object is made
 * once, at module level, so it stays the same across renders.
 */
import type { AdsConfig } from '../../ads/adsConfig';
import type { AdsHomeApp } from '../../ads/placements';
import { REAL_TEST_BUILD } from '../admob/units';
import { AdsHost } from '../host/AdsHost';
import { interstitialUnits } from '../host/interstitialPools';
import type { AdsProviderProps } from '../mediatorRegistry';
import type { AdNetwork } from '../network';
import { MaxBanner } from './MaxBanner';
import { MaxDebuggerButton } from './MaxDebuggerButton';
import { MaxExitDialog, MaxNativeListAd } from './NativeAds';
import { classifyMaxNativeFailure, preloadMaxNative, type MaxPreloadedNative } from './natives';
import { maxPipeline } from './pipeline';
import { openMaxPool, unitFor } from './pools';
import { createMaxRewardedSession, MAX_BONUS_PLACEMENT } from './rewardedSession';
import { maxUnitFor } from './settings';
import { rearmMaxSlots } from './slots';

/** The ads of AppLovin MAX. */
export function MaxSdkProvider(props: AdsProviderProps) {
  // The props are spread first, so a caller cannot replace the network or the pipeline.
  return <AdsHost {...props} network={maxNetwork} pipeline={maxPipeline} />;
}

/**
 * The lookup leaves the app out, because maxUnitFor knows units by placement alone.
 */
export function wantedMaxInterstitialSlots(app: AdsHomeApp, config: AdsConfig): string {
  return interstitialUnits(app, config, (placement) => maxUnitFor(placement), { oneAdPerUnit: true });
}

const maxNetwork: AdNetwork<MaxPreloadedNative> = {
  unitFor,
  wantedPools: wantedMaxInterstitialSlots,
  openPool: openMaxPool,
  oneAdPerUnit: true,
  rearmPools: rearmMaxSlots,
  loadNative: preloadMaxNative,
  classifyNativeFailure: classifyMaxNativeFailure,
  ListAd: MaxNativeListAd,
  ExitDialog: MaxExitDialog,
  // The first undefined leaves the session's time to its default, the moment of this call; the
  // second leaves the placement to the one for ordinary resets.
  openReward: ({ unit, kind, mint, identity }) =>
    createMaxRewardedSession(
      unit,
      mint,
      identity,
      undefined,
      kind === 'DOWNLOAD_BONUS' ? MAX_BONUS_PLACEMENT : undefined,
    ),
  Banner: MaxBanner,
  oneBannerSize: true,
  ...(REAL_TEST_BUILD && { TestButton: MaxDebuggerButton }),
};
