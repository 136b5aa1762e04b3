import type { ComponentType } from 'react';

import type { BannerSize } from '../bannerSlots';
import type { FullScreenAd } from '../interstitialRouter';
import type { PlacementKey, RewardedKind } from '../placements';
import type { PreparedReward, RewardedShowOutcome } from '../rewardedResets';
import type { NativeAd } from '../runtime';

/** All that the app needs of an ad network. Only the host calls it; screens see the runtime. */
export type AdNetwork = {
  /** The network's name for a placement; null where it has no ads for it. */
  unitFor(placement: PlacementKey): string | null;
  /** Runs once the person allowed ads, and again after it failed. */
  initialize(): Promise<void>;
  openPool(order: AdPoolOrder): Promise<AdPool>;
  loadNative(unit: string): Promise<NativeAd>;
  /** Starts loading at once. */
  openReward(order: RewardOrder): RewardedSession;
  Banner: ComponentType<BannerProps>;
  ListAd: ComponentType<ListAdProps>;
};

export type AdPoolOrder = {
  format: 'app_open' | 'interstitial';
  placement: PlacementKey;
  unit: string;
  /** Tells two pools of one placement apart. */
  id: string;
  /** How many ads it keeps ready. */
  depth: number;
};

/** Full-screen ads of one unit, loaded ahead of need. */
export type AdPool = {
  poll(): Promise<{ status: 'filled'; ad: FullScreenAd } | { status: 'empty' }>;
  addListener(listener: (event: AdPoolEvent) => void): () => void;
  /** When the next load starts; null while one runs or an ad is there, Infinity when none will come. */
  nextLoadAt(): number | null;
  /** Wakes a pool that has given up. */
  rearm(): void;
  destroy(): void;
};

export type AdPoolEvent = { type: 'available' } | { type: 'error'; reason: string };

export type RewardOrder = {
  unit: string;
  kind: RewardedKind;
  nonce: string;
  expiresAt: number | null;
  /** Who is credited. */
  identity: string;
};

/** One rewarded ad, good for one nonce and one showing. */
export type RewardedSession = PreparedReward & {
  readonly nonce: string;
  presenting(): boolean;
  show(onOpened?: () => void): Promise<RewardedShowOutcome>;
  cancel(): void;
};

export type BannerProps = {
  unit: string;
  size: BannerSize;
  onLoaded: (height: number) => void;
  onFailed: (error: unknown) => void;
  onClicked: () => void;
};

export type ListAdProps = {
  ad: NativeAd;
  height: number;
  shape: 'row' | 'tile' | 'media';
  /** The word that marks it as an ad. */
  label: string;
  onClicked: () => void;
};
