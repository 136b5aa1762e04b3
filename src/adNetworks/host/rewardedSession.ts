/*
 * Runs one rewarded ad from loading to its outcome, for one nonce and one identity. Loading begins
 * when the session opens, and show() waits for it to settle, checks that an ad may be shown now
 * and then presents it. The network speaks through one callback: load events move `state`, and the
 * rest go to `showing`, which is set only while the ad is being presented. Finishing and
 * cancelling both go through spend(), after which the session can't show again.
 */
import { consentFormOnScreen, FULL_SCREEN_WATCHDOG_MS } from '../../ads/coordinator';
import type { RewardedShowOutcome, RewardNonce } from '../../ads/rewardedResets';
import { logger } from '../../core/logger';
import { currentAppState } from '../../device/appState';
import type { RewardedSession } from '../network';

/** A nonce must outlive the ad that carries it. */
export const REPREPARE_BEFORE_EXPIRY_MS = 120_000;
export const REWARDED_LOAD_RETRY_MS = 3_000;
export const REWARDED_PRE_PRESENT_MS = 8_000;
const NONCE_LIFE_MS = 600_000;

export type RewardedAdEvent =
  | { type: 'loaded' | 'opened' | 'rewarded' | 'closed' }
  | { type: 'load_failed' | 'show_failed'; error: unknown };

/** One ad of a network. It has begun to load. */
export type RewardedAd = {
  show(): unknown;
  /** From then on it tells nothing more. */
  release(): void;
  /** Whether it is still there: some networks lend one ad to several sessions. */
  isReady?(): Promise<boolean>;
};

type Order = {
  mint: RewardNonce;
  identity: string;
  now?: number;
  /** What the log calls the ad. */
  name: string;
  request: (tell: (event: RewardedAdEvent) => void) => RewardedAd;
};

/**
 * Without an expiry, a nonce that came at 1_000 is taken to end at 601_000.
 */
const expiryOf = ({ expiresAt }: RewardNonce, now: number) => expiresAt ?? now + NONCE_LIFE_MS;

/** One rewarded ad for one nonce. Every failure ends in an outcome: only the backend knows whether a reward was earned. */
export function openRewardedSession({
  mint,
  identity,
  now = Date.now(),
  name,
  request,
}: Order): RewardedSession {
  const expiresAt = expiryOf(mint, now);
  let state: 'loading' | 'loaded' | 'failed' = 'loading';
  let spent = false;
  let retried = false;
  let retry: ReturnType<typeof setTimeout> | undefined;
  let ad: RewardedAd | null = null;
  let whenSettled = () => {};
  /** What hears the ad while it is on screen. */
  let showing: ((event: RewardedAdEvent) => void) | null = null;

  function settle(next: 'loaded' | 'failed'): void {
    state = next;
    whenSettled();
  }

  function load(): void {
    // After a failed load this ad has been released before, so release() must bear a second call.
    ad?.release();
    ad = request((event) => {
      // Load events count only while loading; a late one reaches `showing`, if there is one, and
      // changes nothing there.
      if (event.type === 'loaded' && state === 'loading') settle('loaded');
      else if (event.type === 'load_failed' && state === 'loading') loadFailed(event.error);
      else showing?.(event);
    });
  }

  function loadFailed(error: unknown): void {
    if (retried) {
      logger.warn('ADS', `${name} failed to load`, error);
      settle('failed');
      return;
    }
    retried = true;
    logger.warn('ADS', `${name} failed to load; retrying once`, error);
    ad?.release();
    // The state stays 'loading' during the pause, so a waiting show() goes on waiting for the
    // second try.
    retry = setTimeout(load, REWARDED_LOAD_RETRY_MS);
  }

  const loadSettled = () =>
    new Promise<void>((resolve) => {
      if (state === 'loading') whenSettled = resolve;
      else resolve();
    });
  const mayShow = () =>
    !spent && state === 'loaded' && !consentFormOnScreen() && currentAppState() !== 'background';

  function spend(): void {
    if (spent) return;
    spent = true;
    clearTimeout(retry);
    // Wakes a show() that waits for the load; it then finds the session spent and returns 'no_ad'.
    if (state === 'loading') settle('failed');
    ad?.release();
  }

  function present(onOpened?: () => void): Promise<RewardedShowOutcome> {
    return new Promise((resolve) => {
      let opened = false;
      let earned = false;
      const finish = (outcome: RewardedShowOutcome) => {
        // `showing` also marks that no outcome has been given, so the first one wins and later
        // events do nothing.
        if (!showing) return;
        showing = null;
        clearTimeout(watchdog);
        clearTimeout(bound);
        spend();
        resolve(outcome);
      };
      // A failure after opening gives 'closed' even when the reward was told; only a close or the
      // watchdog can give 'earned'.
      const seen = () => (opened ? 'closed' : 'no_ad');
      const watchdog = setTimeout(() => finish(earned ? 'earned' : seen()), FULL_SCREEN_WATCHDOG_MS);
      // The ad has 8 seconds to open. After that only the watchdog bounds it.
      const bound = setTimeout(finish, REWARDED_PRE_PRESENT_MS, 'no_ad');

      showing = (event) => {
        if (event.type === 'rewarded') earned = true;
        if (event.type === 'opened') {
          opened = true;
          clearTimeout(bound);
          onOpened?.();
        }
        if (event.type === 'closed') finish(earned ? 'earned' : 'closed');
        if (event.type === 'show_failed') {
          logger.warn('ADS', `${name} failed while showing`, event.error);
          finish(seen());
        }
      };
      // The async wrapper turns an error thrown straight from show() into a rejection, so both
      // kinds are caught below.
      const show = async () => ad?.show();
      show().catch((error: unknown) => {
        logger.warn('ADS', `${name} failed to present`, error);
        finish(seen());
      });
    });
  }

  load();
  return {
    nonce: mint.nonce,
    expiresAt,
    identity,
    state: () => state,
    presenting: () => showing !== null,
    // With an expiry at 600_000 the last fresh moment is 479_999. A session that is still loading
    // counts as fresh.
    fresh: (at, owner) =>
      !spent && state !== 'failed' && owner === identity && at < expiresAt - REPREPARE_BEFORE_EXPIRY_MS,
    cancel: spend,
    async show(onOpened) {
      await loadSettled();
      if (!mayShow()) return 'no_ad';
      // `spent` is asked after the wait, because a session cancelled meanwhile must not load
      // another ad.
      if (ad?.isReady && !(await ad.isReady()) && !spent) {
        state = 'loading';
        // The replacement gets a retry of its own, whatever the first load used up.
        retried = false;
        load();
        await loadSettled();
      }
      return mayShow() ? present(onOpened) : 'no_ad';
    },
  };
}

/** For a nonce that came when no ad could be shown any more. */
export function unloadedRewardedSession(
  mint: RewardNonce,
  identity: string,
  now = Date.now(),
): RewardedSession {
  return {
    nonce: mint.nonce,
    expiresAt: expiryOf(mint, now),
    identity,
    state: () => 'failed',
    presenting: () => false,
    fresh: () => false,
    show: async () => 'no_ad',
    cancel: () => {},
  };
}
