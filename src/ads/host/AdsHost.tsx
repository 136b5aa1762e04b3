/*
 * Joins the app's ad parts to React: it builds them once, feeds them path, config and consent, and
 * gives screens one runtime object to ask. Readiness, the end of the launch and the router come
 * from stores; each render derives from them which units may load, and effects pass the result to
 * the pools, the native ads and the rewards. A null unit is the common sign that a placement has
 * no ad now. Interstitials, app-open ads and rewards share one coordinator, so they compete for a
 * single hold on the screen.
 */
import { usePathname } from 'expo-router';
import { useEffect, useLayoutEffect, useState, useSyncExternalStore, type ReactNode } from 'react';

import { setRewardedAdsAvailable } from '../../core/api/apiClient';
import { logger } from '../../core/logger';
import { useStore } from '../../core/state/store';
import { isLowRamDevice } from '../../design/deviceSignals';
import { adsConsent } from '../../device/adsConsent';
import { onAppActive } from '../../device/appState';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { t } from '../../i18n/translate';
import { placementOn } from '../adsConfig';
import { AdsRuntimeProvider } from '../AdsRuntimeProvider';
import { applyAnalyticsConsent } from '../analyticsConsent';
import { createBannerRegistry } from '../bannerSlots';
import { coldStartLoadDone, settleColdStartAd, subscribeColdStart } from '../coldStartHold';
import { createAdCoordinator, markConsentFormOnScreen } from '../coordinator';
import type { AdNetwork } from '../networks/network';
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
} from '../placements';
import { RewardedOverlay } from '../RewardedOverlay';
import type { AdsRuntime } from '../runtime';
import { lowRamStaggerOn, useStartStagger } from '../startStagger';
import { createAppOpenAds } from './appOpenAds';
import { createArrivals } from './arrivals';
import { BannerAnchorSlot } from './BannerAnchorSlot';
import { BannerHost } from './BannerHost';
import { createInterstitialPools, wantedPools } from './interstitialPools';
import { createInterstitials } from './interstitials';
import { createNativeAds } from './nativeAds';
import type { Preparation } from './preparation';
import { createRewards, offerRewards } from './rewards';

/**
 * The parts are made from the first `app`, `network` and `preparation` and aren't rebuilt when
 * these change, so a host expects the same ones for its whole life.
 */
type Props = { app: AdsHomeApp; network: AdNetwork; preparation: Preparation; children: ReactNode };

/** Runs the whole app's ads over one network, and gives screens the runtime that they ask. */
export function AdsHost({ app, network, preparation, children }: Props) {
  const locale = useAppLocale();
  const path = usePathname();
  // State and not a memo, because React may throw a memo away, and these parts hold live ads.
  // `path` is just the starting point; later ones come in through `arrive`.
  const [ads] = useState(() => createParts(app, network, preparation, path));
  const { config, canRequest, privacyRequired, sdkReady, appOpen } = useSyncExternalStore(
    preparation.readiness.subscribe,
    preparation.readiness.get,
    preparation.readiness.get,
  );
  const launchIsOver = useSyncExternalStore(subscribeColdStart, coldStartLoadDone, coldStartLoadDone);
  const router = useStore(ads.pools.router);
  const rewardedPhase = useStore(ads.rewards.phase);

  // `mayLoad` decides whether units exist at all. `ready` also waits for the launch to end, so
  // banners and interstitials start no earlier than that.
  const mayLoad = sdkReady && canRequest;
  const ready = mayLoad && launchIsOver;
  const [lowRam] = useState(isLowRamDevice);
  // Where the stagger is on, the kinds of ads get their turn one after the other once `ready`;
  // where it is off, `allows` holds nothing back.
  const allows = useStartStagger(lowRamStaggerOn(app, lowRam, config), ready);
  const interstitialsReady = ready && allows('interstitials');

  // Null when loading isn't allowed, when the app has no placement for the question, or when the
  // config has it switched off.
  const unitOf = (placement: PlacementKey | null) =>
    mayLoad && placement && placementOn(config, placement) ? network.unitFor(placement) : null;
  const bannerUnit = (surface: AdSurface) => unitOf(bannerFor(app, surface));
  const listAdUnit = (surface: AdSurface) => unitOf(listAdFor(app, surface));
  const rewardUnit = (kind: RewardedKind) => unitOf(rewardedPlacementFor(app, kind));
  const resetReady = rewardUnit('DOWNLOAD') !== null;
  // Taken out as a value for the dependency list below: `listAdUnit` is a new function on each
  // render and would run that effect every time.
  const feedUnit = listAdUnit('home');

  useEffect(() => preparation.start(app), [preparation, app]);
  useEffect(() => ads.attach(), [ads]);
  // An empty map means that no pool is wanted; the cleanup in `attach` says it the same way.
  useEffect(
    () => ads.pools.keep(interstitialsReady ? wantedPools(app, config, network) : new Map()),
    [ads, app, network, config, interstitialsReady],
  );
  // Before the arrival below: it may be the first to ask.
  useLayoutEffect(() => {
    // A layout effect runs before the plain effects of the same commit, so the values are current
    // when `arrive` runs. There is no dependency list, as `rewardUnit` is new on each render.
    // `heldByStagger` is true just while everything but the interstitials' turn is there, which
    // tells this wait from one for consent or the launch.
    ads.interstitials.follow({ config, canRequest, router, heldByStagger: ready && !interstitialsReady });
    ads.rewards.follow(rewardUnit);
  });
  useEffect(() => {
    // `open` acts on its first call alone, so a later change of `appOpen` doesn't open the app a
    // second time.
    if (appOpen) ads.appOpen.open(appOpen.poller);
  }, [ads, appOpen]);
  useEffect(() => ads.natives.keep(launchIsOver ? feedUnit : null), [ads, feedUnit, launchIsOver]);
  // `path` isn't used inside; it is listed so that the offer is made again on each change of
  // screen.
  useEffect(() => offerRewards(resetReady), [resetReady, path]);
  useEffect(() => {
    ads.arrivals.arrive(path);
    // A change of screen and the app's return to the foreground are the two moments that rearm the
    // pools.
    ads.rearm();
    leaveColdStartOn(surfaceFromPath(path));
  }, [ads, path]);

  // Made anew on each render, because its functions close over the current config, consent and
  // locale.
  const runtime: AdsRuntime = {
    navigateWithAd: ads.arrivals.navigateWithAd,
    beforeAction: ads.arrivals.beforeAction,
    browsePress: ads.arrivals.browsePress,
    // The answer is the placement; the unit is looked up just to see that there is one.
    bannerFor: (surface) => (bannerUnit(surface) === null ? null : bannerFor(app, surface)),
    // The slot needs consent alone, while `BannerHost` below also waits for `ready` and its turn.
    // The two meet in the shared registry.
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
    onListAdReady(surface, listener) {
      const unit = listAdUnit(surface);
      // Without a unit the caller still gets a function to stop with, so it needs no special case.
      return unit === null ? () => {} : ads.natives.onReady(unit, listener);
    },
    mediaNatives: app === 'lumora' && MEDIA_NATIVES_ON,
    // A click sets the coordinator's dismissal time. Someone who taps the ad, leaves 1 s later and
    // stays away for 40 s comes back 41 s after it, less than the 42 s needed, and meets no
    // app-open ad.
    renderListAd: (ad, height, shape = 'row') => (
      <network.ListAd
        ad={ad}
        height={height}
        shape={shape}
        label={t(locale, 'ads.label')}
        onClicked={ads.coordinator.noteAdInteraction}
      />
    ),
    rewardedBonusReady: rewardUnit('DOWNLOAD_BONUS') !== null,
    privacyOptionsRequired: privacyRequired,
    openPrivacyOptions: () => void openPrivacyOptions(preparation),
    setSurface: ads.arrivals.setSurface,
    handoffReady: ads.arrivals.handoffReady,
  };

  return (
    <AdsRuntimeProvider runtime={runtime}>
      {children}
      <RewardedOverlay locale={locale} phase={rewardedPhase} />
      {ready && allows('banner') && (
        <BannerHost
          registry={ads.banners}
          Banner={network.Banner}
          unitFor={bannerUnit}
          onClicked={ads.coordinator.noteAdInteraction}
        />
      )}
    </AdsRuntimeProvider>
  );
}

