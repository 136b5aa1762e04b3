import { useEffect, useState, type ReactNode } from 'react';

import { forcedOnConfig, mediatorOf, readCachedAdsConfig } from '../ads/adsConfig';
import { settleColdStartAd } from '../ads/coldStartHold';
import type { AdsHomeApp } from '../ads/placements';
import { logger } from '../core/logger';
import { adNetworkPresent, loadAdsPipeline, loadAdsProvider } from './builtInNetwork';
import {
  markMediatorFallback,
  takeMaxMediator,
  takeMediatorFallback,
  type AdsProvider,
  type MaxMediatorRegistration,
} from './mediatorRegistry';

/**
 * Decides once for each process whether it shows ads and through which mediator. The launch waits a little for that and
 * no longer: what isn't there when the app is first drawn stays away until the next start.
 */

export const ADS_SDK_WAIT_MS = 3_000;

type Mediator = 'max' | 'admob';
type LoadPipeline = typeof loadAdsPipeline;

const startedAt = Date.now();

let preparation: Promise<void> | undefined;
let prepared = false;
let providerLoad: Promise<AdsProvider | null> | undefined;
/** Beside the choice of the mediator, so that it is there should MAX fail. */
let spareAdmob: Promise<AdsProvider | null> | undefined;
let max: MaxMediatorRegistration | null = null;
let mediator: Mediator | null = null;
let provider: AdsProvider | null = null;
let loaded = false;
let mounted = false;

export function chosenMediator(): Mediator | null {
  return mediator;
}

/** Settles when the launch may go on; a second call joins the first. */
export function prepareAdsSdk(
  present: () => boolean = adNetworkPresent,
  loadAdmob: () => Promise<AdsProvider> = loadAdsProvider,
  maxRegistration: MaxMediatorRegistration | null = takeMaxMediator(),
): Promise<void> {
  return (preparation ??= prepare(present, loadAdmob, maxRegistration).finally(() => {
    prepared = true;
  }));
}

/** The app is drawn after that: a provider that came later than the first drawing would never be used. */
export function useAdsSdkPrepared(): boolean {
  const [ready, setReady] = useState(() => prepared);
  useEffect(() => {
    if (ready) return;
    // Also when it failed: the app is more than its ads.
    const goOn = () => setReady(true);
    prepareAdsSdk().then(goOn, goOn);
  }, [ready]);
  return ready;
}

async function prepare(
  present: () => boolean,
  loadAdmob: () => Promise<AdsProvider>,
  maxRegistration: MaxMediatorRegistration | null,
): Promise<void> {
  max = maxRegistration;
  if (!present()) {
    logger.trace('ADS', 'the ads SDK is not in this binary; the app runs without ads');
    settleColdStartAd('not_offered');
    mounted = true;
    return;
  }

  let timer: ReturnType<typeof setTimeout> | undefined;
  const bound = new Promise<null>((resolve) => {
    timer = setTimeout(resolve, ADS_SDK_WAIT_MS, null);
  });
  providerLoad = loadProvider(loadAdmob);
  const inTime = await Promise.race([providerLoad, bound]);
  clearTimeout(timer);
  if (inTime) return;
  logger.warn('ADS', 'the ads provider is slow to load; the launch goes on without the cold-start ad');
  settleColdStartAd('not_offered');
}

async function loadProvider(loadAdmob: () => Promise<AdsProvider>): Promise<AdsProvider | null> {
  try {
    const loadedProvider = max ? await loadChosen(max, loadAdmob) : await loadAdmob();
    mediator ??= 'admob';
    if (!mounted) provider = loadedProvider;
    return loadedProvider;
  } catch (error) {
    const message = 'the ads SDK is in the binary but its provider failed to load; no ads this process';
    logger.error('ADS', message, error);
    return null;
  } finally {
    loaded = true;
  }
}

