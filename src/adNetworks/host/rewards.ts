/*
 * Takes a person from the tap on a reward offer through nonce, ad and confirmation, and can load
 * an ad ahead of the tap. prepare() serves both ways, so a tap picks up what prepareAhead() began;
 * sessions wait in `prepared`, and those without a nonce yet in `preparing`. request() holds the
 * coordinator's screen throughout, while an Attempt limits the wait for the ad and a late watch
 * handles a reward confirmed after the result. follow() has to supply the units first, since
 * without one every request is refused.
 */
import { suppressNextAdArrival } from '../../ads/adGates';
import type { AdCoordinator } from '../../ads/coordinator';
import type { AdsHomeApp, AdSurface, RewardedKind } from '../../ads/placements';
import type { RewardedPhase } from '../../ads/RewardedOverlay';
import {
  LATE_CONFIRM_MS,
  mintRewardNonce,
  noteNoRewardedAd,
  noteRewardedFunnel,
  rewardedPrepAtTap,
  rewardIdentityAvailable,
  rewardStatus,
  runRewardedReset,
  TEST_UNIT_CONFIRM_WINDOW_MS,
  type NoRewardedAdReason,
  type RewardedShowOutcome,
} from '../../ads/rewardedResets';
import type { RewardedResetOptions, RewardedResetResult } from '../../ads/runtime';
import { setRewardedAdsAvailable } from '../../core/api/apiClient';
import { readDownloadDeviceToken } from '../../core/api/downloadDeviceToken';
import { logger } from '../../core/logger';
import { hasSession, ready, sessionCookieHeader } from '../../core/session/sessionCookie';
import { createStore } from '../../core/state/store';
import { currentAppState, onAppStateChange } from '../../device/appState';
import type { AdNetwork, RewardedSession } from '../network';
import { unloadedRewardedSession } from './rewardedSession';

/** From the tap to the ad; a person who wants a reward waits longer than one who wants to go on. */
export const REWARDED_SHOW_CEILING_MS = 20_000;
const QUIET_AFTER_REWARD_MS = 10_000;

type Unit = (kind: RewardedKind) => string | null;
type Preparing = { identity: string; session: Promise<RewardedSession | null> };

