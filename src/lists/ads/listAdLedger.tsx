/*
 * Gathers ad places from components all over a page and lets one store decide them, so that the
 * gap between ads holds across the whole page. The page reports anchor tops and the scroll
 * position, components register places relative to an anchor, and a refresh turns both into
 * content pixels and asks the store. A component then reads its own decision back by key. The
 * owner hook ties the ledger to the ads runtime and destroys its ads on leaving. A simpler
 * component handles a lone place with a store of its own.
 */
import { createContext, use, useEffect, useLayoutEffect, useRef, useState, type ReactNode } from 'react';
import { Dimensions, View, type ViewStyle } from 'react-native';

import { useAds } from '../../ads/AdsRuntimeProvider';
import type { AdSurface } from '../../ads/placements';
import type { AdsRuntime, NativeAd } from '../../ads/runtime';
import { logger } from '../../core/logger';
import { createEvent } from '../../core/state/event';
import { onAppStateChange } from '../../device/appState';
import {
  createListAdStore,
  useListAdDecision,
  useListAdStore,
  type ListAdCandidate,
  type ListAdStore,
} from './listAds';

/** Ad places on a page whose parts many components draw: the page knows where they lie, one store decides them. */

export type ListAdRegistration = {
  surface: AdSurface;
  /** In ascending order, each so many pixels below its anchor. */
  places: readonly { anchor: string; offset: number }[];
  offAxis?: boolean;
  /**
   * Asked anew at every refresh; true closes the place for good if it is still undecided.
   */
  passed?: () => boolean;
};

/**
 * The larger margin wins: 200 pixels against half of a viewport of 800 gives 400.
 */
export type ListAdLedgerOptions = { marginPx: number; marginOfViewport?: number; minGapPx?: number };

export type ListAdLedger = {
  store: ListAdStore;
  /**
   * `top` and the scroll offset have to be measured from the same origin, the start of the
   * content.
   */
  setAnchor(anchor: string, top: number): void;
  setViewport(scrollOffset: number, height: number): void;
  refresh(): void;
  register(key: string, registration: ListAdRegistration): () => void;
};

type OwnedLedger = ListAdLedger & {
  update(ads: AdsRuntime, options: ListAdLedgerOptions): void;
  /** Follows the ads runtime; the answer ends it. */
  watchSource(): () => void;
  onNewSurface(listener: () => void): () => void;
  leave(): void;
};

/**
 * Ads, anchors and viewport arrive in any order, and a refresh does nothing until it has what it
 * needs. Hence each of the reporting calls ends in one.
 */
