/*
 * Checks how a consent status, the GDPR answer and a person's choices turn into four flags and
 * into the right to count guests, and that overlapping reads can't apply in the wrong order. The
 * table feeds the same input to both pure functions. The last test drives the applying function
 * with promises that it resolves by hand.
 */
import { adsConsent, type ConsentInfo, type ConsentStatus } from '../device/adsConsent';
import { analyticsConsentFrom, applyAnalyticsConsent, guestCountConsentFrom } from './analyticsConsent';

const all = {
  storeAndAccessInformationOnDevice: true,
  createAPersonalisedAdsProfile: true,
  selectPersonalisedAds: true,
  measureAdPerformance: true,
  measureContentPerformance: true,
};

// The digits are the four flags in the order of the destructuring below. The guest answer is a
// rule of its own: an obtained consent without GDPR gives 1100, yet guests aren't counted.
test.each<[ConsentStatus, boolean | undefined, typeof all | null, string, boolean]>([
  ['NOT_REQUIRED', undefined, null, '1111', true],
  ['REQUIRED', true, all, '0000', false],
  ['OBTAINED', false, null, '1100', false],
  ['OBTAINED', undefined, all, '0000', false],
  ['OBTAINED', true, null, '0000', false],
  ['OBTAINED', true, all, '1111', true],
  ['OBTAINED', true, { ...all, storeAndAccessInformationOnDevice: false }, '0001', false],
  ['OBTAINED', true, { ...all, selectPersonalisedAds: false }, '1110', true],
])('consent %s, GDPR %s, %j → %s', (status, gdpr, choices, flags, countsGuests) => {
  const consent = analyticsConsentFrom(status, gdpr, choices);
  const { analyticsStorage, adStorage, adUserData, adPersonalization } = consent;
  const shown = [analyticsStorage, adStorage, adUserData, adPersonalization].map(Number).join('');
  expect([shown, guestCountConsentFrom(status, gdpr, choices)]).toEqual([flags, countsGuests]);
});

test('an older reading that ends late never undoes a newer one', async () => {
  const applyConsent = jest.fn();
  Object.assign(globalThis.expo.modules, { LumoraAnalytics: { applyConsent } });
  const answers: ((info: ConsentInfo) => void)[] = [];
  jest
    .spyOn(adsConsent, 'getConsentInfo')
    .mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  const info = { canRequestAds: true, privacyOptionsRequirementStatus: 'NOT_REQUIRED' } as const;

  // Both calls ask for the consent before either answer arrives. The newer one is answered first
  // and applies its refusal; the older one would grant everything, so a second recorded call would
  // mean that it got through.
  const [older, newer] = [applyAnalyticsConsent(), applyAnalyticsConsent()];
  answers[1]?.({ ...info, status: 'REQUIRED' });
  await newer;
  answers[0]?.({ ...info, status: 'NOT_REQUIRED' });
  await older;
  expect(applyConsent.mock.calls).toEqual([[false, false, false, false]]);
});
