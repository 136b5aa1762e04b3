/*
 * Builds AdMob's pipeline from the shared one and re-exports its methods under names of their own.
 * It supplies what is particular to Google: how units and pools are found, how the SDK is
 * initialized and how missing Play services show in an error.
 */
import { googleAds } from '../../device/googleAds';
import { createAdsPipeline } from '../host/pipeline';
import { traceAdapters } from './adapters';
import { openAdmobPool } from './pools';
import { REAL_TEST_BUILD, testDeviceIds, unitIdFor } from './units';

/**
 * What was thrown need not be an Error, so other values are searched as text. Case does not
 * matter.
 */
export function isNoPlayServicesError(error: unknown): boolean {
  const text = error instanceof Error ? error.message : String(error);
  return /Google Play services|GooglePlayServices|SERVICE_MISSING/i.test(text);
}

/** Takes Google AdMob from the launch to its first ad. There is one for the whole process. */
export const admobPipeline = createAdsPipeline({
  unitFor: unitIdFor,
  openPool: openAdmobPool,
  startsFast: true,
  lacksPlayServices: isNoPlayServicesError,
  ...(REAL_TEST_BUILD && {
    // Outside a test build the spread of `false` adds no key, so the pipeline gets no `configure`
    // at all.
    configure: () =>
      googleAds.MobileAds().setRequestConfiguration({ testDeviceIdentifiers: testDeviceIds() }),
  }),
  async initialize() {
    const sdk = googleAds.MobileAds();
    // If initialization rejects, the adapters are not traced, the sound is not set, and the
    // rejection goes to the pipeline.
    traceAdapters(await sdk.initialize());
    sdk.setAppMuted(false);
  },
});

/**
 * These methods are taken off the object and called without it, so none of them may rely on
 * `this`.
 */
export const startAdsPipeline = admobPipeline.start;
export const pipelineSnapshot = admobPipeline.snapshot;
export const subscribePipeline = admobPipeline.subscribe;
export const useAdsPipeline = admobPipeline.useSnapshot;
export const setPipelineConsent = admobPipeline.setConsent;
export const takeEarlyAppOpenEvents = admobPipeline.takeEarlyAppOpenEvents;
export const traceAdsTiming = admobPipeline.traceTiming;
export const withinColdStartWindow = admobPipeline.withinColdStartWindow;
