/*
 * Connects one ad network to the app. `createParts` builds the long-lived pieces once, while each
 * render works out from consent, SDK state, configuration and the launch what may load now.
 * Effects pass those answers to the parts, so the parts hold the ads and the component holds the
 * conditions. Screens reach both through the `runtime` object. A change of path is reported as an
 * arrival, which also gives waiting loads another chance.
 */
import { usePathname } from 'expo-router';
import { useEffect, useLayoutEffect, useState, useSyncExternalStore } from 'react';

import { placementOn } from '../../ads/adsConfig';
import { AdsRuntimeProvider } from '../../ads/AdsRuntimeProvider';
import { applyAnalyticsConsent } from '../../ads/analyticsConsent';
import { createBannerRegistry } from '../../ads/bannerSlots';
import { coldStartLoadDone, settleColdStartAd, subscribeColdStart } from '../../ads/coldStartHold';
import { createAdCoordinator, markConsentFormOnScreen } from '../../ads/coordinator';
import {
  bannerFor,
  isNoAdSurface,
  listAdFor,
  MEDIA_NATIVES_ON,
  rewardedPlacementFor,
  surfaceFromPath,
  type AdsHomeApp,
  type AdSurface,
  type PlacementKey,
  type RewardedKind,
} from '../../ads/placements';
import { RewardedOverlay } from '../../ads/RewardedOverlay';
import type { AdsRuntime } from '../../ads/runtime';
import { lowRamStaggerOn, useStartStagger } from '../../ads/startStagger';
import { setRewardedAdsAvailable } from '../../core/api/apiClient';
import { logger } from '../../core/logger';
import { useStore } from '../../core/state/store';
import { isLowRamDevice } from '../../design/deviceSignals';
import { adsConsent } from '../../device/adsConsent';
import { onAppActive } from '../../device/appState';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { t } from '../../i18n/translate';
import type { AdsProviderProps } from '../mediatorRegistry';
import type { AdNetwork } from '../network';
import { createAppOpenAds } from './appOpenAds';
import { createArrivals } from './arrivals';
import { BannerAnchorSlot } from './BannerAnchorSlot';
import { BannerHost } from './BannerHost';
import { deadAdRescueOn } from './deadAds';
import { ExitQuestion } from './ExitQuestion';
import { createHeldAds } from './heldAds';
import { createInterstitialPools } from './interstitialPools';
import { createInterstitials } from './interstitials';
import { createNativeAds } from './nativeAds';
import type { AdsPipeline } from './pipeline';
import { createRewards, offerRewards } from './rewards';

type Props = AdsProviderProps & { network: AdNetwork; pipeline: AdsPipeline };

