/*
 * Puts Jest mocks in the place of the native ads modules, so that the package's script calls them
 * as it would call the phone. Calls go in through `NativeModules` and are recorded by the mocks in
 * `google`; events come back through `tellGoogle`. A test steers the answers by changing `consent`
 * or by giving a mock another implementation. Loading the module also sets the ad unit ids in the
 * environment.
 */
import { DeviceEventEmitter, NativeModules } from 'react-native';

/**
 * The phone's half of Google's ads SDK, for tests in which the package's own script runs. Import it before that. It does
 * nothing by itself: the test says what the phone answers and tells.
 */

export const consent = {
  status: 'OBTAINED',
  canRequestAds: true,
  privacyOptionsRequirementStatus: 'REQUIRED',
};
/**
 * The consent methods copy `consent` when they are called: setting `consent.canRequestAds = false`
 * changes later answers but not one already given. Unless a test says otherwise, a pool starts
 * with room for one ad and a poll finds it unfilled.
 */
export const google = {
  initialize: jest.fn(async (): Promise<unknown> => []),
  getConsentInfo: jest.fn(async () => ({ ...consent })),
  requestInfoUpdate: jest.fn(async () => ({ ...consent })),
  loadAndShowConsentFormIfRequired: jest.fn(async () => ({ ...consent })),
  showPrivacyOptionsForm: jest.fn(async () => ({ ...consent })),
  poolStart: jest.fn(async (..._order: unknown[]) => ({ started: true, effectiveBufferSize: 1 })),
  poolPoll: jest.fn(async (..._order: unknown[]) => ({ filled: false })),
  poolDestroy: jest.fn(),
  appOpenShow: jest.fn(async (..._order: unknown[]) => {}),
  interstitialShow: jest.fn(async (..._order: unknown[]) => {}),
  rewardedLoad: jest.fn((..._order: unknown[]) => {}),
  rewardedShow: jest.fn(async (..._order: unknown[]) => {}),
  rewardedInterstitialLoad: jest.fn((..._order: unknown[]) => {}),
  loadNative: jest.fn(async (..._order: unknown[]): Promise<unknown> => {
    // Unless a test says otherwise, loading a native ad rejects, with the reason in `code` as well
    // as in the message.
    throw Object.assign(new Error('nothing'), { code: 'no-fill' });
  }),
};

/** As the phone tells of an ad or a pool. */
export function tellGoogle(
  kind: 'app_open' | 'interstitial' | 'rewarded' | 'rewarded_interstitial' | 'pool',
  adUnitId: string,
  requestId: number,
  body: object,
): void {
  // The kind goes into the event's name: `rewarded` gives
  // `rnapp_google_mobile_ads_rewarded_event`. The unit and request id must match those of the
  // order, which a test can read from the mock's calls.
  DeviceEventEmitter.emit(`rnapp_google_mobile_ads_${kind}_event`, { adUnitId, requestId, body });
}

const nothing = () => {};

// The modules hold the same function objects as `google`, so
// `google.poolPoll.mockResolvedValue(…)` takes effect here too. Assigning a new function to
// `google.poolPoll` wouldn't.
Object.assign(NativeModules, {
  RNAppModule: {
    addListener: nothing,
    removeListeners: nothing,
    eventsNotifyReady: nothing,
    eventsAddListener: nothing,
    eventsRemoveListener: nothing,
  },
  RNGoogleMobileAdsModule: {
    getConstants: () => ({ sdkVersion: '' }),
    initialize: google.initialize,
    setAppMuted: nothing,
  },
  RNGoogleMobileAdsConsentModule: {
    getConsentInfo: google.getConsentInfo,
    requestInfoUpdate: google.requestInfoUpdate,
    loadAndShowConsentFormIfRequired: google.loadAndShowConsentFormIfRequired,
    showPrivacyOptionsForm: google.showPrivacyOptionsForm,
    getGdprApplies: async () => false,
    getTCString: async () => '',
  },
  RNGoogleMobileAdsPoolModule: {
    poolStart: google.poolStart,
    poolPoll: google.poolPoll,
    poolDestroy: google.poolDestroy,
  },
  RNGoogleMobileAdsAppOpenModule: { appOpenShow: google.appOpenShow, appOpenDestroy: nothing },
  RNGoogleMobileAdsInterstitialModule: {
    interstitialShow: google.interstitialShow,
    interstitialDestroy: nothing,
  },
  RNGoogleMobileAdsRewardedModule: {
    rewardedLoad: google.rewardedLoad,
    rewardedShow: google.rewardedShow,
    rewardedDestroy: nothing,
  },
  RNGoogleMobileAdsRewardedInterstitialModule: {
    rewardedInterstitialLoad: google.rewardedInterstitialLoad,
    rewardedInterstitialDestroy: nothing,
  },
  RNGoogleMobileAdsNativeModule: { load: google.loadNative, destroy: nothing },
});

// Gives `app_open=ca-app-pub-1/app_open,int_to_details=ca-app-pub-1/int_to_details` and so on, so
// a unit id in a recorded call names its placement.
process.env.EXPO_PUBLIC_ADMOB_UNIT_IDS = [
  'app_open',
  'int_to_details',
  'int_details_to_handoff',
  'native_feed',
  'rewarded_handoff_reset',
  'rewarded_int_handoff_bonus',
]
  .map((placement) => `${placement}=ca-app-pub-1/${placement}`)
  .join(',');
