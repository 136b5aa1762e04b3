/*
 * Turns a press on a hand-off screen into a download link and passes it to a download manager, the
 * browser or the clipboard. A press first takes the lock of its key, then reuses a held link or
 * mints one, waits for an ad if one is owed, and only then acts. Progress goes into one store as a
 * phase for each key, and phaseIn reads it against the store's tick. What a probe learned
 * beforehand seeds the first phase. After leave nothing is written to the store until open is
 * called.
 */
import { awaitAdBefore } from '../ads/adGates';
import { noteReviewMoment } from '../chrome/review/reviewPrompt';
import { ApiError, errorMessage, isAbortError } from '../core/errors';
import { logger } from '../core/logger';
import { createStore } from '../core/state/store';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import {
  DOWNLOAD_CAP_REACHED_CODE,
  DOWNLOAD_UNAVAILABLE_CODE,
  mintDownloadLink,
  type DownloadEntitlement,
} from './downloadLinks';
import { copyLink, filenameFromLink, openInBrowser, sendToManager } from './downloadManager';
import {
  clearPressVerdict,
  dropProbeLink,
  noteAllowance,
  peekPressVerdict,
  peekProbeLink,
} from './pressProbe';

/** The links of one hand-off screen: minted when an action needs one, kept while they live, and acted on. */

export const BROWSER_MIN_LIFETIME_MS = 4 * 60 * 60_000;
/**
 * The timer fires this much after a link's end, so that the tick it sets is not a moment too early
 * for phaseIn to see the link as over.
 */
const EXPIRY_SLACK_MS = 50;
/**
 * Timers commonly keep their delay in 32 signed bits, about 2,147,483,647 ms, and a longer one
 * would fire at once. For a link that lives longer the timer fires early, moves the tick and is
 * armed again.
 */
const LONGEST_TIMER_MS = 2_000_000_000;

export type HandoffLinkAction = 'send' | 'browser' | 'copy';

/**
 * The expired phase is stored only when a link is over on arrival; otherwise phaseIn derives it
 * from ready.
 */
export type HandoffLinkPhase =
  | { kind: 'idle' }
  | { kind: 'minting'; action: HandoffLinkAction | 'refresh' }
  | { kind: 'opening'; expiresAt: number; action: HandoffLinkAction }
  | { kind: 'ready'; expiresAt: number; actionError?: string }
  | { kind: 'expired' }
  | { kind: 'unavailable' }
  | { kind: 'failed'; message: string; error: unknown }
  | { kind: 'capped'; message: string; rewardedResetAvailable?: true };

export type HandoffLinkTarget = { contentItemId: string; contentVideoId?: string };
export type HandoffAllowance = { remaining: number; cap: number; bonusAvailable: boolean };
export type HeldLink = { url: string; expiresAt: number };

/** How far the backend's clock is ahead of this device's. */
export function serverClockOffset(dateHeader: string | null, receivedAt: number): number {
  // A missing or unreadable header gives NaN and so an offset of 0, which takes both clocks as
  // equal.
  const serverTime = Date.parse(dateHeader ?? '');
  return Number.isFinite(serverTime) ? serverTime - receivedAt : 0;
}

/** The moment on this device's clock at which a link ends; 0 when the backend's text is no time. */
function deviceExpiry(expiresAt: string, dateHeader: string | null, receivedAt: number): number {
  // With the server 40 s ahead, a link that ends at 100 s on its clock ends at 60 s on this one.
  // The fallback 0 lies in the past, so such a link counts as over.
  const expiry = Date.parse(expiresAt);
  return Number.isFinite(expiry) ? expiry - serverClockOffset(dateHeader, receivedAt) : 0;
}

/** The browser is to show the file, not to save it. */
export function withoutDownloadFlag(url: string): string {
  // The fragment is cut off first, because a question mark inside it starts no query. The pieces
  // are filtered as plain text, so the escapes and the order of the others stay as they were.
  const hash = url.indexOf('#');
  const fragment = hash < 0 ? '' : url.slice(hash);
  const plain = hash < 0 ? url : url.slice(0, hash);
  const question = plain.indexOf('?');
  if (question < 0) return url;
  const pieces = plain
    .slice(question + 1)
    .split('&')
    .filter((piece) => piece !== '' && piece.split('=', 1)[0] !== 'dl');
  return plain.slice(0, question) + (pieces.length > 0 ? `?${pieces.join('&')}` : '') + fragment;
}

