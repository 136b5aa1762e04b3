/*
 * Works out ad places between rows, decides them against the viewport and keeps the ads that were
 * placed. Candidates come from the rows or from a caller's own positions; a pass writes its
 * decisions into the store's map, and the store publishes a copy to the hooks when something
 * changed. A decision stands until the store is disposed, which destroys the ads and opens the
 * places again.
 */
import { useEffect, useState, useSyncExternalStore } from 'react';

import type { NativeAd } from '../../ads/runtime';
import { createEvent } from '../../core/state/event';
import type { AdRow, CatalogListRow, ItemsRow } from '../listRows';

/**
 * Where an ad may stand between the rows of a list. One is only ever placed beyond what a person can see, so that
 * nothing moves under their eyes, and a place once scrolled past stays empty for good.
 */

export const LIST_AD_DECIDE_MARGIN_ROWS = 2;

export type ListAdCandidate = {
  key: string;
  at: number;
  slot?: number;
  /** Every position the ad may take, its own first. */
  positions?: readonly number[];
  /** The ad goes across the scroll direction, into a rail. */
  offAxis?: boolean;
  passed?: boolean;
};

/** Positions and distances in one unit: items, or pixels of the content. */
export type ListAdViewport = {
  /**
   * Null means that nothing has been seen yet, and then places count from the very start.
   */
  lastVisible: number | null;
  firstVisible?: number | null;
  window: number;
  margin: number;
  minGap?: number;
};

export type PlacedListAd = { kind: 'ad'; ad: NativeAd; at: number; index: number; offAxis?: true };
export type ListAdDecision = PlacedListAd | { kind: 'skipped' };
/**
 * A set, so that a place tried again and again counts once.
 */
export type ListAdTally = { reached: Set<string>; filled: number; slid: number };

export function newListAdTally(): ListAdTally {
  return { reached: new Set(), filled: 0, slid: 0 };
}

export function positionsOf(candidate: ListAdCandidate): readonly number[] {
  return candidate.positions?.length ? candidate.positions : [candidate.at];
}

/**
 * Counts items, not rows, and puts a place before the first row at or past the threshold. The next
 * threshold counts from the real place, not the planned one. Rows up to the next place become
 * positions the ad may slide to, so no two places share one.
 */
export function listAdCandidates<T>(
  rows: readonly CatalogListRow<T>[],
  firstAfter: number,
  every: number,
): ListAdCandidate[] {
  const candidates: { key: string; at: number; slot: number; positions: number[] }[] = [];
  let passed = 0;
  let threshold = firstAfter;
  for (const row of rows) {
    if (row.kind !== 'items') continue;
    if (passed >= threshold) {
      const slot = candidates.length;
      candidates.push({ key: `__ad-${slot}__`, at: row.first, slot, positions: [] });
      threshold = passed + every;
    }
    candidates.at(-1)?.positions.push(row.first);
    passed += row.items.length;
  }
  return candidates;
}

/**
 * Has to get the same `firstAfter` and `every` as the deciding pass, because keys are mere running
 * numbers. An ad whose position no longer starts a row is not drawn.
 */
export function withListAdRows<T>(
  rows: readonly ItemsRow<T>[],
  firstAfter: number,
  every: number,
  placed: (key: string) => PlacedListAd | null | undefined,
): CatalogListRow<T>[] {
  const ads = new Map<number, AdRow>();
  for (const { key, slot = 0 } of listAdCandidates(rows, firstAfter, every)) {
    const decision = placed(key);
    if (decision) ads.set(decision.at, { kind: 'ad', key, slot, ad: decision.ad });
  }
  return rows.flatMap((row): CatalogListRow<T>[] => {
    const ad = ads.get(row.first);
    return ad ? [ad, row] : [row];
  });
}

