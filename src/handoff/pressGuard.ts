import {
  markActionGated,
  PRE_PRESENT_TIMEOUT_MS,
  routeMoveCount,
  runAfterAd,
  takeActionGated,
} from '../ads/adGates';
import { AD_WAIT_CAP_MS } from '../ads/interstitialRouter';
import { adsRuntimeMounted } from '../ads/runtime';
import { toBareCatalogRef } from '../core/catalogRefs';
import { breadcrumb, logger } from '../core/logger';
import { createStore, useStore } from '../core/state/store';
import {
  currentViewer,
  PROBE_LINK_TTL_MS,
  PROBE_TOTAL_MS,
  probeHandoff,
  type ProbeAnswer,
} from './pressProbe';

/** From a press on "get" to the hand-off screen: one press at a time, and none that stays busy for good. */

export const RECORD_TARGET = 'android-lumora';
export const GUARD_GRACE_MS = 2_000;
export const AD_STEP_GUARD_MS = AD_WAIT_CAP_MS + PRE_PRESENT_TIMEOUT_MS + 2_000;

const ACTION = 'handoff';

const probing = createStore<string | null>(null);
let latestPress = 0;
let guard: ReturnType<typeof setTimeout> | undefined;
const verdicts = new Map<string, { verdict: ProbeAnswer; at: number; viewer: string }>();

const keyOf = (ref: string) => toBareCatalogRef(ref) ?? ref;

/** The title whose press is being worked on. */
export function useHandoffProbing(): string | null {
  return useStore(probing);
}

/** Leads to the hand-off screen unless another press is on its way. `navigate` answers false when it did not go. */
export function openHandoff(ref: string, navigate: () => unknown): void {
  if (probing.get() !== null) return;
  if (!adsRuntimeMounted()) {
    runAfterAd(ACTION, navigate);
    return;
  }
  latestPress += 1;
  void workOn({ number: latestPress, ref, moves: routeMoveCount(), navigate, timedOut: false });
}

type Press = { number: number; ref: string; moves: number; navigate: () => unknown; timedOut: boolean };

async function workOn(press: Press): Promise<void> {
  const isCurrent = () => press.number === latestPress;
  const release = (trace = 'press guard released') => {
    if (!isCurrent()) return;
    clearTimeout(guard);
    if (probing.get() === null) return;
    probing.set(null);
    breadcrumb('HandoffProbe', trace);
  };
  const releaseAfter = (ms: number, message: string, onRelease = () => {}) => {
    clearTimeout(guard);
    guard = setTimeout(() => {
      if (!isCurrent() || probing.get() === null) return;
      onRelease();
      logger.warn('HandoffProbe', message);
      probing.set(null);
    }, ms);
  };

  probing.set(press.ref);
  breadcrumb('HandoffProbe', 'press guard set');
  releaseAfter(PROBE_TOTAL_MS + GUARD_GRACE_MS, 'press guard outlived its probe; released', () => {
    press.timedOut = true;
  });

  let verdict: ProbeAnswer = 'allowed';
  try {
    verdict = await probeHandoff(press.ref);
  } catch (error) {
    logger.warn('HandoffProbe', 'press probe rejected; failing open', { error });
  }
  if (press.timedOut || !isCurrent()) return;

  try {
    verdicts.set(keyOf(press.ref), { verdict, at: Date.now(), viewer: currentViewer() });
    // The person went elsewhere meanwhile: nobody is pulled back.
    if (routeMoveCount() !== press.moves) return release();
    if (verdict === 'refused') {
      release();
      // The way there has no ad, and neither has the arrival.
      markActionGated(ACTION);
      if (press.navigate() === false) takeActionGated(ACTION);
      return;
    }
    releaseAfter(AD_STEP_GUARD_MS, 'press guard outlived its ad step; released');
    const go = () => {
      release();
      return routeMoveCount() === press.moves && press.navigate();
    };
    if (!runAfterAd(ACTION, go, undefined, () => release('press wait cancelled'))) release();
  } catch (error) {
    logger.warn('HandoffProbe', 'press chain threw; guard released', { error });
    release();
  }
}

/** Runs `ready` once the title's press was allowed; an arrival by another road is asked about first. */
export function readyAfterProbe(ref: string | undefined, ready: () => void): void {
  if (!ref) return ready();
  const known = verdicts.get(keyOf(ref));
  if (known && Date.now() - known.at < PROBE_LINK_TTL_MS && known.viewer === currentViewer()) {
    if (known.verdict === 'allowed') ready();
    return;
  }
  void probeHandoff(ref).then((verdict) => {
    if (verdict === 'allowed') ready();
  });
}
