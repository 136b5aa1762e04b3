import type { ReactNode } from 'react';

import type { AdSurface, PlacementKey, RewardedKind } from './placements';

/** A native ad that a network loaded. Whoever takes it destroys it, once. */
export type NativeAd = { readonly mediaContent?: unknown; destroy(): void };

export type RewardedResetResult = {
  kind: 'applied' | 'capped' | 'not_confirmed' | 'timeout' | 'not_watched' | 'no_ad' | 'failed';
};

export type AdCancelReason = 'back' | 'background' | 'move';

/** How a full-screen step may wait for an ad to load, and what it tells while it does. */
export type AdWaitHooks = {
  /** The wait belongs to a browse press: the first load error ends it. */
  browse?: boolean;
  deadlineAt?: number;
  /** True once nobody wants the ad any more; one that arrives then is kept for the next step. */
  expired?: () => boolean;
  onPending?: () => void;
  onAttempting?: () => void;
  onOpened?: () => void;
  onGone?: () => void;
  onCancelled?: (reason?: AdCancelReason) => void;
};

export type BrowsePressHooks = { go: () => void; gated: () => void; wait: AdWaitHooks };

export type RewardedResetOptions = { onLateApplied?: () => void; signal?: AbortSignal };

/** All that a screen can ask of ads. What is optional is absent while no network is mounted. */
export type AdsRuntime = {
  navigateWithAd(from: AdSurface, to: AdSurface, kind: 'tab' | 'push', proceed: () => void): void;
  beforeAction(
    action: string,
    proceed: () => void,
    prepareWindow?: () => Promise<unknown>,
    wait?: AdWaitHooks,
  ): void;
  browsePress?(href: string, hooks: BrowsePressHooks): void;
  bannerFor(surface: AdSurface): PlacementKey | null;
  renderBanner(surface: AdSurface, bottom?: number): ReactNode;
  requestRewardedReset(kind: RewardedKind, options?: RewardedResetOptions): Promise<RewardedResetResult>;
  noteRewardedOffer?(kind: RewardedKind): void;
  prepareRewardedReset?(kind: RewardedKind): void;
  listAdFor(surface: AdSurface): PlacementKey | null;
  takeListAd(surface: AdSurface): NativeAd | null;
  onListAdReady?(surface: AdSurface, listener: () => void): () => void;
  mediaNatives?: boolean;
  renderListAd(ad: NativeAd, height: number, shape?: 'row' | 'tile' | 'media'): ReactNode;
  rewardedBonusReady?: boolean;
  privacyOptionsRequired: boolean;
  openPrivacyOptions(): void;
  setSurface(surface: AdSurface): void;
  handoffReady(): void;
};

/** Stands in while no ad network is there: every step runs at once and nothing shows. */
export const NO_ADS: AdsRuntime = {
  navigateWithAd: (_from, _to, _kind, proceed) => proceed(),
  beforeAction: (_action, proceed) => proceed(),
  bannerFor: () => null,
  renderBanner: () => null,
  requestRewardedReset: async () => ({ kind: 'no_ad' }),
  listAdFor: () => null,
  takeListAd: () => null,
  renderListAd: () => null,
  privacyOptionsRequired: false,
  openPrivacyOptions: () => undefined,
  setSurface: () => undefined,
  handoffReady: () => undefined,
};

let current: AdsRuntime = NO_ADS;

/** Makes `runtime` the one that code outside screens uses; the answer takes it back unless another came since. */
export function mountAdsRuntime(runtime: AdsRuntime): () => void {
  current = runtime;
  return () => {
    if (current === runtime) current = NO_ADS;
  };
}

export function currentAdsRuntime(): AdsRuntime {
  return current;
}

export function adsRuntimeMounted(): boolean {
  return current !== NO_ADS;
}