async function loadChosen(
  registration: MaxMediatorRegistration,
  loadAdmob: () => Promise<AdsProvider>,
): Promise<AdsProvider> {
  const admob = loadAdmob();
  spareAdmob = admob.catch(() => null);
  if (await maxIsChosen(registration)) {
    try {
      const maxProvider = await registration.loadProvider();
      mediator = 'max';
      logger.trace('ADS', 'mediator: AppLovin MAX this process');
      return maxProvider;
    } catch (error) {
      logger.error('ADS', 'the MAX provider failed to load; AdMob this process', error);
    }
  }
  mediator = 'admob';
  return admob;
}

async function maxIsChosen({ app, available }: MaxMediatorRegistration): Promise<boolean> {
  try {
    if (!available()) return false;
    const [fellBack, cached] = await Promise.all([takeMediatorFallback(app), readCachedAdsConfig(app)]);
    return !fellBack && mediatorOf(forcedOnConfig(app) ?? cached) === 'max';
  } catch (error) {
    logger.warn('ADS', 'mediator choice unreadable; AdMob this process', error);
    return false;
  }
}

/** Starts the chosen network before the first screen, so that its first ad can open the app. */
export async function prestartAds(
  app: AdsHomeApp,
  loadPipeline: LoadPipeline = loadAdsPipeline,
): Promise<void> {
  await prepareAdsSdk();
  await providerLoad;
  if (!provider) return;
  if (mediator === 'max' && max) await startMax(app, max, loadPipeline);
  else await startAdmob(app, loadPipeline);
}

async function startAdmob(app: AdsHomeApp, loadPipeline: LoadPipeline): Promise<void> {
  try {
    const { startAdsPipeline } = await loadPipeline();
    startAdsPipeline(app, startedAt);
  } catch (error) {
    logger.warn('ADS', 'the ads pipeline could not start early; the provider starts it', error);
  }
}

async function startMax(
  app: AdsHomeApp,
  registration: MaxMediatorRegistration,
  loadPipeline: LoadPipeline,
): Promise<void> {
  let consentFormClosed = async () => {};
  let failed = false;
  const onInitFailed = async (error: unknown) => {
    if (failed) return;
    failed = true;
    await consentFormClosed();
    await leaveMax(app, error, loadPipeline);
  };

  try {
    const pipeline = await registration.loadPipeline();
    consentFormClosed = pipeline.maxConsentFormClosed;
    pipeline.startMaxPipeline(app, startedAt, { onInitFailed });
  } catch (error) {
    await onInitFailed(error);
  }
}

/** To AdMob at once while the app isn't drawn yet, otherwise at the next cold start. */
async function leaveMax(app: AdsHomeApp, error: unknown, loadPipeline: LoadPipeline): Promise<void> {
  const admob = mounted ? null : await spareAdmob;
  if (admob && !mounted) {
    logger.error('ADS', 'AppLovin MAX failed to start before the app mounted; AdMob this process', error);
    provider = admob;
    mediator = 'admob';
    return startAdmob(app, loadPipeline);
  }
  const message = 'AppLovin MAX failed to start; no ads this process, AdMob at the next cold start';
  logger.error('ADS', message, error);
  settleColdStartAd('not_offered');
  await markMediatorFallback(app);
}

/** The first drawing ends the choice: a provider that came later would mount the whole app anew. */
function fixProvider(): AdsProvider | null {
  if (!mounted && !loaded) {
    logger.warn('ADS', 'the app mounted before the ads SDK loaded; no ads this process');
  }
  mounted = true;
  return provider;
}

export function AdsSdkGate({ app, children }: { app: AdsHomeApp; children: ReactNode }) {
  const [Provider] = useState(fixProvider);

  useEffect(() => {
    if (!Provider) settleColdStartAd('not_offered');
  }, [Provider]);

  return Provider ? <Provider app={app}>{children}</Provider> : children;
}

void prepareAdsSdk();
