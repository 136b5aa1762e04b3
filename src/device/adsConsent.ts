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

/** The consent platform is part of an ads SDK, and no build for phones carries one yet: nobody is ever asked. */
export const adsConsent: AdsConsent = {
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
