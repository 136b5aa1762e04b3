/*
 * Turns the state of the consent form into four flags for the analytics module and one boolean for
 * counting guests, and hands both on. A call takes a number from a shared counter, reads the
 * consent, derives both values from the same facts and applies them only if no newer call has
 * begun meanwhile. A failed read ends in a refusal, and what the analytics module throws is logged
 * and goes no further.
 */
import { setGuestCountConsent } from '../core/api/apiClient';
import { logger } from '../core/logger';
import { adsConsent, type ConsentChoices, type ConsentStatus } from '../device/adsConsent';
import { analyticsModule } from '../device/analytics';

/** The four flags of Google's consent mode. */
export type AnalyticsConsent = {
  readonly analyticsStorage: boolean;
  readonly adStorage: boolean;
  readonly adUserData: boolean;
  readonly adPersonalization: boolean;
};

export const GRANTED: AnalyticsConsent = {
  analyticsStorage: true,
  adStorage: true,
  adUserData: true,
  adPersonalization: true,
};

export const DENIED: AnalyticsConsent = {
  analyticsStorage: false,
  adStorage: false,
  adUserData: false,
  adPersonalization: false,
};

/** Where American states let people refuse the sale of their data. */
export const US_STATE: AnalyticsConsent = {
  analyticsStorage: true,
  adStorage: true,
  adUserData: false,
  adPersonalization: false,
};

let latestCall = 0;

export function analyticsConsentFrom(
  status: ConsentStatus,
  gdprApplies: boolean | undefined,
  choices: ConsentChoices | null | undefined,
): AnalyticsConsent {
  if (status === 'NOT_REQUIRED') return GRANTED;
  // Any other status is a refusal, even with choices at hand: REQUIRED with every choice true
  // still gives 0000.
  if (status !== 'OBTAINED') return DENIED;
  // Only an explicit false leads here. An unknown answer (undefined) falls through to the refusal
  // below.
  if (gdprApplies === false) return US_STATE;
  if (!gdprApplies || !choices) return DENIED;

  const stores = choices.storeAndAccessInformationOnDevice;
  // Personalization rests on its two own choices and not on storage, so refusing storage alone
  // gives 0001.
  return {
    analyticsStorage: stores && choices.measureContentPerformance,
    adStorage: stores,
    adUserData: stores && choices.measureAdPerformance,
    adPersonalization: choices.createAPersonalisedAdsProfile && choices.selectPersonalisedAds,
  };
}

/** Whether requests without a session may be counted as visits. */
export function guestCountConsentFrom(
  status: ConsentStatus,
  gdprApplies: boolean | undefined,
  choices: ConsentChoices | null | undefined,
): boolean {
  if (status === 'NOT_REQUIRED') return true;
  // The flags for American states grant analytics storage too, so without the test for GDPR their
  // guests would be counted.
  return gdprApplies === true && analyticsConsentFrom(status, gdprApplies, choices).analyticsStorage;
}

/** Only the latest call has an effect: an older one may have read what is no longer true. */
export async function applyAnalyticsConsent(): Promise<void> {
  const call = ++latestCall;
  // Both values start as refusals, which is what remains when the read throws.
  let consent = DENIED;
  let countsGuests = false;
  try {
    const facts = await readConsent();
    consent = analyticsConsentFrom(...facts);
    countsGuests = guestCountConsentFrom(...facts);
  } catch (error) {
    logger.warn('ADS', 'consent unreadable for analytics; applying denied', error);
  }
  // This must stand after the await and before the first effect. Nothing below waits, so no newer
  // call can slip in between the two effects.
  if (call !== latestCall) return;

  setGuestCountConsent(countsGuests);
  const { analyticsStorage, adStorage, adUserData, adPersonalization } = consent;
  try {
    analyticsModule()?.applyConsent?.(analyticsStorage, adStorage, adUserData, adPersonalization);
  } catch (error) {
    logger.warn('ADS', 'analytics consent not applied', error);
  }
}

async function readConsent(): Promise<Parameters<typeof analyticsConsentFrom>> {
  const { status } = await adsConsent.getConsentInfo();
  // For any other status the result doesn't depend on the remaining two answers, so they aren't
  // asked for.
  if (status !== 'OBTAINED') return [status, undefined, null];
  const gdprApplies = await adsConsent.getGdprApplies();
  return [status, gdprApplies, gdprApplies ? await adsConsent.getUserChoices() : null];
}

/**
 * Does nothing where the module or its method is absent; a throw ends in the log, so an event
 * can't break the action that reports it.
 */
export function logAnalyticsEvent(name: string, params: Readonly<Record<string, string | number>>): void {
  try {
    analyticsModule()?.logEvent?.(name, params);
  } catch (error) {
    logger.warn('ADS', 'analytics event not logged', error);
  }
}
