/*
 * Puts the demonstration pieces together as one `AdNetwork`, the shape that the ad host works
 * with. The pipeline is built from the same object, so host and pipeline share its units and
 * pools.
 */
import type { AdsHomeApp, PlacementKey } from '../../ads/placements';
import { interstitialUnits } from '../host/interstitialPools';
import { createAdsPipeline } from '../host/pipeline';
import type { AdNetwork } from '../network';
import { DemoBanner } from './DemoBanner';
import { DemoExitDialog, DemoListAd, loadDemoNative } from './DemoNativeAds';
import { openDemoPool, rearmDemoPools } from './demoPool';
import { openDemoReward } from './demoReward';

/**
 * The app plays no part: `native_feed` gives `demo/native_feed` in each of them. The answer is
 * never null, so no placement is missing a unit here.
 */
const unitFor = (_app: AdsHomeApp, placement: PlacementKey) => `demo/${placement}`;

/** Plays an ad network with placeholders, so that the app's ads can be seen at work without one. */
export const demoNetwork: AdNetwork = {
  unitFor,
  wantedPools: (app, config) => interstitialUnits(app, config, (placement) => unitFor(app, placement)),
  openPool: async (order) => openDemoPool(order),
  rearmPools: rearmDemoPools,
  loadNative: loadDemoNative,
  openReward: openDemoReward,
  Banner: DemoBanner,
  ListAd: DemoListAd,
  ExitDialog: DemoExitDialog,
};

export const demoPipeline = createAdsPipeline({
  ...demoNetwork,
  startsFast: true,
  // There is no SDK to wait for, so this resolves at once.
  initialize: async () => {},
});
