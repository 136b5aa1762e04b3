/*
 * Answers, from fixed tables and pure functions, which ad belongs where. A path is first turned
 * into a surface; the surface, or a move between two, then names a placement, and nearly every
 * such answer is checked against the keys that the app holds before it is returned. A null
 * therefore means that nothing is to be shown there.
 */
import { CHROME_FONT_SCALE_CAP } from '../design/chromeText';
import { NOTICE_SHEET } from '../design/tables/surfaces';

/** The app's fixed vocabulary of ads: which places exist, what each carries, and what a move between two earns. */

export type AdsHomeApp = 'lumora' | 'seravin-to';

export type RewardedKind = 'DOWNLOAD' | 'DOWNLOAD_BONUS';

export type PlacementKey =
  | 'app_open'
  | 'banner_home'
  | 'banner_explore'
  | 'banner_details'
  | 'banner_person'
  | 'banner_sublists'
  | 'banner_search'
  | 'banner_handoff'
  | 'int_to_details'
  | 'int_details_to_person'
  | 'int_person_to_filmography'
  | 'int_tab_switch'
  | 'int_details_to_handoff'
  | 'int_before_play'
  | 'int_before_download'
  | 'native_exit_dialog'
  | 'native_feed'
  | 'rewarded_handoff_reset'
  | 'rewarded_limit_reset'
  | 'rewarded_int_handoff_bonus';

export type AdSurface =
  | 'home'
  | 'search'
  | 'explore'
  | 'community'
  | 'library'
  | 'details'
  | 'sublist'
  | 'credits'
  | 'person'
  | 'filmography'
  | 'handoff'
  | 'personal'
  | 'trailer'
  | 'player'
  | 'auth'
  | 'none';

/**
 * The keys held by both apps; a key added here becomes available in each of them.
 */
const SHARED_KEYS: readonly PlacementKey[] = [
  'app_open',
  'banner_home',
  'banner_explore',
  'banner_details',
  'banner_person',
  'banner_sublists',
  'banner_search',
  'int_to_details',
  'int_details_to_person',
  'int_person_to_filmography',
  'int_tab_switch',
  'native_exit_dialog',
  'native_feed',
];

/**
 * The final word on what an app has. A rule further down may name any key, but has() turns it away
 * if it is not listed here.
 */
export const PLACEMENT_KEYS: Record<AdsHomeApp, readonly PlacementKey[]> = {
  'seravin-to': [...SHARED_KEYS, 'int_before_play', 'int_before_download', 'rewarded_limit_reset'],
  lumora: [
    ...SHARED_KEYS,
    'banner_handoff',
    'int_details_to_handoff',
    'rewarded_handoff_reset',
    'rewarded_int_handoff_bonus',
  ],
};

export type SharedInterstitialPool = { lead: PlacementKey; members: readonly PlacementKey[] };

/**
 * In lumora four placements draw on one pool, opened under the lead's key. Null means that every
 * placement of the app has its own.
 */
export const SHARED_INTERSTITIAL_POOLS: Record<AdsHomeApp, SharedInterstitialPool | null> = {
  lumora: {
    lead: 'int_to_details',
    members: ['int_to_details', 'int_details_to_person', 'int_person_to_filmography', 'int_tab_switch'],
  },
  'seravin-to': null,
};

export const INTERSTITIAL_POOLS_NEVER_LENT: Record<AdsHomeApp, readonly PlacementKey[]> = {
  lumora: ['int_details_to_handoff'],
  'seravin-to': [],
};

/** How many loaded ads each full-screen pool keeps. */
export const FULLSCREEN_POOL_DEPTH: Record<AdsHomeApp, number> = { lumora: 2, 'seravin-to': 1 };

/**
 * What a surface carries: its banner, whether its lists hold ads, and whether it is kept free of
 * them.
 */
type SurfaceRow = { banner: PlacementKey | null; list: boolean; noAds: boolean };

const quiet: SurfaceRow = { banner: null, list: false, noAds: true };

/**
 * Surfaces may share a banner, as credits and sublist do. The handoff banner exists in lumora
 * only, so seravin-to gets null there although the surface is not marked as free of ads.
 */
const SURFACES: Record<AdSurface, SurfaceRow> = {
  home: { banner: 'banner_home', list: true, noAds: false },
  search: { banner: 'banner_search', list: true, noAds: false },
  explore: { banner: 'banner_explore', list: true, noAds: false },
  community: quiet,
  library: quiet,
  details: { banner: 'banner_details', list: true, noAds: false },
  sublist: { banner: 'banner_sublists', list: true, noAds: false },
  credits: { banner: 'banner_sublists', list: true, noAds: false },
  person: { banner: 'banner_person', list: true, noAds: false },
  filmography: { banner: 'banner_person', list: true, noAds: false },
  handoff: { banner: 'banner_handoff', list: false, noAds: false },
  personal: quiet,
  trailer: quiet,
  player: quiet,
  auth: quiet,
  none: quiet,
};