export type HandoffScreenWays = { locale: LocaleCode; onNoManager: () => void; onCopied: () => void };

export type HandoffLinksState = {
  phases: ReadonlyMap<string, HandoffLinkPhase>;
  allowance: HandoffAllowance | null;
  /** The moment up to which expiries were noticed. */
  tick: number;
};

export type HandoffLinkController = ReturnType<typeof createHandoffLinks>;

const IDLE: HandoffLinkPhase = { kind: 'idle' };

export function phaseIn({ phases, tick }: HandoffLinksState, key: string): HandoffLinkPhase {
  // The map keeps saying ready and only the tick moves: a link ending at 5000 is ready at tick
  // 4999 and expired at 5000. A key that was never used reads as idle.
  const phase = phases.get(key) ?? IDLE;
  return phase.kind === 'ready' && phase.expiresAt <= tick ? { kind: 'expired' } : phase;
}

function cappedPhase(error: unknown, locale: LocaleCode, rewardedResetAvailable: boolean): HandoffLinkPhase {
  const message = errorMessage(error, locale);
  return { kind: 'capped', message, ...(rewardedResetAvailable && { rewardedResetAvailable: true }) };
}

/**
 * The ways are a function so that each use gets the screen's current locale and callbacks. Without
 * a contentItemId nothing is seeded and no ad is ever owed.
 */