/** One pass over the undecided places; true when any was decided. */
export function decideListAds(
  candidates: readonly ListAdCandidate[],
  decisions: Map<string, ListAdDecision>,
  viewport: ListAdViewport,
  take: () => NativeAd | null,
  mode: 'retry' | 'once',
  tally: ListAdTally = newListAdTally(),
): boolean {
  const { lastVisible, firstVisible = null } = viewport;
  const margin = Math.max(0, viewport.margin);
  const window = Math.max(0, viewport.window);
  const gap = Math.max(0, viewport.minGap ?? 0);
  const edge = lastVisible === null ? -Infinity : lastVisible + margin;
  // Seen up to 7, with a margin of 2 and a window of 8, positions 10 to 17 are open. Before
  // anything is seen, a window of 10 opens 0 to 9.
  const end = lastVisible === null ? window - 1 : edge + window;
  const above = firstVisible === null ? -Infinity : firstVisible - margin;
  let changed = false;

  const pending: { candidate: ListAdCandidate; index: number; at: number }[] = [];
  for (const candidate of candidates) {
    if (decisions.has(candidate.key)) continue;
    const positions = mode === 'once' ? positionsOf(candidate).slice(0, 1) : positionsOf(candidate);
    // The positions have to ascend, as the first one beyond the edge is taken. If none is left,
    // the index is -1, `at` is undefined and the place is skipped for good. An off-axis ad does
    // not slide and may appear on screen.
    const index = candidate.offAxis ? 0 : positions.findIndex((position) => position > edge);
    const at = positions[index];
    if (candidate.passed || at === undefined) {
      decisions.set(candidate.key, { kind: 'skipped' });
      changed = true;
    } else {
      pending.push({ candidate, index, at });
    }
  }

  // Off-axis ads take no room in the scroll direction, so they do not count for the gap.
  const placed = [...decisions.values()].flatMap((decision) =>
    decision.kind === 'ad' && !decision.offAxis ? [decision.at] : [],
  );
  const isFree = (position: number) => placed.every((other) => Math.abs(position - other) >= gap);

  // Sorted from the top down, so the first place beyond the window ends the pass for the rest too.
  for (const { candidate, ...chosen } of pending.sort((a, b) => a.at - b.at)) {
    let { index, at } = chosen;
    if (at > end) break;
    if (candidate.offAxis) {
      // Too far above the screen now, but left undecided, so it can still fill when the person
      // scrolls back.
      if (at < above) continue;
    } else if (gap > 0) {
      const positions = positionsOf(candidate);
      const free = positions.findIndex((position, place) => place >= index && isFree(position));
      const position = positions[free];
      // Nothing free within the window yet; the place stays open for a later pass.
      if (position === undefined || position > end) continue;
      index = free;
      at = position;
    }

    // Counted before asking, so the tally also shows places that were due and found no ad.
    tally.reached.add(candidate.key);
    // Asked for only once the position is settled: an ad taken here goes straight into the
    // decisions and cannot get lost.
    const ad = take();
    if (ad) {
      decisions.set(candidate.key, {
        kind: 'ad',
        ad,
        at,
        index,
        ...(candidate.offAxis && { offAxis: true }),
      });
      // Later candidates of this same pass have to keep their distance from it as well.
      if (!candidate.offAxis) placed.push(at);
      tally.filled += 1;
      if (index > 0) tally.slid += 1;
      changed = true;
    } else if (mode === 'once') {
      decisions.set(candidate.key, { kind: 'skipped' });
      changed = true;
    }
  }
  return changed;
}

type Snapshot = ReadonlyMap<string, ListAdDecision>;
export type ListAdStore = ReturnType<typeof createListAdStore>;

/** Owns the placed ads: each is destroyed exactly once, when its place goes away. */
export function createListAdStore() {
  const decisions = new Map<string, ListAdDecision>();
  const changed = createEvent();
  let published: Snapshot = new Map();
  let tally = newListAdTally();

  const publish = () => {
    // A fresh copy, because React compares snapshots by identity and would miss a change inside
    // the same map.
    published = new Map(decisions);
    changed.tell();
  };

  return {
    subscribe: changed.listen,
    snapshot: () => published,
    decide(
      candidates: readonly ListAdCandidate[],
      viewport: ListAdViewport,
      mode: 'retry' | 'once',
      take: () => NativeAd | null,
    ) {
      if (decideListAds(candidates, decisions, viewport, take, mode, tally)) publish();
    },
    tally: () => ({ reached: tally.reached.size, filled: tally.filled, slid: tally.slid }),
    dispose() {
      tally = newListAdTally();
      if (decisions.size === 0) return;
      const owned = [...decisions.values()];
      // Emptied before the ads are destroyed, so a second call finds nothing to destroy. The store
      // remains usable afterwards.
      decisions.clear();
      for (const decision of owned) if (decision.kind === 'ad') decision.ad.destroy();
      publish();
    },
  };
}

export function useListAdStore(): ListAdStore {
  const [store] = useState(createListAdStore);
  // `dispose` is handed over unbound, which works because the store's methods use no `this`.
  useEffect(() => store.dispose, [store]);
  return store;
}

export function useListAdSnapshot(store: ListAdStore): Snapshot {
  return useSyncExternalStore(store.subscribe, store.snapshot, store.snapshot);
}

/**
 * A decision keeps its identity from one snapshot to the next, so a component draws again only
 * when its own place changes.
 */
export function useListAdDecision(store: ListAdStore, key: string | null): ListAdDecision | undefined {
  const decision = () => (key === null ? undefined : store.snapshot().get(key));
  return useSyncExternalStore(store.subscribe, decision, decision);
}
