/*
 * Plugs AdMob into the shared ad host. The provider gives AdsHost a table of functions and
 * components, and the one AdMob pipeline, which lives outside React and so outlasts a mounted
 * provider. Units, pools, native ads and rewarded sessions all reach the host through that table.
 */
import type { AdsConfig } from '../../ads/adsConfig';
import type { AdsHomeApp } from '../../ads/placements';
import type { GoogleNativeAd } from '../../device/googleAds';
import { AdsHost } from '../host/AdsHost';
import { interstitialUnits } from '../host/interstitialPools';
import type { AdsProviderProps } from '../mediatorRegistry';
import type { AdNetwork } from '../network';
import { AdInspectorButton } from './AdInspectorButton';
import { AdmobBanner } from './AdmobBanner';
import { ExitDialog, loadAdmobNative, NativeListAd } from './NativeAds';
import { admobPipeline } from './pipeline';
import { openAdmobPool } from './pools';
import { createRewardedSession } from './rewardedSession';
import { GOOGLE_TEST_PUBLISHER, REAL_TEST_BUILD, unitIdFor } from './units';

/** The ads of Google AdMob. */
export function AdsSdkProvider(props: AdsProviderProps) {
  return <AdsHost {...props} network={admobNetwork} pipeline={admobPipeline} />;
}

export function wantedInterstitialPoolUnits(app: AdsHomeApp, config: AdsConfig): string {
  return interstitialUnits(app, config, (placement) => unitIdFor(app, placement));
}

const admobNetwork: AdNetwork<GoogleNativeAd> = {
  unitFor: unitIdFor,
  wantedPools: wantedInterstitialPoolUnits,
  openPool: openAdmobPool,
  adsCanDie: true,
  // Only the unit is passed on, so `media` keeps its default of true and the request carries
  // MEDIA_NATIVE_REQUEST.
  loadNative: (unit) => loadAdmobNative(unit),
  ListAd: NativeListAd,
  ExitDialog,
  // The `undefined` leaves `now` at its default, the time of this call. DOWNLOAD_BONUS alone asks
  // for a rewarded interstitial; another kind gets a plain rewarded ad.
  openReward: ({ unit, kind, mint, identity }) =>
    createRewardedSession(
      unit,
      mint,
      identity,
      undefined,
      kind === 'DOWNLOAD_BONUS' ? 'rewarded_interstitial' : 'rewarded',
    ),
  isTestUnit: (unit) => unit.startsWith(GOOGLE_TEST_PUBLISHER),
  Banner: AdmobBanner,
  ...(REAL_TEST_BUILD && { TestButton: AdInspectorButton }),
};