/** Shows rewarded ads. One for each kind may be loaded ahead, for one person and one nonce. */
export function createRewards(
  app: AdsHomeApp,
  network: Pick<AdNetwork, 'openReward' | 'isTestUnit'>,
  coordinator: AdCoordinator,
  surface: () => AdSurface,
) {
  const phase = createStore<RewardedPhase | null>(null);
  const prepared = new Map<RewardedKind, RewardedSession>();
  const preparing = new Map<RewardedKind, Preparing>();
  /** The unit of a kind, while its ads may be asked for. */
  let unitOf: Unit = () => null;

  function forget(kind: RewardedKind): void {
    // Removing the entry also tells a running open() that it isn't wanted, so it opens no ad when
    // its nonce arrives.
    preparing.delete(kind);
    prepared.get(kind)?.cancel();
    prepared.delete(kind);
  }

  async function prepare(kind: RewardedKind, unit: string): Promise<RewardedSession | null> {
    const identity = await rewardIdentity();
    // The unit may have been changed or withdrawn while the identity was read.
    if (identity === null || unitOf(kind) !== unit) return null;
    const known = prepared.get(kind);
    if (known?.fresh(Date.now(), identity)) return known;
    const running = preparing.get(kind);
    // A second caller for the same person joins the running preparation instead of minting another
    // nonce.
    if (running?.identity === identity) return running.session;

    forget(kind);
    // The object itself is the mark of this run: open() goes on only while the map still holds it.
    // It asks after its first await, when the entry has been set.
    const own: Preparing = {
      identity,
      session: open(kind, unit, identity, () => preparing.get(kind) === own),
    };
    preparing.set(kind, own);
    const done = () => {
      // A newer run may have taken the place, and its entry must stay.
      if (preparing.get(kind) === own) preparing.delete(kind);
    };
    // Passed for both results, so a failure is cleared away too and this branch leaves no
    // unhandled rejection; callers still get it from `own.session`.
    own.session.then(done, done);
    return own.session;
  }

  async function open(
    kind: RewardedKind,
    unit: string,
    identity: string,
    isWanted: () => boolean,
  ): Promise<RewardedSession | null> {
    const mint = await mintRewardNonce(kind);
    if (!isWanted()) return null;
    // The nonce is handed on without an ad and isn't kept in `prepared`, so the next preparation
    // starts anew.
    if (currentAppState() === 'background') return unloadedRewardedSession(mint, identity);
    const session = network.openReward({ unit, kind, mint, identity });
    prepared.set(kind, session);
    return session;
  }

  function prepareAhead(kind: RewardedKind): void {
    const unit = unitOf(kind);
    if (unit === null) return;
    prepare(kind, unit).catch((error: unknown) => {
      logger.warn('ADS', 'rewarded ad could not be prepared', error);
    });
  }

  function refuse(kind: RewardedKind, reason: NoRewardedAdReason): RewardedResetResult {
    noteNoRewardedAd(kind, reason);
    noteRewardedFunnel(app, kind, 'no_ad', reason);
    return { kind: 'no_ad' };
  }

  async function request(kind: RewardedKind, options?: RewardedResetOptions): Promise<RewardedResetResult> {
    // Noted before the first await, so that it tells how far the preparation was at the tap
    // itself.
    noteRewardedFunnel(app, kind, 'tapped', rewardedPrepAtTap(prepared.get(kind), preparing.has(kind)));
    const unit = unitOf(kind);
    if (unit === null || !(await rewardIdentityAvailable())) return refuse(kind, 'not_ready');
    // Taken last, after the checks that can refuse. From here on the screen is held until the
    // `finally` below gives it back.
    if (!coordinator.tryAcquire('rewarded')) return refuse(kind, 'busy');

    // On the player surface the phase store stays as it is, so nothing that follows it hears of
    // this request.
    const overlay = surface() !== 'player';
    const setPhase = (next: RewardedPhase | null) => {
      if (overlay) phase.set(next);
    };
    setPhase('loading');
    const attempt = startAttempt();
    // The identity is passed as a function, because the session is only taken later, in mintNonce.
    const late = watchLateReward(() => attempt.session()?.identity, options);
    try {
      const result = await runRewardedReset(kind, {
        async mintNonce() {
          const session = await prepare(kind, unit);
          if (!session) throw new Error('no identity for a rewarded reset');
          // A tap uses a session once.
          prepared.delete(kind);
          // If the attempt gave up while the nonce was on its way, this cancels the session at
          // once.
          attempt.take(session);
          return session;
        },
        showRewarded: () => show(kind, attempt),
        status: rewardStatus,
        sleep: (ms) => new Promise((resolve) => setTimeout(resolve, ms)),
        now: Date.now,
        onPhase: setPhase,
        confirmWindowMs: network.isTestUnit?.(unit) ? TEST_UNIT_CONFIRM_WINDOW_MS : undefined,
        onLateApplied: late.onApplied,
        lateSignal: late.signal,
      });
      // Only after a timeout can a late reward still be told; any other result ends the watch
      // here.
      if (result.kind === 'timeout') late.stayFor(LATE_CONFIRM_MS);
      else late.end();
      if (result.kind === 'applied') suppressNextAdArrival(QUIET_AFTER_REWARD_MS, false);
      const ended = ['not_watched', 'no_ad', 'not_confirmed'].includes(result.kind);
      // The session was used up by this tap, so the next ad is loaded right away. After 'applied'
      // or 'timeout' nothing is loaded ahead.
      if (kind === 'DOWNLOAD' && ended) prepareAhead(kind);
      return result;
    } finally {
      attempt.end();
      setPhase(null);
      coordinator.release('rewarded');
    }
  }

  async function show(kind: RewardedKind, attempt: Attempt): Promise<RewardedShowOutcome> {
    let shown = false;
    const noteShown = () => {
      if (!shown) noteRewardedFunnel(app, kind, 'shown');
      shown = true;
      attempt.noteShown();
    };
    const session = attempt.session();
    // Giving up may have come before the session did, so both are asked.
    const outcome = session && !attempt.gaveUp() ? await session.show(noteShown) : 'no_ad';
    if (outcome === 'no_ad') {
      // Who left the app gets 'closed', and no missing ad is noted; only the ceiling and failed
      // loads count as 'no_ad'.
      if (attempt.gaveUp() === 'background') return 'closed';
      refuse(kind, attempt.gaveUp() ? 'ceiling' : 'load_failed');
      return outcome;
    }
    // An outcome other than 'no_ad' counts as shown even if the opened callback never came; a
    // second call adds no second entry.
    noteShown();
    if (outcome === 'earned') noteRewardedFunnel(app, kind, 'earned');
    return outcome;
  }

  const kinds = ['DOWNLOAD', 'DOWNLOAD_BONUS'] as const;

  return {
    phase,
    request,
    prepareAhead,
    noteOffer: (kind: RewardedKind) => noteRewardedFunnel(app, kind, 'offered'),
    follow(next: Unit) {
      unitOf = next;
      // A kind that lost its unit loses its loaded ad and its running preparation too.
      for (const kind of kinds) if (next(kind) === null) forget(kind);
    },
    forgetAll: () => kinds.forEach(forget),
  };
}