/** Runs the whole app's ads over one network, and gives screens the runtime that they ask. */
export function AdsHost({ app, initialSurface = 'none', network, pipeline, children }: Props) {
  const locale = useAppLocale();
  const path = usePathname();
  // Made on the first render and kept. A later change of `app`, `network`, `path` or
  // `initialSurface` doesn't rebuild the parts; the path reaches them through the arrival effect
  // instead.
  const [ads] = useState(() => createParts(app, network, pipeline, path, initialSurface));
  const { config, canRequest, privacyRequired, sdkReady, appOpenPool } = pipeline.useSnapshot();
  const launchIsOver = useSyncExternalStore(subscribeColdStart, coldStartLoadDone, coldStartLoadDone);
  const router = useStore(ads.pools.router);
  const rewardedPhase = useStore(ads.rewards.phase);

  // Two levels: `mayLoad` is enough for a placement to have a unit, while `ready` also waits until
  // the cold-start load is done. Banners and interstitials need the second, so they don't compete
  // with the launch.
  const mayLoad = sdkReady && canRequest;
  const ready = mayLoad && launchIsOver;
  const [lowRam] = useState(isLowRamDevice);
  // Once `ready` holds, the stagger decides when each kind of ad may begin.
  const allows = useStartStagger(lowRamStaggerOn(app, lowRam, config), ready);
  const interstitialsReady = ready && allows('interstitials');

  // Null means no ad here, for whichever reason: too early, no consent, no placement on this
  // surface, or one that the configuration turns off. The helpers below pass that null on.
  const unitOf = (placement: PlacementKey | null) =>
    mayLoad && placement && placementOn(config, placement) ? network.unitFor(app, placement) : null;
  const bannerUnit = (surface: AdSurface) => unitOf(bannerFor(app, surface));
  const listAdUnit = (surface: AdSurface) => unitOf(listAdFor(app, surface));
  const rewardUnit = (kind: RewardedKind) => unitOf(rewardedPlacementFor(app, kind));
  const resetReady = rewardUnit('DOWNLOAD') !== null;
  const feedUnit = listAdUnit('home');
  // Doesn't ask for `sdkReady`, unlike `unitOf`. The exit question is therefore mounted as soon as
  // ads may be requested, and gets its unit to load from later.
  const exitUnit =
    canRequest && placementOn(config, 'native_exit_dialog')
      ? network.unitFor(app, 'native_exit_dialog')
      : null;
  // Asks whether the network has a feed unit at all, and leaves the configuration's switch for the
  // placement out of it.
  const mediaNatives = app === 'lumora' && MEDIA_NATIVES_ON && network.unitFor(app, 'native_feed') !== null;
  const interstitialUnits = interstitialsReady ? network.wantedPools(app, config) : '';
  const rescueOn = network.adsCanDie === true && deadAdRescueOn(app, config);

  // Runs again if the pipeline or the app changes. `startAdsPipeline` may have started the same
  // pipeline before this.
  useEffect(() => pipeline.start(app), [pipeline, app]);
  useEffect(() => ads.attach(), [ads]);
  useEffect(() => ads.pools.keep(interstitialUnits), [ads, interstitialUnits]);
  // Before the arrival below: it may be the first to ask.
  useLayoutEffect(() => {
    // Runs after each commit, without a dependency list, so the parts decide by the values of the
    // latest render. `rewardUnit` is a new function each time and would defeat such a list anyway.
    ads.interstitials.follow({ config, canRequest, router, heldByStagger: ready && !interstitialsReady });
    ads.rewards.follow(rewardUnit);
  });
  useEffect(() => ads.heldAds.follow(rescueOn, interstitialsReady), [ads, rescueOn, interstitialsReady]);
  useEffect(() => ads.appOpen.follow(appOpenPool), [ads, appOpenPool]);
  // Null keeps feed ads from loading until the launch is over, even when their unit is already
  // known.
  useEffect(() => ads.natives.keep(launchIsOver ? feedUnit : null), [ads, feedUnit, launchIsOver]);
  // `path` is listed so that the offer is made again on each new screen, also when `resetReady`
  // hasn't changed.
  useEffect(() => offerRewards(resetReady), [resetReady, path]);
  useEffect(() => {
    // The arrival comes first, so the parts know the new screen before loads are tried again and
    // before the launch is released.
    ads.arrivals.arrive(path);
    ads.rearm();
    leaveColdStartOn(surfaceFromPath(path));
  }, [ads, path]);

  const runtime: AdsRuntime = {
    navigateWithAd: ads.arrivals.navigateWithAd,
    beforeAction: ads.arrivals.beforeAction,
    browsePress: ads.arrivals.browsePress,
    // Gives the placement rather than the unit, and null while there is no unit to fill it.
    // `listAdFor` works the same way.
    bannerFor: (surface) => (bannerUnit(surface) === null ? null : bannerFor(app, surface)),
    // Consent to request is enough for a slot. It takes no height until `BannerHost` has a banner
    // to lay over it, so the screen doesn't jump for one that never comes.
    renderBanner: (surface, bottom = 0) =>
      canRequest && <BannerAnchorSlot registry={ads.banners} surface={surface} bottom={bottom} />,
    requestRewardedReset: ads.rewards.request,
    noteRewardedOffer: ads.rewards.noteOffer,
    prepareRewardedReset: ads.rewards.prepareAhead,
    listAdFor: (surface) => (listAdUnit(surface) === null ? null : listAdFor(app, surface)),
    takeListAd(surface) {
      const unit = listAdUnit(surface);
      return unit === null ? null : ads.natives.take(unit);
    },
    // Without a unit there is nothing to wait for, but callers still get a function to unsubscribe
    // with.
    onListAdReady(surface, listener) {
      const unit = listAdUnit(surface);
      return unit === null ? () => {} : ads.natives.onReady(unit, listener);
    },
    mediaNatives,
    renderListAd: (ad, height, shape = 'row') => (
      <network.ListAd
        ad={ad}
        height={height}
        shape={shape}
        adLabel={t(locale, 'ads.label')}
        onClicked={ads.coordinator.noteAdInteraction}
      />
    ),
    rewardedBonusReady: rewardUnit('DOWNLOAD_BONUS') !== null,
    privacyOptionsRequired: privacyRequired,
    openPrivacyOptions: () => void openPrivacyOptions(pipeline),
    setSurface: ads.arrivals.setSurface,
    handoffReady: ads.arrivals.handoffReady,
  };

  // The banner host and the exit question are siblings of the children, so they stay mounted while
  // screens change. The exit question gets a null unit until the SDK, the launch and the stagger
  // allow its load.
  return (
    <AdsRuntimeProvider runtime={runtime}>
      {children}
      <RewardedOverlay locale={locale} phase={rewardedPhase} />
      {ready && allows('banner') && (
        <BannerHost
          registry={ads.banners}
          network={network}
          unitFor={bannerUnit}
          onClicked={ads.coordinator.noteAdInteraction}
        />
      )}
      {network.TestButton && canRequest && <network.TestButton />}
      {exitUnit !== null && (
        <ExitQuestion
          ExitDialog={network.ExitDialog}
          surface={ads.arrivals.surface}
          unitId={sdkReady && launchIsOver && allows('exit_native') ? exitUnit : null}
          takeAd={app === 'lumora' && feedUnit !== null ? () => ads.natives.take(feedUnit) : undefined}
          media={mediaNatives}
          onAdClicked={ads.coordinator.noteAdInteraction}
        />
      )}
    </AdsRuntimeProvider>
  );
}

