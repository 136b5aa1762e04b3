import type { AdsHomeApp } from '../ads/placements';
import { hasNativeModule } from '../device/optionalModules';
import type { AdsProvider } from './mediatorRegistry';

/**
 * The network that this build shows ads from unless MAX is chosen. Its parts load only when they are wanted.
 *
 * EXPO_PUBLIC_DEMO_ADS=1 puts the demonstration network in its place. The bundler leaves out what stands behind a
 * condition that it can read, so the name is spelled out each time.
 */

export type AdsPipelineModule = { startAdsPipeline(app: AdsHomeApp, startedAt: number): void };

export function adNetworkPresent(): boolean {
  if (process.env.EXPO_PUBLIC_DEMO_ADS === '1') {
    const { adSupply }: typeof import('../device/adSupply') = require('../device/adSupply');
    return adSupply() !== 'none';
  } else {
    const { hasAdUnits }: typeof import('./adUnits') = require('./adUnits');
    return hasNativeModule('RNGoogleMobileAdsModule') && hasAdUnits();
  }
}

export async function loadAdsProvider(): Promise<AdsProvider> {
  if (process.env.EXPO_PUBLIC_DEMO_ADS === '1') {
    return (await import('./demo/DemoAdsProvider')).DemoAdsProvider;
  } else {
    return (await import('./admob/AdsSdkProvider')).AdsSdkProvider;
  }
}

export async function loadAdsPipeline(): Promise<AdsPipelineModule> {
  if (process.env.EXPO_PUBLIC_DEMO_ADS === '1') return import('./demo/DemoAdsProvider');
  else return import('./admob/pipeline');
}