/**
 * Rows are counted from 0, so six rows come before the first ad.
 */
export const LIST_AD_FIRST_ROW = 6;
export const LIST_AD_EVERY = 10;
/**
 * Equals the longest list that recordAdSlots returns.
 */
export const RECORD_AD_MAX_SLOTS = 2;

export const MEDIA_NATIVES_ON = true;
export const MEDIA_NATIVE_REQUEST = { startVideoMuted: false };
export const NATIVE_MEDIA_MIN_HEIGHT = 120;
export const RECORD_MEDIA_AD_HEIGHT = 280;
export const EXIT_DIALOG_MEDIA_HEIGHT = 160;
/** The exit dialog's height without the ad's media, at normal text size. */
export const EXIT_DIALOG_CHROME_DP = 482;
export const EXIT_DIALOG_AD_MARGIN_DP = 12;

function has(app: AdsHomeApp, key: PlacementKey): boolean {
  return PLACEMENT_KEYS[app].includes(key);
}

/**
 * Passes null through, so callers can hand over a rule's answer unchecked.
 */
function ifHeld(app: AdsHomeApp, key: PlacementKey | null): PlacementKey | null {
  return key !== null && has(app, key) ? key : null;
}

/** The full-screen ad that arriving at `to` earns. */
export function interstitialFor(
  app: AdsHomeApp,
  from: AdSurface,
  to: AdSurface,
  kind: 'tab' | 'push',
): PlacementKey | null {
  // For a tab switch the surface that is left plays no part.
  return ifHeld(app, kind === 'tab' ? tabInterstitial(to) : pushInterstitial(from, to));
}

/**
 * Only home and explore earn one; a switch to search, community or library is free.
 */
function tabInterstitial(to: AdSurface): PlacementKey | null {
  return to === 'home' || to === 'explore' ? 'int_tab_switch' : null;
}

function pushInterstitial(from: AdSurface, to: AdSurface): PlacementKey | null {
  // Details and handoff are decided by the destination alone, whatever surface the person comes
  // from. The rules between them depend on both ends.
  if (to === 'details') return 'int_to_details';
  if (to === 'person' && (from === 'details' || from === 'credits')) return 'int_details_to_person';
  if (to === 'credits' && from === 'details') return 'int_details_to_person';
  if (to === 'filmography' && from === 'person') return 'int_person_to_filmography';
  if (to === 'handoff') return 'int_details_to_handoff';
  // Other moves, such as person to credits, earn nothing.
  return null;
}

export function interstitialBeforeAction(app: AdsHomeApp, action: string): PlacementKey | null {
  if (action === 'play') return ifHeld(app, 'int_before_play');
  if (action === 'download') return ifHeld(app, 'int_before_download');
  // Any action other than play and download is treated as a handoff. In seravin-to, which lacks
  // that key, the answer is null.
  return ifHeld(app, 'int_details_to_handoff');
}

export function bannerFor(app: AdsHomeApp, surface: AdSurface): PlacementKey | null {
  return ifHeld(app, SURFACES[surface].banner);
}

export function listAdFor(app: AdsHomeApp, surface: AdSurface): PlacementKey | null {
  // One placement serves the lists of all surfaces that allow them.
  return SURFACES[surface].list ? ifHeld(app, 'native_feed') : null;
}

export function isNoAdSurface(surface: AdSurface): boolean {
  return SURFACES[surface].noAds;
}

/** The pool that a placement's ads come from: its own, or the lead's of the pool that it shares. */
export function interstitialPoolFor<Key extends string>(app: AdsHomeApp, placement: Key): Key | PlacementKey {
  const shared = SHARED_INTERSTITIAL_POOLS[app];
  // For lumora int_tab_switch gives int_to_details, while int_details_to_handoff is not a member
  // and gives itself. Without a shared pool the placement also comes back unchanged.
  return shared?.members.some((member) => member === placement) ? shared.lead : placement;
}

export function listAdBefore(index: number, first = LIST_AD_FIRST_ROW, every = LIST_AD_EVERY): boolean {
  // The first comparison is needed because a remainder can be zero below the start too: with first
  // 16 and every 10, row 6 gives -10, which divides evenly.
  return index >= first && (index - first) % every === 0;
}

export type RecordAdSlot = 'afterCredits' | 'afterCast';

