import { analyticsConsentFrom } from '../../ads/analyticsConsent';
import { logger } from '../../core/logger';
import { adsConsent, type ConsentChoices, type ConsentStatus } from '../../device/adsConsent';
import { maxAds } from '../../device/maxAds';

/** MAX doesn't ask the consent platform: it has to be told what the person allowed, in two flags of its own. */

type GdprApplies = boolean | undefined;

/** The newest reading, or the newest word that needed none. */
let newest: Promise<void> = Promise.resolve();

export function maxUserConsentFrom(
  status: ConsentStatus,
  gdprApplies: GdprApplies,
  choices: ConsentChoices | null,
): boolean {
  const { adStorage, adPersonalization } = analyticsConsentFrom(status, gdprApplies, choices);
  return adStorage && (adPersonalization || gdprApplies === false);
}

/** Where no law asks for consent first, it may still let a person refuse the sale of their data. */
export function maxDoNotSellFrom(status: ConsentStatus, gdprApplies: GdprApplies): boolean {
  return status !== 'NOT_REQUIRED' && !(status === 'OBTAINED' && gdprApplies === true);
}

/** Ends when MAX knows the newest word, also when that came after the call. */
export async function applyMaxUserConsent(): Promise<void> {
  const own = readFlags().then((flags) => {
    if (newest === own) setFlags(...flags);
  });
  newest = own;
  let awaited: Promise<void>;
  do {
    awaited = newest;
    await awaited;
  } while (awaited !== newest);
}

export function withdrawMaxUserConsent(): void {
  newest = Promise.resolve();
  setFlags(false, true);
}

type Flags = [hasUserConsent: boolean, doNotSell: boolean];

async function readFlags(): Promise<Flags> {
  try {
    const { status } = await adsConsent.getConsentInfo();
    const gdprApplies = status === 'OBTAINED' ? await adsConsent.getGdprApplies() : undefined;
    const choices = gdprApplies ? await adsConsent.getUserChoices() : null;
    return [maxUserConsentFrom(status, gdprApplies, choices), maxDoNotSellFrom(status, gdprApplies)];
  } catch (error) {
    logger.warn('ADS', 'consent unreadable for MAX; no user consent', error);
    return [false, true];
  }
}

function setFlags(...[hasUserConsent, doNotSell]: Flags): void {
  try {
    maxAds.Privacy.setHasUserConsent(hasUserConsent);
    maxAds.Privacy.setDoNotSell(doNotSell);
  } catch (error) {
    logger.warn('ADS', 'MAX privacy flags not set', error);
  }
}