/** What lives as long as the app's ads do. */
function createParts(
  app: AdsHomeApp,
  network: AdNetwork,
  pipeline: AdsPipeline,
  path: string,
  initialSurface: AdSurface,
) {
  // The order matters, since later parts take earlier ones: interstitials need `heldAds.areDead`,
  // arrivals need `interstitials.step`, and the rest need `surface` from the arrivals.
  const coordinator = createAdCoordinator();
  const pools = createInterstitialPools(app, network);
  const heldAds = createHeldAds(coordinator, {
    // Uses `appOpen` and `rewards`, which are declared further down. It may therefore run only
    // after `createParts` has reached them; a call while the held ads are being created would
    // throw.
    drop() {
      appOpen.dropSpare();
      pools.router.get()?.dropShelf();
      rewards.forgetAll();
    },
    // Collected anew at each call, because pools come and go. The app-open pool is null until the
    // pipeline has one, and is filtered out then.
    pools: () => [pipeline.snapshot().appOpenPool, ...pools.all()].filter((pool) => pool !== null),
  });
  const interstitials = createInterstitials(coordinator, heldAds.areDead);
  const arrivals = createArrivals(app, path, interstitials.step, initialSurface);
  const { surface } = arrivals;
  const natives = createNativeAds(app, network, surface);
  const rewards = createRewards(app, network, coordinator, surface);
  const appOpen = createAppOpenAds({
    pipeline,
    coordinator,
    surface,
    heldAds,
    // Reads the snapshot when asked, since the configuration can change after the parts are made.
    rescueOn: () => network.adsCanDie === true && deadAdRescueOn(app, pipeline.snapshot().config),
  });

  // Gives loads that have stopped trying a new start, on each arrival and each return to the app.
  // Not every network has pools to wake, so that call is optional.
  const rearm = () => {
    natives.rearm();
    network.rearmPools?.();
  };
  return {
    coordinator,
    interstitials,
    arrivals,
    pools,
    heldAds,
    natives,
    appOpen,
    rewards,
    banners: createBannerRegistry(),
    rearm,
    // Starts the listeners that outlive single screens. The cleanup stops them first, so a return
    // to the app can't start loads again while the ads are being dropped.
    attach() {
      const stops = [appOpen.followAbsences(), natives.followMemory(), onAppActive(rearm)];
      return () => {
        stops.forEach((stop) => stop());
        pools.keep('');
        natives.keep(null);
        appOpen.dropSpare();
        // With a source that answers null for each kind, rewards have no unit left to load from.
        rewards.follow(() => null);
        setRewardedAdsAvailable(false);
      };
    },
  };
}

/** A launch that leads to a screen without ads doesn't wait for one. */
function leaveColdStartOn(surface: AdSurface): void {
  // Acts just while the launch still waits. The surface `none` is left alone, as it doesn't yet
  // tell which screen the launch leads to.
  if (!coldStartLoadDone() && surface !== 'none' && isNoAdSurface(surface)) {
    settleColdStartAd('not_offered');
  }
}

async function openPrivacyOptions(pipeline: AdsPipeline): Promise<void> {
  // Marks the form as on screen before it opens, and `finally` removes the mark even if it fails.
  // Otherwise the mark would stay for the rest of the run.
  markConsentFormOnScreen(true);
  try {
    const { canRequestAds } = await adsConsent.showPrivacyOptionsForm();
    // Reached only when the form has answered. If showing it throws, the pipeline keeps the
    // consent it had.
    pipeline.setConsent(canRequestAds);
    await applyAnalyticsConsent();
  } catch (error) {
    logger.warn('ADS', 'privacy options form failed', error);
  } finally {
    markConsentFormOnScreen(false);
  }
}
