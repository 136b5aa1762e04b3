import { hasNativeModule } from '../device/optionalModules';
import type { AdsProvider } from './mediatorRegistry';
import type { AdsHomeApp } from '../ads/placements';

/**
 * The network that this build shows ads from unless MAX is chosen. Its parts load only when they are wanted.
 *
 * EXPO_PUBLIC_DEMO_ADS=1 puts the demonstration network in its place. The bundler leaves out what stands behind a
 * condition that it can read, so the name is spelled out each time.
 */

export type AdsPipelineModule = { startAdsPipeline(app: AdsHomeApp, startedAt: number): void };

const NO_NETWORK = 'this build has no ad network';

export function adNetworkPresent(): boolean {
  if (process.env.EXPO_PUBLIC_DEMO_ADS === '1') {
    const { adSupply }: typeof import('../device/adSupply') = require('../device/adSupply');
    return adSupply() !== 'none';
  }
  return hasNativeModule('RNGoogleMobileAdsModule');
}

export async function loadAdsProvider(): Promise<AdsProvider> {
  if (process.env.EXPO_PUBLIC_DEMO_ADS === '1') {
    return (await import('./demo/DemoAdsProvider')).DemoAdsProvider;
  }
  throw new Error(NO_NETWORK);
}

export async function loadAdsPipeline(): Promise<AdsPipelineModule> {
  if (process.env.EXPO_PUBLIC_DEMO_ADS === '1') return import('./demo/DemoAdsProvider');
  throw new Error(NO_NETWORK);
}