/** What lives as long as the app's ads do. */
function createParts(app: AdsHomeApp, network: AdNetwork, preparation: Preparation, path: string) {
  // The order follows the needs: the arrivals take `interstitials.step`, and the native, app-open
  // and rewarded ads take `arrivals.surface`. That one is passed as a function, so a part can ask
  // for the current screen when it decides.
  const coordinator = createAdCoordinator();
  const interstitials = createInterstitials(coordinator);
  const arrivals = createArrivals(app, path, interstitials.step);
  const pools = createInterstitialPools(app, network);
  const natives = createNativeAds(app, network, arrivals.surface);
  const appOpen = createAppOpenAds(preparation, coordinator, arrivals.surface);
  const rewards = createRewards(app, network, coordinator, arrivals.surface);

  const rearm = () => {
    natives.rearm();
    pools.rearm();
    // The app-open pool belongs to the readiness and may come later, so it is looked up at each
    // call.
    preparation.readiness.get().appOpen?.pool.rearm();
  };
  return {
    coordinator,
    interstitials,
    arrivals,
    pools,
    natives,
    appOpen,
    rewards,
    banners: createBannerRegistry(),
    rearm,
    attach() {
      const stops = [appOpen.followAbsences(), natives.followMemory(), onAppActive(rearm)];
      // The listeners stop first, so that a return to the foreground can't rearm pools that have
      // just been emptied.
      return () => {
        stops.forEach((stop) => stop());
        pools.keep(new Map());
        natives.keep(null);
        appOpen.dispose();
        rewards.follow(() => null);
        // The API client outlives this host and has to be told that rewarded ads are gone.
        setRewardedAdsAvailable(false);
      };
    },
  };
}

/** A launch that leads to a screen without ads doesn't wait for one. */
function leaveColdStartOn(surface: AdSurface): void {
  // `none` keeps the wait going: at launch the screen may not be known yet, and
  // `shouldShowAppOpen` lets a cold start through with it.
  if (!coldStartLoadDone() && surface !== 'none' && isNoAdSurface(surface)) {
    settleColdStartAd('not_offered');
  }
}

async function openPrivacyOptions(preparation: Preparation): Promise<void> {
  // While this flag is up the coordinator refuses every full-screen ad. It is lowered in
  // `finally`, because a failed form would otherwise block them for the rest of the process.
  markConsentFormOnScreen(true);
  try {
    const { canRequestAds } = await adsConsent.showPrivacyOptionsForm();
    // Set before the analytics call, so the ads have the new answer even if that call fails.
    preparation.setConsent(canRequestAds);
    await applyAnalyticsConsent();
  } catch (error) {
    logger.warn('ADS', 'privacy options form failed', error);
  } finally {
    markConsentFormOnScreen(false);
  }
}
