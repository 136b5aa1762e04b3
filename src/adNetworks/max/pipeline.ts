/*
 * Gives the shared ads pipeline its MAX steps: following the consent, configuring the SDK and
 * starting it. Hooks and failure are kept at module level, so the hooks hear of a failed start
 * whichever of the two comes first. Consent, test devices and unit ids have to be set before MAX
 * is initialized, so they belong in configure.
 */
import { settleColdStartAd } from '../../ads/coldStartHold';
import type { AdsHomeApp } from '../../ads/placements';
import { logger } from '../../core/logger';
import { maxAds } from '../../device/maxAds';
import { REAL_TEST_BUILD } from '../admob/units';
import { createAdsPipeline } from '../host/pipeline';
import { applyMaxUserConsent, withdrawMaxUserConsent } from './consent';
import { openMaxPool, unitFor } from './pools';
import { allMaxUnits, maxSdkKey, maxTestDeviceIds } from './settings';

export type MaxPipelineHooks = { onInitFailed(error: unknown): void };

let hooks: MaxPipelineHooks | null = null;
/**
 * The wrapping object marks a failure even when the thrown value itself is null or undefined.
 */
let failure: { error: unknown } | null = null;

/** Takes AppLovin MAX from the launch to its first ad. There is one for the whole process, and it starts or fails once. */
export const maxPipeline = createAdsPipeline({
  unitFor,
  openPool: openMaxPool,
  oneAdPerUnit: true,
  followConsent(canRequest) {
    // Nobody waits here: a failed reading is caught inside and ends as no consent. A withdrawal
    // sets its flags at once.
    if (canRequest) void applyMaxUserConsent();
    else withdrawMaxUserConsent();
  },
  async configure() {
    const { AppLovinMAX } = maxAds;
    if (maxSdkKey() === null) throw new Error('no MAX SDK key in this build');
    AppLovinMAX.setTermsAndPrivacyPolicyFlowEnabled(false);
    // Has to be awaited, or MAX could start before it knows both flags.
    await applyMaxUserConsent();
    if (REAL_TEST_BUILD) AppLovinMAX.setTestDeviceAdvertisingIds(maxTestDeviceIds());
    AppLovinMAX.setInitializationAdUnitIds(allMaxUnits());
  },
  async initialize() {
    await maxAds.AppLovinMAX.initialize(maxSdkKey() ?? '');
    // A separate try, so that a failed sound setting does not count as a failed start.
    try {
      maxAds.AppLovinMAX.setMuted(false);
    } catch (error) {
      logger.warn('ADS', 'MAX sound-on not set', error);
    }
  },
  onFailed(error) {
    failure = { error };
    // Without hooks nobody else would hear of the failure, so the launch is told here that no ad
    // will come.
    if (hooks) hooks.onInitFailed(error);
    else settleColdStartAd('not_offered');
  },
});

/** Later calls only bring the hooks that the first one lacked. */
export function startMaxPipeline(
  app: AdsHomeApp,
  startedAt = Date.now(),
  newHooks: MaxPipelineHooks | null = null,
): void {
  if (!hooks && newHooks) {
    hooks = newHooks;
    // Hooks that come after the failure are told at once, with the error kept from then.
    if (failure) hooks.onInitFailed(failure.error);
  }
  maxPipeline.start(app, startedAt);
}

export const maxPipelineSnapshot = maxPipeline.snapshot;
export const subscribeMaxPipeline = maxPipeline.subscribe;
export const useMaxPipeline = maxPipeline.useSnapshot;
export const setMaxPipelineConsent = maxPipeline.setConsent;
export const maxConsentFormClosed = maxPipeline.consentFormClosed;
export const takeEarlyMaxAppOpenEvents = maxPipeline.takeEarlyAppOpenEvents;
export const traceMaxTiming = maxPipeline.traceTiming;
export const withinMaxColdStartWindow = maxPipeline.withinColdStartWindow;
