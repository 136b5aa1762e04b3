import { hasNativeModule } from '../../device/optionalModules';
import type { AdsProvider } from '../mediatorRegistry';
import type { AdsHomeApp } from '../placements';

/** The network that this build shows ads from unless MAX is chosen. Its parts load only when they are wanted. */

export type AdsPipelineModule = { startAdsPipeline(app: AdsHomeApp, startedAt: number): void };

export function adNetworkPresent(): boolean {
  return hasNativeModule('RNGoogleMobileAdsModule');
}

export async function loadAdsProvider(): Promise<AdsProvider> {
  throw new Error('this build has no ad network');
}

export async function loadAdsPipeline(): Promise<AdsPipelineModule> {
  throw new Error('this build has no ad network');
}
