/*
 * Registers a mocked MAX module and sends its events through React Native's emitter. The constants
 * it hands out and the events of `tellMax` are built from the same words in `KINDS`, which is how
 * a told event reaches its listener. Tests steer the answers and read the calls through `max`;
 * loading the module also sets the key and unit ids in the environment.
 */
import { DeviceEventEmitter, NativeModules } from 'react-native';

/** The phone's half of AppLovin MAX, as `falseGoogleAds` is that of Google's SDK. */

export const NO_FILL = 204;
const KINDS = { app_open: 'APPOPEN', interstitial: 'INTERSTITIAL', rewarded: 'REWARDED' } as const;

/**
 * App-open, interstitial and rewarded ads share these three mocks, so calls of different kinds
 * land in one record and are told apart by their unit id.
 */
const ready = jest.fn(async (_unit: string) => true);
const load = jest.fn((_unit: string) => {});
const show = jest.fn((_unit: string, _placement?: string, _customData?: string) => {});

export const max = {
  initialize: jest.fn(async (_version: string, _key: string): Promise<unknown> => ({})),
  setHasUserConsent: jest.fn((_allowed: boolean) => {}),
  setDoNotSell: jest.fn((_refused: boolean) => {}),
  ready,
  load,
  show,
};

type Told = 'LOADED' | 'LOAD_FAILED' | 'DISPLAYED' | 'FAILED_TO_DISPLAY' | 'HIDDEN' | 'RECEIVED_REWARD';

/** As the phone tells of an ad. */
export function tellMax(kind: keyof typeof KINDS, event: Told, adUnitId: string, code?: number): void {
  // `tellMax('interstitial', 'LOADED', unit)` emits `INTERSTITIAL LOADED`, the very text that
  // `eventNames` gives for that event. A change to one pattern must be made in the other.
  DeviceEventEmitter.emit(`${KINDS[kind]} ${event}`, { adUnitId, code });
}

const nothing = () => {};
/**
 * `ON_INTERSTITIAL` gives `ON_INTERSTITIAL_LOADED_EVENT`, for instance. A failed display is listed
 * with and without `AD_`, since the given beginnings differ in whether they already end in it;
 * both names lead to the same event.
 */
const eventNames = (kind: keyof typeof KINDS, start: string) => ({
  [`${start}_LOADED_EVENT`]: `${KINDS[kind]} LOADED`,
  [`${start}_LOAD_FAILED_EVENT`]: `${KINDS[kind]} LOAD_FAILED`,
  [`${start}_DISPLAYED_EVENT`]: `${KINDS[kind]} DISPLAYED`,
  [`${start}_FAILED_TO_DISPLAY_EVENT`]: `${KINDS[kind]} FAILED_TO_DISPLAY`,
  [`${start}_AD_FAILED_TO_DISPLAY_EVENT`]: `${KINDS[kind]} FAILED_TO_DISPLAY`,
  [`${start}_HIDDEN_EVENT`]: `${KINDS[kind]} HIDDEN`,
  [`${start}_RECEIVED_REWARD_EVENT`]: `${KINDS[kind]} RECEIVED_REWARD`,
});

NativeModules.AppLovinMAX = {
  getConstants: () => ({
    ...eventNames('app_open', 'ON_APPOPEN_AD'),
    ...eventNames('interstitial', 'ON_INTERSTITIAL'),
    ...eventNames('rewarded', 'ON_REWARDED_AD'),
    MAX_ERROR_CODE_NO_FILL: NO_FILL,
  }),
  addListener: nothing,
  removeListeners: nothing,
  initialize: max.initialize,
  // True from the start, whether or not `initialize` has been called.
  isInitialized: async () => true,
  setHasUserConsent: max.setHasUserConsent,
  setDoNotSell: max.setDoNotSell,
  setTermsAndPrivacyPolicyFlowEnabled: nothing,
  setInitializationAdUnitIds: nothing,
  setMuted: nothing,
  getAdaptiveBannerHeightForWidth: async () => 50,
  isAppOpenAdReady: ready,
  loadAppOpenAd: load,
  showAppOpenAd: show,
  isInterstitialReady: ready,
  loadInterstitial: load,
  showInterstitial: show,
  isRewardedAdReady: ready,
  loadRewardedAd: load,
  showRewardedAd: show,
};

/** One unit may serve several placements. */
export const MAX_UNITS = {
  app_open: 'a'.repeat(16),
  int_to_details: 'b'.repeat(16),
  rewarded_handoff_reset: 'c'.repeat(16),
  rewarded_int_handoff_bonus: 'c'.repeat(16),
};
process.env.EXPO_PUBLIC_MAX_SDK_KEY = 'k'.repeat(86);
// Joins the pairs as `placement=unit`, parted by commas; the two placements that share a unit each
// get a pair of their own.
process.env.EXPO_PUBLIC_MAX_UNIT_IDS = Object.entries(MAX_UNITS)
  .map((pair) => pair.join('='))
  .join(',');