export function createHandoffLinks(ways: () => HandoffScreenWays, contentItemId?: string) {
  const held = new Map<string, HeldLink>();
  const inFlight = new Set<string>();
  const counted = new Set<string>();
  const renewedForBrowser = new Set<string>();
  let requests = new AbortController();
  let isOpen = true;
  let adOwed = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  // Has to come after the variables above: seed already writes to held and adOwed while the store
  // is being created.
  const state = createStore<HandoffLinksState>({ phases: seed(), allowance: null, tick: 0 });

  function seed(): Map<string, HandoffLinkPhase> {
    const phases = new Map<string, HandoffLinkPhase>();
    if (!contentItemId) return phases;
    const key = `${contentItemId}:best`;
    // A refusal goes before a granted link. Both belong to the title's ":best" key, so the screen
    // must use the same form to find them.
    const refused = peekPressVerdict(contentItemId);
    if (refused) {
      // The refused press came here without its ad.
      adOwed = true;
      return phases.set(key, cappedPhase(refused.error, ways().locale, refused.rewardedResetAvailable));
    }
    const granted = peekProbeLink(contentItemId);
    if (!granted) return phases;
    const { url, expiresAt: written } = granted.response.link;
    const expiresAt = deviceExpiry(written, granted.dateHeader, granted.receivedAt);
    // A probe's link that has ended meanwhile is ignored and the key stays idle. For a live one no
    // timer is armed yet; open or the first change does that.
    if (expiresAt <= Date.now()) return phases;
    held.set(key, { url, expiresAt });
    return phases.set(key, { kind: 'ready', expiresAt });
  }

  const change = (part: Partial<HandoffLinksState>) => {
    // Answers that arrive after leave are dropped here. Each accepted change arms the timer anew,
    // as the earliest end may have moved.
    if (!isOpen) return;
    state.set({ ...state.get(), ...part });
    armExpiry();
  };
  const setPhase = (key: string, phase: HandoffLinkPhase) =>
    change({ phases: new Map(state.get().phases).set(key, phase) });

  /** One timer for all links, aimed at the first that ends. */
  function armExpiry(): void {
    clearTimeout(timer);
    const { phases, tick } = state.get();
    // Ends at or before the tick are left out. Otherwise a link that is over would set the timer
    // again every 50 ms.
    const ends = [...phases.values()].flatMap((phase) =>
      phase.kind === 'ready' && phase.expiresAt > tick ? [phase.expiresAt] : [],
    );
    if (ends.length === 0) return;
    // An end 10 s away gives 10,050 ms, one that has already passed gives 50.
    const wait = Math.max(0, Math.min(...ends) - Date.now()) + EXPIRY_SLACK_MS;
    timer = setTimeout(() => change({ tick: Date.now() }), Math.min(LONGEST_TIMER_MS, wait));
  }

  function noteEntitlement({ remainingToday, dailyCap, rewardedBonusAvailable }: DownloadEntitlement): void {
    // Without both numbers the allowance known so far stays.
    if (remainingToday === undefined || dailyCap === undefined) return;
    change({
      allowance: {
        remaining: remainingToday,
        cap: dailyCap,
        bonusAvailable: rewardedBonusAvailable === true,
      },
    });
  }

  async function mint(
    key: string,
    { contentItemId: item, contentVideoId }: HandoffLinkTarget,
    action: HandoffLinkAction | 'refresh',
  ): Promise<HeldLink | null> {
    // Failures end as a phase and a null result, so callers need not catch them.
    setPhase(key, { kind: 'minting', action });
    let dateHeader: string | null = null;
    // The parsed result does not carry the response's headers, so the server's time is picked up
    // here for the expiry.
    const onResponse = ({ headers }: Response) => {
      dateHeader = headers.get('Date');
    };
    try {
      const { link, entitlement } = await mintDownloadLink(item, contentVideoId, {
        signal: requests.signal,
        onResponse,
      });
      // These notes come before the check for an open screen because the backend has granted the
      // link even if nobody waits for it now. The probe's own link is dropped only for a mint
      // without contentVideoId, the kind that seed would reuse.
      clearPressVerdict(item);
      if (!contentVideoId) dropProbeLink(item);
      if (entitlement?.remainingToday !== undefined) void noteAllowance(entitlement.remainingToday);
      if (!isOpen) return null;
      if (entitlement) noteEntitlement(entitlement);
      const now = Date.now();
      const minted = { url: link.url, expiresAt: deviceExpiry(link.expiresAt, dateHeader, now) };
      const isValid = minted.expiresAt > now;
      held.set(key, minted);
      setPhase(key, isValid ? { kind: 'ready', expiresAt: minted.expiresAt } : { kind: 'expired' });
      return isValid ? minted : null;
    } catch (error) {
      setPhase(key, failedPhase(error));
      return null;
    }
  }

  function failedPhase(error: unknown): HandoffLinkPhase {
    // Requests are aborted by leave. If the screen is open again before the rejection arrives, the
    // key goes back to idle instead of showing an error.
    if (isAbortError(error)) return IDLE;
    const { locale } = ways();
    if (error instanceof ApiError && error.status === 404 && error.errorCode === DOWNLOAD_UNAVAILABLE_CODE) {
      return { kind: 'unavailable' };
    }
    if (error instanceof ApiError && error.status === 409 && error.errorCode === DOWNLOAD_CAP_REACHED_CODE) {
      // Passes on that nothing is left today, the counterpart of the number noted after a
      // successful mint.
      void noteAllowance(0);
      return cappedPhase(error, locale, error.metadata?.rewardedResetAvailable === true);
    }
    logger.warn('HandoffLinks', 'link mint failed', { error });
    return { kind: 'failed', message: errorMessage(error, locale), error };
  }

  /** The link to act on, and whether it was minted for this very action. */
  async function linkFor(key: string, target: HandoffLinkTarget, action: HandoffLinkAction) {
    const known = held.get(key);
    if (!known || known.expiresAt <= Date.now()) {
      held.delete(key);
      return { link: await mint(key, target, action), fresh: true };
    }
    // A link with 3 h left is renewed before it goes to the browser, one with 5 h is used as it
    // is. The key is marked before the mint, so even a failed renewal is not tried again.
    const short = known.expiresAt - Date.now() < BROWSER_MIN_LIFETIME_MS;
    if (action !== 'browser' || !short || renewedForBrowser.has(key)) return { link: known, fresh: false };

    renewedForBrowser.add(key);
    held.delete(key);
    const renewed = await mint(key, target, 'browser');
    // Past this line the renewal has failed while the old link still works. It is put back, and
    // its ready phase overwrites the failure that mint has just written. A renewal never counts as
    // fresh, so it costs no ad.
    if (renewed || !isOpen || known.expiresAt <= Date.now()) return { link: renewed, fresh: false };
    held.set(key, known);
    setPhase(key, { kind: 'ready', expiresAt: known.expiresAt });
    return { link: known, fresh: false };
  }

  // The flag remembers what seed found; the verdict is asked as well, because a probe may store
  // one later.
  const isAdOwed = () => adOwed || (contentItemId !== undefined && peekPressVerdict(contentItemId) !== null);

  function countReviewMoment(key: string): void {
    // Counts once for each key, whether the link was sent, opened or copied.
    if (counted.has(key)) return;
    counted.add(key);
    noteReviewMoment('handoff');
  }

  async function act(key: string, url: string, action: HandoffLinkAction): Promise<void> {
    if (action === 'send') {
      // With the outcome "none" no manager took the link: nothing is counted, and the screen is
      // told if it is still open. A rejection from any of the three ways is left to run.
      const outcome = await sendToManager(url, { filename: filenameFromLink(url), implicitView: false });
      if (outcome !== 'none') countReviewMoment(key);
      else if (isOpen) ways().onNoManager();
    } else if (action === 'browser') {
      await openInBrowser(withoutDownloadFlag(url));
      countReviewMoment(key);
    } else {
      await copyLink(url);
      countReviewMoment(key);
      if (isOpen) ways().onCopied();
    }
  }

  /** One at a time for each key: a second press does nothing. */
  async function alone(key: string, work: () => Promise<void>): Promise<void> {
    if (inFlight.has(key)) return;
    // The key is taken before the first await, so two presses in the same tick cannot both pass.
    // The finally block frees it even if the work rejects; otherwise the key would stay dead.
    inFlight.add(key);
    try {
      await work();
    } finally {
      inFlight.delete(key);
    }
  }

  return {
    state,
    run: (key: string, target: HandoffLinkTarget, action: HandoffLinkAction) =>
      alone(key, async () => {
        // Asked before the mint, which clears the verdict that tells.
        const owesAd = isAdOwed();
        const { link, fresh } = await linkFor(key, target, action);
        // When there is no link, mint has already set the phase that says why. A link that arrives
        // after leave is not acted on.
        if (!link || !isOpen) return;
        const { expiresAt } = link;
        // Only a newly minted link waits for the ad; a held one goes out at once. The flag falls
        // before the wait, so that another key does not play the same ad again.
        if (fresh && owesAd) {
          adOwed = false;
          setPhase(key, { kind: 'opening', expiresAt, action });
          await awaitAdBefore('handoff');
          // The screen can be left while the ad plays, so it is checked again.
          if (!isOpen) return;
        }
        try {
          await act(key, link.url, action);
          setPhase(key, { kind: 'ready', expiresAt });
        } catch (error) {
          logger.warn('HandoffLinks', 'the link did not leave the app', { error });
          // The link is still held and ready, so the next press tries again without a mint.
          setPhase(key, { kind: 'ready', expiresAt, actionError: t(ways().locale, 'errors.unexpected') });
        }
      }),
    refresh: (key: string, target: HandoffLinkTarget) =>
      alone(key, async () => {
        // Dropping the held link first forces a mint. Success settles the ad flag without playing
        // anything; a failure leaves it as it was.
        held.delete(key);
        if (await mint(key, target, 'refresh')) adOwed = false;
      }),
    async playOwedAd(): Promise<void> {
      if (!isAdOwed()) return;
      // Both signs of an owed ad are cleared before the wait, so a second call meanwhile finds
      // nothing owed.
      adOwed = false;
      if (contentItemId) clearPressVerdict(contentItemId);
      await awaitAdBefore('handoff');
    },
    // Changes only the local count and asks no backend: 0 of 3 becomes 1 of 3, and the bonus is no
    // longer offered until an entitlement says otherwise. An unknown allowance stays unknown.
    grantBonus(): void {
      const { allowance } = state.get();
      if (!allowance) return;
      change({ allowance: { ...allowance, remaining: allowance.remaining + 1, bonusAvailable: false } });
    },
    /** Also after a `leave`: a screen may be shown again with what it knew. */
    open(): void {
      isOpen = true;
      // An aborted controller cannot be used again, and with the old one each new mint would fail
      // at once. The timer is armed again because leave stopped it.
      if (requests.signal.aborted) requests = new AbortController();
      armExpiry();
    },
    leave(): void {
      // Falls before the abort, so that nothing the abort sets off can write a phase.
      isOpen = false;
      requests.abort();
      // The phases stay while the links go: a key may still read as ready after open, and its next
      // press mints anew.
      held.clear();
      clearTimeout(timer);
    },
  };
}
