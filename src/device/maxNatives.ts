import { NativeModules, TurboModuleRegistry, type TurboModule } from 'react-native';

/** What a native ad of MAX consists of, as far as it is told before it is drawn. */
export type MaxNativeFacts = {
  loadId: string;
  title?: unknown;
  advertiser?: unknown;
  body?: unknown;
  callToAction?: unknown;
  iconUrl?: unknown;
  isMediaViewAvailable?: unknown;
};

export type MaxNativeModule = {
  preloadNativeAd(unitId: string, placement: string): Promise<MaxNativeFacts>;
  destroyPreloadedNativeAd(loadId: string): void;
};

/** MAX itself loads a native ad only into a view; loading one ahead is the work of an extension that a build may lack. */
export function maxNativeModule(): MaxNativeModule | null {
  const module: Partial<MaxNativeModule> | null =
    TurboModuleRegistry.get<TurboModule & Partial<MaxNativeModule>>('AppLovinMAX') ??
    NativeModules.AppLovinMAX;
  const { preloadNativeAd, destroyPreloadedNativeAd } = module ?? {};
  return typeof preloadNativeAd === 'function' && typeof destroyPreloadedNativeAd === 'function'
    ? (module as MaxNativeModule)
    : null;
}
