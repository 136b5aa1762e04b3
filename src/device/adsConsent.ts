import { hasNativeModule } from './optionalModules';

export type ConsentStatus = 'UNKNOWN' | 'REQUIRED' | 'NOT_REQUIRED' | 'OBTAINED';

export type ConsentInfo = {
  status: ConsentStatus;
  canRequestAds: boolean;
  privacyOptionsRequirementStatus: 'UNKNOWN' | 'REQUIRED' | 'NOT_REQUIRED';
};

/** What a person allowed, by the purposes of the IAB's framework. */
export type ConsentChoices = {
  /** Purpose 1. */
  storeAndAccessInformationOnDevice: boolean;
  /** Purpose 3. */
  createAPersonalisedAdsProfile: boolean;
  /** Purpose 4. */
  selectPersonalisedAds: boolean;
  /** Purpose 7. */
  measureAdPerformance: boolean;
  /** Purpose 8. */
  measureContentPerformance: boolean;
};

/** The platform that asks a person for consent to ads and remembers the answer. */
export type AdsConsent = {
  getConsentInfo(): Promise<ConsentInfo>;
  requestInfoUpdate(): Promise<ConsentInfo>;
  loadAndShowConsentFormIfRequired(): Promise<ConsentInfo>;
  showPrivacyOptionsForm(): Promise<ConsentInfo>;
  /** Undefined while nobody knows. */
  getGdprApplies(): Promise<boolean | undefined>;
  getUserChoices(): Promise<ConsentChoices>;
};

const NEVER_ASKED: ConsentInfo = {
  status: 'UNKNOWN',
  canRequestAds: false,
  privacyOptionsRequirementStatus: 'UNKNOWN',
};

/** In a build without ads nobody is ever asked. */
const nobodyAsks: AdsConsent = {
  getConsentInfo: async () => NEVER_ASKED,
  requestInfoUpdate: async () => NEVER_ASKED,
  loadAndShowConsentFormIfRequired: async () => NEVER_ASKED,
  showPrivacyOptionsForm: async () => NEVER_ASKED,
  getGdprApplies: async () => undefined,
  getUserChoices: async () => ({
    storeAndAccessInformationOnDevice: false,
    createAPersonalisedAdsProfile: false,
    selectPersonalisedAds: false,
    measureAdPerformance: false,
    measureContentPerformance: false,
  }),
};

function platform(): AdsConsent {
  if (!hasNativeModule('RNGoogleMobileAdsConsentModule')) return nobodyAsks;
  const { googleAds }: typeof import('./googleAds') = require('./googleAds');
  return googleAds.AdsConsent;
}

/** Google's consent platform, which speaks for every ad network of the app. */
export const adsConsent: AdsConsent = {
  getConsentInfo: async () => platform().getConsentInfo(),
  requestInfoUpdate: async () => platform().requestInfoUpdate(),
  loadAndShowConsentFormIfRequired: async () => platform().loadAndShowConsentFormIfRequired(),
  showPrivacyOptionsForm: async () => platform().showPrivacyOptionsForm(),
  getGdprApplies: async () => platform().getGdprApplies(),
  getUserChoices: async () => platform().getUserChoices(),
};
