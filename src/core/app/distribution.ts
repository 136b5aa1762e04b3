import { startActivity } from '../../device/intents';
import { openLink } from '../../device/openLink';
import { logger } from '../logger';
import { LUMORA_PACKAGE } from './appIdentity';
import { settings } from './settings';

export const STORE_IDS = ['oppo', 'xiaomi', 'palmstore', 'samsung'] as const;
export type StoreId = (typeof STORE_IDS)[number];

/** Where a build comes from: our web site, a store that we know, or another one. */
export type AppDistribution = 'website' | 'unknown-store' | StoreId;

export const PLAY_LISTING = `market://details?id=${LUMORA_PACKAGE}`;
export const PLAY_LISTING_WEB = `https://${settings.hosts.playStore}/store/apps/details?id=${LUMORA_PACKAGE}`;
export const PLAY_STORE_PACKAGE = 'com.android.vending';
export const PLAY_DEEP_LINK_ACTIVITY = 'com.google.android.finsky.activities.MarketDeepLinkHandlerActivity';
export const FLAG_ACTIVITY_NEW_TASK = 0x10000000;

export const STORE_LISTING_WEB: Readonly<Record<StoreId, string | null>> = {
  oppo: null,
  xiaomi: `https://${settings.hosts.xiaomiStore}/details?id=${LUMORA_PACKAGE}`,
  palmstore: `https://${settings.hosts.palmStore}/detail/${LUMORA_PACKAGE}`,
  samsung: `https://${settings.hosts.galaxyStore}/detail/${LUMORA_PACKAGE}`,
};

let opening: Promise<void> | undefined;

export function readAppDistribution(): AppDistribution {
  if (settings.distribution === 'website') return 'website';
  return STORE_IDS.find((store) => store === settings.distribution) ?? 'unknown-store';
}

/** Opens our page in the Play Store app, or on the web where that app is missing. */
export function openPlayListing(): Promise<void> {
  opening ??= showPlayListing().finally(() => (opening = undefined));
  return opening;
}

export function rateListingAvailable(): boolean {
  return rateTarget() !== null;
}

export async function openRateListing(): Promise<void> {
  const target = rateTarget();
  if (target === null) return;
  if (target === PLAY_LISTING) return openPlayListing();
  try {
    await openLink(target);
  } catch (error) {
    logger.warn('SETTINGS', 'the store listing could not be opened', error);
  }
}

function rateTarget(): string | null {
  const channel = readAppDistribution();
  if (channel === 'website') return PLAY_LISTING;
  return channel === 'unknown-store' ? null : STORE_LISTING_WEB[channel];
}

async function showPlayListing(): Promise<void> {
  try {
    await startActivity({
      action: 'android.intent.action.VIEW',
      data: PLAY_LISTING,
      packageName: PLAY_STORE_PACKAGE,
      className: PLAY_DEEP_LINK_ACTIVITY,
      flags: FLAG_ACTIVITY_NEW_TASK,
    });
    return;
  } catch (error) {
    logger.warn('SETTINGS', 'no Play app for the listing; opening the web listing', error);
  }
  try {
    await openLink(PLAY_LISTING_WEB);
  } catch (error) {
    logger.warn('SETTINGS', 'the Play listing could not be opened', error);
  }
}