type Attempt = ReturnType<typeof startAttempt>;

/** Gives up when the ad doesn't come in time, or the person leaves before it came. */
function startAttempt() {
  let session: RewardedSession | null = null;
  let shown = false;
  let gaveUp: 'ceiling' | 'background' | null = null;
  const giveUp = (why: 'ceiling' | 'background') => {
    // Once the session is presenting, its own limits take over, even before the ad has opened.
    // Otherwise the first reason stands and later ones are ignored.
    if (shown || gaveUp || session?.presenting()) return;
    gaveUp = why;
    session?.cancel();
  };
  const timer = setTimeout(giveUp, REWARDED_SHOW_CEILING_MS, 'ceiling');
  const stopState = onAppStateChange((state) => {
    if (state === 'background') giveUp('background');
  });
  return {
    session: () => session,
    take(next: RewardedSession) {
      session = next;
      // There was no session to cancel when the attempt gave up, so it is done on arrival.
      if (gaveUp) next.cancel();
    },
    noteShown() {
      shown = true;
    },
    gaveUp: () => gaveUp,
    end() {
      clearTimeout(timer);
      stopState();
    },
  };
}

/** A reward may arrive after the app stopped waiting for it; it is told while the same person still looks. */
function watchLateReward(
  identity: () => string | undefined,
  { signal, onLateApplied }: RewardedResetOptions = {},
) {
  const watch = new AbortController();
  let stopState = () => {};
  let timer: ReturnType<typeof setTimeout> | undefined;
  // May run several times, from the timer, the caller's signal, the background or the request;
  // repeating it changes nothing.
  const end = () => {
    clearTimeout(timer);
    stopState();
    signal?.removeEventListener('abort', end);
    watch.abort();
  };
  // A signal that is already aborted sends no more events, so it has to be asked first.
  if (signal?.aborted) end();
  else signal?.addEventListener('abort', end);

  return {
    signal: watch.signal,
    onApplied:
      onLateApplied &&
      (async () => {
        try {
          const now = await rewardIdentity();
          // Both are checked after the wait: the watch may have ended meanwhile, or someone else
          // may have logged in since the ad was taken.
          if (!watch.signal.aborted && now === identity()) onLateApplied();
        } catch (error) {
          logger.warn('ADS', 'rewarded reset: late grant not handed on', error);
        } finally {
          end();
        }
      }),
    end,
    stayFor(ms: number) {
      if (watch.signal.aborted) return;
      // Without a callback, or with the app in the background, there is no one to tell, so the
      // watch ends now.
      if (!onLateApplied || currentAppState() === 'background') {
        end();
        return;
      }
      timer = setTimeout(end, ms);
      stopState = onAppStateChange((state) => {
        if (state === 'background') end();
      });
    },
  };
}

/** Who would be credited now: an ad that was loaded for one is never shown to another. */
async function rewardIdentity(): Promise<string | null> {
  await ready();
  const token = await readDownloadDeviceToken();
  // Cookie and token both count, so a change in either makes another identity. With only a token
  // 't' it is '|t'; with neither a session nor a token it is null, and no ad is prepared.
  return hasSession() || token !== null ? `${sessionCookieHeader() ?? ''}|${token ?? ''}` : null;
}

/** Tells the backend whether it may offer a reset. The answer takes back what is still being found out. */
export function offerRewards(isReady: boolean): () => void {
  let current = true;
  const offer = (available: boolean) => {
    // An answer that comes after the returned function was called is dropped, so it can't
    // overwrite a newer offer.
    if (current) setRewardedAdsAvailable(available);
  };
  if (!isReady) offer(false);
  else {
    rewardIdentityAvailable().then(offer, (error: unknown) => {
      logger.warn('ADS', 'reward identity unreadable; no reset offered', error);
      offer(false);
    });
  }
  return () => {
    current = false;
  };
}
