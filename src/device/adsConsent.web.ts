import type { AdsConsent, ConsentInfo } from './adsConsent';
import { showPhoneDialog } from './phone/dialog';
import { phone, type AdConsentAnswer } from './phone/phone';

const STATUS = {
  notNeeded: 'NOT_REQUIRED',
  notAsked: 'REQUIRED',
  given: 'OBTAINED',
  refused: 'OBTAINED',
} as const;

async function info(): Promise<ConsentInfo> {
  const { adConsent } = phone.get();
  return {
    status: STATUS[adConsent],
    canRequestAds: adConsent === 'notNeeded' || adConsent === 'given',
    privacyOptionsRequirementStatus: adConsent === 'notNeeded' ? 'NOT_REQUIRED' : 'REQUIRED',
  };
}

function ask(): Promise<ConsentInfo> {
  return new Promise((resolve) => {
    const answer = (adConsent: AdConsentAnswer) => () => {
      phone.set({ adConsent });
      resolve(info());
    };
    showPhoneDialog({
      testId: 'phone-ad-consent',
      title: 'Ads in this app',
      text: 'May the ad network remember what this phone has seen?',
      buttons: [
        { label: 'Refuse', testId: 'phone-ad-consent-refuse', onPress: answer('refused') },
        { label: 'Allow', testId: 'phone-ad-consent-allow', onPress: answer('given') },
      ],
    });
  });
}

/** The simulated phone plays the consent platform. */
export const adsConsent: AdsConsent = {
  getConsentInfo: info,
  requestInfoUpdate: info,
  loadAndShowConsentFormIfRequired: () => (phone.get().adConsent === 'notAsked' ? ask() : info()),
  showPrivacyOptionsForm: ask,
  getGdprApplies: async () => phone.get().adConsent !== 'notNeeded',
  async getUserChoices() {
    const allowed = phone.get().adConsent === 'given';
    return {
      storeAndAccessInformationOnDevice: allowed,
      createAPersonalisedAdsProfile: allowed,
      selectPersonalisedAds: allowed,
      measureAdPerformance: allowed,
      measureContentPerformance: allowed,
    };
  },
};
