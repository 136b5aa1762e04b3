import type { ComponentType, ReactNode } from 'react';

import type { AdsConfig } from '../ads/adsConfig';
import type { BannerSize } from '../ads/bannerSlots';
import type { AdsHomeApp, PlacementKey, RewardedKind } from '../ads/placements';
import type { PreparedReward, RewardedShowOutcome, RewardNonce } from '../ads/rewardedResets';
import type { NativeAd } from '../ads/runtime';
import type { LocaleCode } from '../i18n/locales';

/** All that the app needs of an ad network. Only the host calls it; screens see the runtime. */
export type AdNetwork<Ad extends NativeAd = NativeAd> = {
  /** The network's name for a placement; null where it has no ads for it. */
  unitFor(app: AdsHomeApp, placement: PlacementKey): string | null;
  /** The units that the interstitials of a configuration draw from, as `parseWantedPools` reads them. */
  wantedPools(app: AdsHomeApp, config: AdsConfig): string;
  openPool(order: AdPoolOrder): Promise<AdPool>;
  /** A unit never has more than one ad ready. */
  oneAdPerUnit?: boolean;
  /** Wakes the pools that have given up. */
  rearmPools?(): void;
  /** Loaded ads can die in the background, and have to be looked after. */
  adsCanDie?: boolean;

  loadNative(unit: string, placement: PlacementKey): Promise<Ad>;
  classifyNativeFailure?(error: unknown): 'no-fill' | 'error';
  ListAd(props: ListAdProps<Ad>): ReactNode;
  ExitDialog(props: ExitDialogProps<Ad>): ReactNode;

  /** Starts loading at once. */
  openReward(order: RewardOrder): RewardedSession;
  /** The ads of such a unit are played for tests, and no reward for them is ever reported. */
  isTestUnit?(unit: string): boolean;

  Banner: ComponentType<BannerProps>;
  /** It has no smaller banner to offer after a failure. */
  oneBannerSize?: boolean;

  /** Opens the network's own tool for whoever tests its ads. */
  TestButton?: ComponentType;
};

export type AdPoolOrder = {
  format: 'app_open' | 'interstitial';
  placement: string;
  unit: string;
  /** Tells two pools of one placement apart. */
  id: string;
  /** How many ads it keeps ready. */
  depth: number;
};

/** Full-screen ads of one unit, loaded ahead of need. */
export type AdPool = {
  poll(): Promise<PoolAnswer>;
  /** Without it, only the answers to `poll` tell how its loads go. */
  addListener?(listener: (event: AdPoolEvent) => void): () => void;
  /** When the next load starts; null while one runs or an ad is there, Infinity when none will come. */
  nextLoadAt?(): number | null;
  destroy(): void;
};

export type PoolAnswer =
  { status: 'filled'; ad: LoadedAd } | { status: 'empty' | 'timeout' | 'no-fill' | 'error' };

export type LoadedAd = { readonly format: string; destroy(): void };

/** Networks tell more than these two. */
export type AdPoolEvent = { type: string; error?: { reason?: string } };

export type PooledAd = LoadedAd & {
  isStaleByPolicy(): boolean;
  addAdEventListener(event: PooledAdEvent, listener: (error?: unknown) => void): () => void;
  show(): Promise<unknown>;
};

export type PooledAdEvent = 'opened' | 'closed' | 'error' | 'impression' | 'paid';

export type RewardOrder = {
  unit: string;
  kind: RewardedKind;
  mint: RewardNonce;
  /** Who is credited. */
  identity: string;
};

/** One rewarded ad, good for one nonce and one showing. */
export type RewardedSession = PreparedReward & {
  readonly nonce: string;
  readonly expiresAt: number;
  presenting(): boolean;
  show(onOpened?: () => void): Promise<RewardedShowOutcome>;
  cancel(): void;
};

export type BannerProps = {
  unit: string;
  size: BannerSize;
  /** Somebody sees it: it may fetch a new ad from time to time. */
  inView: boolean;
  onLoaded: (height: number) => void;
  /** Also before there is an ad, and after. */
  onResized: (height: number) => void;
  onFailed: (error: unknown) => void;
  onClicked: () => void;
};

export type ListAdProps<Ad extends NativeAd = NativeAd> = {
  ad: Ad;
  height: number;
  shape?: 'row' | 'tile' | 'media';
  /** The word that marks it as an ad. */
  adLabel: string;
  onClicked: () => void;
  testID?: string;
};

export type ExitDialogProps<Ad extends NativeAd = NativeAd> = {
  locale: LocaleCode;
  visible: boolean;
  copy: { title: string; body: string; exit: string; stay: string; adLabel: string };
  /** Where the dialog loads an ad of its own; null loads none. */
  unitId: string | null;
  onExit: () => void;
  onStay: () => void;
  onAdClicked: () => void;
  /** There may be a picture or a film in the ad. */
  media?: boolean;
  /** A change wakes a load that has given up. */
  rearmKey?: unknown;
  /** Lends an ad for one opening. With it, the dialog loads none itself. */
  takeAd?: () => Ad | null;
};