function createListAdLedger(): OwnedLedger {
  const store = createListAdStore();
  const anchors = new Map<string, number>();
  const registrations = new Map<string, ListAdRegistration>();
  // Grows and never shrinks: a surface stays watched after its last registration has gone.
  const surfaces = new Set<AdSurface>();
  const surfaceAdded = createEvent();
  let viewport: { offset: number; height: number } | null = null;
  let ads: AdsRuntime | null = null;
  let options: ListAdLedgerOptions = { marginPx: 0 };

  function undecided(): Map<AdSurface, ListAdCandidate[]> {
    const bySurface = new Map<AdSurface, ListAdCandidate[]>();
    for (const [key, { surface, places, offAxis, passed }] of registrations) {
      const [first] = places;
      // A place waits until its first anchor has been measured, since it has no position before
      // that.
      if (store.snapshot().has(key) || !first || !anchors.has(first.anchor)) continue;
      // An unmeasured later anchor counts as infinitely far down. When the screen has passed the
      // known positions, the place then waits for that anchor instead of being skipped.
      const positions = places.map(({ anchor, offset }) => (anchors.get(anchor) ?? Infinity) + offset);
      const group = bySurface.get(surface) ?? [];
      group.push({ key, at: positions[0] ?? Infinity, positions, offAxis, passed: passed?.() === true });
      bySurface.set(surface, group);
    }
    return bySurface;
  }

  function refresh(): void {
    const runtime = ads;
    if (!runtime || !viewport || viewport.height <= 0) return;
    const { offset, height } = viewport;
    const { marginPx, marginOfViewport = 0, minGapPx = 0 } = options;
    // Each surface hands out its own ads, hence one call for each. They share the store's
    // decisions, so ads of different surfaces keep their distance too.
    for (const [surface, candidates] of undecided()) {
      store.decide(
        candidates,
        {
          lastVisible: offset + height,
          firstVisible: offset,
          window: height,
          margin: Math.max(marginPx, height * marginOfViewport),
          minGap: minGapPx,
        },
        'retry',
        () => runtime.takeListAd(surface),
      );
    }
  }

  // The tally has to be traced first, because disposing sets it back to zero.
  const retire = () => {
    traceListAdTally(store.tally());
    store.dispose();
  };

  return {
    store,
    refresh,
    setAnchor(anchor, top) {
      // Layout may report the same top many times; only a move is worth a new pass.
      if (anchors.get(anchor) === top) return;
      anchors.set(anchor, top);
      refresh();
    },
    setViewport(offset, height) {
      viewport = { offset, height };
      refresh();
    },
    register(key, registration) {
      registrations.set(key, registration);
      if (!surfaces.has(registration.surface)) {
        surfaces.add(registration.surface);
        surfaceAdded.tell();
      }
      refresh();
      // Removes just its own registration, so a late cleanup cannot take away a newer one under
      // the same key. The decision stays in the store, and a component that returns with that key
      // finds its ad again.
      return () => {
        if (registrations.get(key) === registration) registrations.delete(key);
      };
    },
    // Only stores the values: it runs after every render of the owner, and the next refresh picks
    // them up.
    update(nextAds, nextOptions) {
      ads = nextAds;
      options = nextOptions;
    },
    watchSource() {
      const runtime = ads;
      const known = [...surfaces];
      const holdsAds = [...store.snapshot().values()].some(({ kind }) => kind === 'ad');
      // Ads are given up only when none of the known surfaces is served any longer; one that still
      // is keeps them all.
      if (holdsAds && known.every((surface) => !runtime?.listAdFor(surface))) retire();
      refresh();
      const stops = known.map((surface) => runtime?.onListAdReady?.(surface, refresh));
      return () => stops.forEach((stop) => stop?.());
    },
    onNewSurface: surfaceAdded.listen,
    leave: retire,
  };
}

export function useListAdLedgerOwner(options: ListAdLedgerOptions): ListAdLedger {
  const ads = useAds();
  const [ledger] = useState(createListAdLedger);
  const [surfaceCount, setSurfaceCount] = useState(0);

  // Children run their layout effects before the owner, so their first registrations find no
  // runtime yet. The refresh in `watchSource` makes up for it.
  useLayoutEffect(() => ledger.update(ads, options));
  useEffect(() => ledger.onNewSurface(() => setSurfaceCount((count) => count + 1)), [ledger]);
  // The count is a dependency so that a new surface ends the old subscriptions and starts a set
  // that includes it.
  useEffect(() => ledger.watchSource(), [ledger, ads, surfaceCount]);
  useEffect(() => {
    const stop = onAppStateChange((state) => {
      // Tracing here does not reset the tally, so the next trace includes these counts again.
      if (state === 'background') traceListAdTally(ledger.store.tally());
    });
    return () => {
      stop();
      ledger.leave();
    };
  }, [ledger]);
  return ledger;
}

const LedgerContext = createContext<ListAdLedger | null>(null);

export function ListAdLedgerProvider({ ledger, children }: { ledger: ListAdLedger; children: ReactNode }) {
  return <LedgerContext value={ledger}>{children}</LedgerContext>;
}

export function useListAdLedger(): ListAdLedger | null {
  return use(LedgerContext);
}

/**
 * Offers one place to the page's ledger and returns the ad with the index of the offset it took,
 * or null and -1. Without a ledger nothing is registered, and the empty store of its own, there
 * because hooks cannot be conditional, never yields an ad.
 */
