import { useSyncExternalStore } from 'react';

import { toBareCatalogRef } from '../core/catalogRefs';
import { breadcrumb, logger } from '../core/logger';
import { createStore } from '../core/state/store';
import { onAppActive } from '../device/appState';
import { onWindowFocus } from '../device/windowFocus';
import { adArrivalSuppressionPending, GATE_MARK_MS } from './adGates';
import {
  interstitialFor,
  isTabSwitch,
  surfaceFromPath,
  type AdsHomeApp,
  type AdSurface,
  type PlacementKey,
} from './placements';
import { currentAdsRuntime, type AdCancelReason } from './runtime';

/** A browse press opens another part of the catalogue. It never waits longer than this for an ad to open. */
export const BROWSE_AD_WAIT_MS = 2_500;

const TRAIL_LENGTH = 50;

type Press = { href: string };

const busy = createStore(false);
let inFlight: Press | null = null;
let latest: Press | null = null;
let gatedPlace: { key: string; until: number } | null = null;

/** Runs `navigate` at once, after an ad, or not at all when the person takes the press back. */
export function runBrowseAd(href: string, navigate: () => void): boolean {
  const ads = currentAdsRuntime();
  if (!ads.browsePress) {
    navigate();
    return true;
  }
  if (inFlight) return false;

  const press: Press = { href };
  inFlight = press;
  latest = press;
  const deadlineAt = Date.now() + BROWSE_AD_WAIT_MS;
  let finished = false;
  let gated = false;
  let opened = false;

  const release = () => {
    if (inFlight !== press) return;
    inFlight = null;
    busy.set(false);
  };

  const finish = (wanted: boolean, reason: string) => {
    if (finished) return;
    finished = true;
    const goes = wanted && latest === press;
    clearTimeout(cap);
    stopForeground();
    stopFocus();
    release();
    if (!goes) return breadcrumb('BrowseAd', reason);
    if (gated) gatedPlace = { key: placeKey(href), until: Date.now() + GATE_MARK_MS };
    try {
      navigate();
    } catch (error) {
      logger.error('ADS', 'browse navigation threw', { error });
    }
  };

  const cap = setTimeout(() => {
    if (!opened) finish(true, 'pre-ad cap');
  }, BROWSE_AD_WAIT_MS);
  const stopForeground = onAppActive(() => {
    if (opened || Date.now() >= deadlineAt) finish(true, 'foreground');
  });
  const stopFocus = onWindowFocus(() => {
    if (opened) finish(true, 'window focus after the ad');
  });

  try {
    ads.browsePress(href, {
      go() {
        if (!opened) finish(true, 'ad step done');
        else if (!finished) release();
      },
      gated() {
        gated = true;
      },
      wait: {
        browse: true,
        deadlineAt,
        expired: () => finished,
        onPending() {
          if (!finished && !opened) busy.set(true);
        },
        onAttempting: () => undefined,
        onOpened() {
          if (finished) return;
          opened = true;
          clearTimeout(cap);
        },
        onGone: () => finish(true, 'ad gone'),
        onCancelled: (reason?: AdCancelReason) =>
          finish(reason === 'background', `cancelled: ${reason ?? 'unknown'}`),
      },
    });
  } catch (error) {
    logger.error('ADS', 'browse press threw; navigating without the ad', { error });
    finish(true, 'threw');
  }
  return true;
}

/** True while a press waits for its ad and none has opened. */
export function useBrowseAdBusy(): boolean {
  return useSyncExternalStore(busy.subscribe, busy.get, busy.get);
}

/** The full-screen ad that a browse press to `href` earns. */
export function browsePlacement(
  app: AdsHomeApp,
  from: AdSurface | null,
  trail: ArrivalTrail,
  href: string,
): PlacementKey | null {
  const to = surfaceFromPath(href);
  // The hand-off screen shows its ad once it is ready, not on the way to it.
  if (from === null || to === 'handoff' || adArrivalSuppressionPending()) return null;
  const { isBack, same } = trail.peek(href);
  if (same || !arrivalEarnsAd(from, to, isBack)) return null;
  return interstitialFor(app, from, to, isTabSwitch(from, to) ? 'tab' : 'push');
}

/** Whether the arrival at `path` has just been paid for by its press; answers true once. */
export function takeBrowseGated(path: string): boolean {
  if (!gatedPlace) return false;
  if (Date.now() >= gatedPlace.until) {
    gatedPlace = null;
    return false;
  }
  if (gatedPlace.key !== placeKey(path)) return false;
  gatedPlace = null;
  return true;
}

export function arrivalEarnsAd(from: AdSurface | null, to: AdSurface, isBack: boolean): boolean {
  return from !== null && !isBack && (from !== to || to === 'details');
}

/** A path without its query, its route groups and the name behind a reference: what makes two visits the same. */
export function arrivalKey(path: string): string {
  const [route = ''] = path.split('?', 1);
  const segments = route
    .split('/')
    .filter((segment) => segment !== '' && !(segment.startsWith('(') && segment.endsWith(')')))
    .map((segment) => toBareCatalogRef(segment) ?? segment);
  return `/${segments.join('/')}`;
}

/** The same place in any language. */
function placeKey(path: string): string {
  return arrivalKey(path).split('/').slice(2).join('/');
}

export type ArrivalTrail = {
  peek(path: string): { isBack: boolean; same: boolean };
  visit(path: string): { isBack: boolean; previousPath: string | null; same: boolean };
};

/** Remembers where a person came from, to tell going back from going on. */
export function createArrivalTrail(): ArrivalTrail {
  let visits: { key: string; path: string }[] = [];

  const peek = (path: string) => {
    const key = arrivalKey(path);
    const last = visits.at(-1);
    if (last?.key === key) return { isBack: false, same: true };
    const leavesAcceptance = last?.path.includes('/get/accept/') ?? false;
    return { isBack: !leavesAcceptance && visits.at(-2)?.key === key, same: false };
  };

  return {
    peek,
    visit(path) {
      const { isBack, same } = peek(path);
      const previousPath = visits.at(-1)?.path ?? null;
      const visit = { key: arrivalKey(path), path };
      const kept = same ? visits.slice(0, -1) : isBack ? visits.slice(0, -2) : visits;
      visits = [...kept, visit].slice(-TRAIL_LENGTH);
      return { isBack, previousPath, same };
    },
  };
}