export function recordAdSlots(kind: string): RecordAdSlot[] {
  // Kinds other than movie and series get the first slot only.
  return kind === 'movie' || kind === 'series' ? ['afterCredits', 'afterCast'] : ['afterCredits'];
}

export function rewardedResetPlacement(app: AdsHomeApp): PlacementKey {
  // Needs no check against the app's keys, since each app lists the key named for it here.
  return app === 'seravin-to' ? 'rewarded_limit_reset' : 'rewarded_handoff_reset';
}

export function rewardedBonusPlacement(app: AdsHomeApp): PlacementKey | null {
  return ifHeld(app, 'rewarded_int_handoff_bonus');
}

export function rewardedPlacementFor(app: AdsHomeApp, kind: RewardedKind): PlacementKey | null {
  // A bonus can be null, as seravin-to has none; a plain download always has a placement.
  return kind === 'DOWNLOAD_BONUS' ? rewardedBonusPlacement(app) : rewardedResetPlacement(app);
}

const TITLE_SEGMENTS = new Set(['movie', 'series', 'season', 'episode']);
const PERSONAL_SEGMENTS = new Set([
  'settings',
  'support',
  'help',
  'legal',
  'notifications',
  'report',
  'policy',
  'account',
  'dev',
  'library',
]);
/**
 * Pages below get that count as personal, although the rest of that branch is the handoff.
 */
const HANDOFF_SIDE_PAGES = new Set(['policy', 'report', 'accept']);

/** The ad surface of a path that begins with its locale. */
export function surfaceFromPath(path: string): AdSurface {
  // Missing segments become empty strings, which the comparisons below rely on.
  const [first = '', second = '', third = '', ...more] = segmentsBelowLocale(path);
  // These names count as surfaces of their own only without a second segment. With one, community
  // is caught again further down, library becomes personal, and search and explore end as none.
  if (second === '') {
    if (first === '') return 'home';
    if (first === 'search' || first === 'explore' || first === 'community' || first === 'library')
      return first;
  }
  if (TITLE_SEGMENTS.has(first)) {
    // Exactly a kind and an id make the details page. A third segment leads to credits or, for
    // anything else such as seasons, to sublist; a kind without an id is a sublist too.
    if (second !== '' && third === '' && more.length === 0) return 'details';
    return third === 'credits' ? 'credits' : 'sublist';
  }
  // Every page of a person other than the filmography counts as the person.
  if (first === 'person') return third === 'filmography' ? 'filmography' : 'person';
  if (first === 'collections') return 'sublist';
  if (first === 'get') return HANDOFF_SIDE_PAGES.has(second) ? 'personal' : 'handoff';
  if (first === 'community' || first === 'u') return 'community';
  if (first === 'trailer' || first === 'reel') return 'trailer';
  if (first === 'watch') return 'player';
  if (first === 'auth' || first === 'ip-blocked') return 'auth';
  // An unknown first segment gives none, which is a surface without ads, so a new route stays free
  // of them until it is added here.
  return PERSONAL_SEGMENTS.has(first) ? 'personal' : 'none';
}

function segmentsBelowLocale(path: string): string[] {
  const [route = ''] = path.split('?', 1);
  // Dropping empty parts removes the leading slash and doubled ones, and the slice removes the
  // locale: /en/movie/x?y=1 leaves movie and x. A path without a locale would lose its first real
  // segment.
  return route.split('/').filter(Boolean).slice(1);
}

const TAB_SURFACES = new Set<AdSurface>(['home', 'search', 'explore', 'community', 'library']);

export function isTabSwitch(a: AdSurface, b: AdSurface): boolean {
  // Staying on the same tab is no switch, and neither is a move that has a surface outside the
  // tabs at one end.
  return a !== b && TAB_SURFACES.has(a) && TAB_SURFACES.has(b);
}

/** The height that the exit dialog has left for its ad's media; null where there is no room for one. */
export function exitDialogMediaHeight(windowHeight: number, fontScale: number): number | null {
  // Text below normal size is treated as normal, and very large text counts only up to the cap.
  const scale = Math.min(Math.max(fontScale, 1), CHROME_FONT_SCALE_CAP);
  // The sheet may take a share of the window, and what the rest of the dialog needs is taken off.
  // The result can be negative in a low window, which ends as null below.
  const room = Math.floor((windowHeight * NOTICE_SHEET.maxHeightPct) / 100 - EXIT_DIALOG_CHROME_DP * scale);
  const height = Math.min(EXIT_DIALOG_MEDIA_HEIGHT, room);
  // Room for 206 is cut to 160, 147 is used as it is, and 119 is too little for any media.
  return height >= NATIVE_MEDIA_MIN_HEIGHT ? height : null;
}