export function useListAdCandidate({
  surface,
  key,
  anchor,
  offsets,
  offAxis,
  passed,
}: {
  surface: AdSurface;
  key: string | null;
  anchor: string;
  offsets: readonly number[];
  offAxis?: boolean;
  passed?: () => boolean;
}): { ad: NativeAd | null; index: number } {
  const ledger = useListAdLedger();
  const ownStore = useListAdStore();
  const decision = useListAdDecision(ledger?.store ?? ownStore, key);
  const latestPassed = useRef(passed);
  // Keeps a new `passed` function from registering the place again. It stands before the
  // registering effect, whose refresh already calls the function.
  useLayoutEffect(() => {
    latestPassed.current = passed;
  });

  // As text, so that a new list with the same offsets registers nothing anew.
  const places = offsets.join(',');
  useLayoutEffect(() => {
    // Splitting an empty text gives one empty part, which `Number` turns into 0: a place nobody
    // asked for.
    if (!ledger || key === null || places === '') return;
    return ledger.register(key, {
      surface,
      places: places.split(',').map((offset) => ({ anchor, offset: Number(offset) })),
      offAxis,
      passed: () => latestPassed.current?.() === true,
    });
  }, [ledger, key, surface, anchor, places, offAxis]);

  return decision?.kind === 'ad' ? { ad: decision.ad, index: decision.index } : { ad: null, index: -1 };
}

const ONCE: readonly ListAdCandidate[] = [{ key: 'once', at: 0 }];
/**
 * With nothing seen and a window of 1 the last position allowed is 0, just where the single
 * candidate stands, so it is in reach at every call.
 */
const ONCE_VIEWPORT = { lastVisible: null, window: 1, margin: 0 };

/** A single place for an ad. It fills when it is first laid out, or later while it lies below the screen. */
export function ListAdOnce({
  surface,
  height,
  shape = 'row',
  mediaHeight,
  wrap,
}: {
  surface: AdSurface;
  height: number;
  shape?: 'row' | 'tile' | 'media';
  mediaHeight?: number;
  wrap?: (view: ReactNode, height: number) => ReactNode;
}) {
  const ads = useAds();
  const store = useListAdStore();
  const decision = useListAdDecision(store, 'once');
  const place = useRef<View>(null);
  const laidOut = useRef(false);
  const served = ads.listAdFor(surface) !== null;
  const ad = decision?.kind === 'ad' ? decision.ad : null;

  // The first run fills before anything is painted, so nothing visibly moves. Later runs and late
  // ads first measure the placeholder and fill only if its top lies below the window; once an ad
  // is drawn there is no placeholder to measure.
  useLayoutEffect(() => {
    const fill = () => store.decide(ONCE, ONCE_VIEWPORT, 'retry', () => ads.takeListAd(surface));
    const fillBelowScreen = () =>
      place.current?.measureInWindow((_x, top) => {
        if (Number.isFinite(top) && top > Dimensions.get('window').height) fill();
      });
    if (laidOut.current) fillBelowScreen();
    else fill();
    laidOut.current = true;
    return ads.onListAdReady?.(surface, () => {
      if (!store.snapshot().has('once')) fillBelowScreen();
    });
  }, [ads, store, surface]);
  // The same render has already put the placeholder back, so the ad is destroyed after its view
  // has gone.
  useEffect(() => {
    if (!served && ad) store.dispose();
  }, [served, ad, store]);

  if (!served || !ad) return <View ref={place} collapsable={false} style={PLACEHOLDER} />;
  // Needs a runtime that allows media, a height for it and an ad that has some; otherwise the
  // plain height and shape apply.
  const media = ads.mediaNatives === true && mediaHeight !== undefined && Boolean(ad.mediaContent);
  const used = media ? mediaHeight : height;
  const view = ads.renderListAd(ad, used, media ? 'media' : shape);
  return <>{wrap ? wrap(view, used) : view}</>;
}

const PLACEHOLDER: ViewStyle = { height: 0, alignSelf: 'stretch', pointerEvents: 'none' };

/**
 * Counts are traced coarsely: 9 stays 9, while 12 becomes "10+".
 */
export function traceListAdTally(tally: { reached: number; filled: number; slid: number }): void {
  for (const name of ['reached', 'filled', 'slid'] as const) {
    const count = Math.floor(tally[name]);
    traceListAdLine(`home list ads: ${name} ${count >= 10 ? '10+' : Math.max(0, count)}`);
  }
}

export function traceListAdLine(line: string): void {
  logger.trace('ADS', line);
}
