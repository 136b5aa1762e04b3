import {
  registerOnAccountSuspended,
  registerOnForcedAction,
  registerOnIpBlocked,
  registerOnUnauthorized,
  resetAccountSuspendedGuard,
  resetForcedActionGuard,
  resetIpBlockedGuard,
  resetUnauthorizedGuard,
} from '../core/api/accessGuards';
import {
  ApiError,
  FORCED_ACTION_CODES,
  isAbortError,
  isTransientFailure,
  SessionPersistenceError,
} from '../core/errors';
import { logger } from '../core/logger';
import { forcedActionTarget, localePath, ROUTES } from '../core/routes/routePaths';
import type { AuthContextValue, AuthState } from '../core/session/authContext';
import { endTurn, letIn } from '../core/session/holder';
import { memberNeeded } from '../core/session/memberNeeded';
import {
  extractTwoFactorChallenge,
  isTwoFactorRequired,
  loginCreatedAccount,
  loginUserFromResponse,
  type CurrentUser,
  type LoginResponse,
  type TwoFactorChallenge,
} from '../core/session/member';
import { clearSession, hasEverAuthenticated, ready } from '../core/session/sessionCookie';
import { notifySessionReset } from '../core/session/sessionReset';
import { shownInDoubt, stayInDoubt } from '../core/state/inDoubt';
import { createStore, type Store } from '../core/state/store';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { fetchCurrentUser, logout, probeSessionValidity } from './authApi';
import { NO_ERROR, START } from './authState';
import { isConsentExemptRoute, owesLegalAcceptance } from './consentExempt';
import { settleUnansweredDeletion } from './gates/scheduledDeletion';
import { createProbeAnswers } from './probeAnswer';
import { pause, retryPause } from './retryPause';
import { shownFailure } from './shownFailure';
import { runSignOutSteps } from './signOutSteps';

/** A member who comes back after this long is read again. */
export const SESSION_RECHECK_AFTER_MS = 600_000;

const PROBE_TRIES = 3;

type Surroundings = {
  locale: LocaleCode;
  navigate: (path: string) => void;
  /** How many language choices the account has taken so far. */
  readAccountWriteCount: () => number;
};

export type AuthSession = ReturnType<typeof createAuthSession>;

/**
 * The member's session on this device. Each kind of read runs under a token of its own, which a newer read of that kind
 * cancels: what comes back under a cancelled token is dropped.
 */
export function createAuthSession(surroundings: Surroundings) {
  const probeAnswers = createProbeAnswers();
  let restoring = new AbortController();
  let refreshing = new AbortController();
  let probing = new AbortController();
  let running = false;
  let lastReadAt = 0;
  let openSheets = 0;
  let arriving = 0;
  let accountCreated = false;
  let signingOut: Promise<void> | null = null;
  /** The session ended by itself, and nobody has signed in since. */
  let isLost = false;
  let stopListening = () => {};

  const context: Store<AuthContextValue> = createStore({
    ...START,
    refreshUser,
    retryAuth,
    clearAuth,
    signOut,
    setTwoFactorChallenge,
    completeLogin,
    setAuthModalOpen,
    clearError: () => change(NO_ERROR),
    revalidateSession: () => probe(freshProbe()),
    clearForcedAction,
    readLiveAuth() {
      const { status, forcedAction, user } = context.get();
      return { status, forcedAction, user };
    },
  });

  /** The value that screens hold keeps its identity until one of its fields really changes. */
  function change(fields: Partial<AuthState>) {
    const value = context.get();
    const differs = Object.entries(fields).some(([name, next]) => !Object.is(next, Reflect.get(value, name)));
    if (running && differs) context.set({ ...value, ...fields });
  }

  function start() {
    running = true;
    registerOnUnauthorized(() => {
      // Whoever leaves needn't hear that the session was over already, and it is ended once.
      if (signingOut) return;
      if (settleUnansweredDeletion(false)) return void clearAuth();
      isLost = hasEverAuthenticated();
      sayLost();
      void forgetSession();
    });
    // Their page is still open: whoever goes on there without signing in is asked once more.
    const stops = [
      memberNeeded.listen(() => openSheets === 0 && sayLost()),
      shownInDoubt.listen(() => {
        if (context.get().status === 'authenticated') void refreshUser({ isSilent: true });
      }),
    ];
    stopListening = () => stops.forEach((stop) => stop());
    registerOnForcedAction((forcedAction) => {
      change({ forcedAction });
      meetForcedAction();
    });
    registerOnIpBlocked((message) => showBlocked(message, ROUTES.IP_BLOCKED));
    registerOnAccountSuspended((message) => showBlocked(message, ROUTES.AUTH_ACCOUNT_SUSPENDED));
    queueMicrotask(() => running && restore(0));
  }

  function sayLost() {
    if (isLost) change({ error: t(surroundings.locale, 'auth.sessionExpired'), errorKind: 'unauthorized' });
  }

  function stop() {
    running = false;
    stopListening();
    cancelReads();
    registerOnUnauthorized(null);
    registerOnForcedAction(null);
    registerOnIpBlocked(null);
    registerOnAccountSuspended(null);
  }

  function cancelReads() {
    for (const read of [restoring, refreshing, probing]) read.abort();
  }

  /** Asks who is signed in until the backend says so. Through an outage nobody is signed out. */
  async function restore(failures: number) {
    restoring.abort();
    restoring = new AbortController();
    const { signal } = restoring;
    await ready();
    if (signal.aborted) return;
    change({ hasEverSignedIn: context.get().hasEverSignedIn || hasEverAuthenticated() });

    while (!signal.aborted) {
      try {
        const user = await fetchCurrentUser(signal);
        if (signal.aborted) return;
        if (user) {
          probeAnswers.openSlot();
          lastReadAt = Date.now();
          admit(user, { retryAttempt: 0, ...NO_ERROR });
          await probe(signal);
        } else {
          change({ user: null, status: 'unauthenticated' });
        }
        if (!signal.aborted) change({ isInitializing: false, retryAttempt: 0, ...NO_ERROR });
        return;
      } catch (failure) {
        if (signal.aborted || isAbortError(failure)) return;
        logger.warn('Auth', 'session probe failed', failure);
        if (failure instanceof ApiError && failure.isUnauthorized) {
          change({ user: null, status: 'unauthenticated', isInitializing: false, retryAttempt: 0 });
          return;
        }
        if (!isTransientFailure(failure) && !(failure instanceof SessionPersistenceError)) {
          change({ isInitializing: false, ...shownFailure(failure, surroundings.locale) });
          return;
        }
        failures += 1;
        change({
          isInitializing: false,
          retryAttempt: failures,
          ...shownFailure(failure, surroundings.locale),
          errorKind: 'transient',
        });
        await pause(retryPause(failures), signal);
      }
    }
  }

  function retryAuth() {
    change({ status: 'loading', retryAttempt: 0, ...NO_ERROR });
    void restore(1);
  }

  /** A member call that passes proves that the session holds and that nothing is demanded of the member. */
  async function probe(signal: AbortSignal) {
    const slot = probeAnswers.current();
    for (let tries = 1; !signal.aborted; tries++) {
      const accountWrites = surroundings.readAccountWriteCount();
      try {
        const preferences = await probeSessionValidity(signal);
        slot.settle({ preferences, accountWrites });
        if (signal.aborted) return;
        change({ sessionValidated: true });
        clearForcedAction();
        return;
      } catch (failure) {
        if (signal.aborted || isAbortError(failure)) break;
        if (!isTransientFailure(failure) || tries === PROBE_TRIES) {
          logger.warn('auth', 'validity probe failed', failure);
          break;
        }
        logger.warn('auth', 'validity probe failed transiently, retrying', failure);
        await pause(retryPause(tries), signal);
      }
    }
    slot.settle(null);
  }

  function freshProbe(): AbortSignal {
    probing.abort();
    probing = new AbortController();
    return probing.signal;
  }

  async function refreshUser({ isSilent = false } = {}) {
    refreshing.abort();
    const own = new AbortController();
    refreshing = own;
    change({ isLoading: true });
    try {
      const user = await fetchCurrentUser(own.signal);
      if (!user || own.signal.aborted) return;
      lastReadAt = Date.now();
      settleUnansweredDeletion(true);
      admit(user, NO_ERROR);
    } catch (failure) {
      const handledElsewhere = failure instanceof ApiError && failure.isUnauthorized;
      if (own.signal.aborted || isAbortError(failure) || handledElsewhere) return;
      if (isSilent && isTransientFailure(failure)) return stayInDoubt();
      logger.warn('auth', 'refreshUser failed; preserving auth state', failure);
      change(shownFailure(failure, surroundings.locale));
    } finally {
      if (refreshing === own) change({ isLoading: false });
    }
  }

  function recheckAfterAbsence() {
    const age = Date.now() - lastReadAt;
    const due = age < 0 || age >= SESSION_RECHECK_AFTER_MS;
    if (due && context.get().status === 'authenticated') void refreshUser({ isSilent: true });
  }

  async function completeLogin(answer: LoginResponse) {
    const challenge = extractTwoFactorChallenge(answer);
    if (challenge) return setTwoFactorChallenge(challenge);
    if (isTwoFactorRequired(answer)) {
      logger.error('auth', 'login answered with an unparseable 2FA challenge');
      const error = t(surroundings.locale, 'errors.unexpected');
      change({ error, errorKind: 'refused', status: 'unauthenticated' });
      return;
    }
    endRestore();
    isLost = false;
    accountCreated = loginCreatedAccount(answer);
    probeAnswers.openSlot();
    const arrival = { twoFactorChallenge: null, hasEverSignedIn: true, ...NO_ERROR };
    const member = loginUserFromResponse(answer);
    if (member) admit(member, arrival);
    else awaitMember(arrival);
    const signal = freshProbe();
    arriving += 1;
    await refreshUser();
    arriving -= 1;
    meetForcedAction();
    if (context.get().status === 'loading') void restore(0);
    else await probe(signal);
  }

  /** What the start asked before a sign-in says nothing about the new member, least of all a 401. */
  function endRestore() {
    restoring.abort();
    change({ isInitializing: false, retryAttempt: 0 });
  }

  function setTwoFactorChallenge(twoFactorChallenge: TwoFactorChallenge | null) {
    if (twoFactorChallenge) endRestore();
    const { status } = context.get();
    const withoutChallenge = status === 'two_factor_pending' ? 'unauthenticated' : status;
    change({ twoFactorChallenge, status: twoFactorChallenge ? 'two_factor_pending' : withoutChallenge });
  }

  function clearAuth(): Promise<void> {
    endTurn();
    return forgetSession();
  }

  /** In one step: nobody finds half of it gone. */
  async function forgetSession() {
    cancelReads();
    change({ user: null, status: 'unauthenticated', twoFactorChallenge: null, isInitializing: false });
    const cleared = clearSession();
    forgetMember();
    await cleared;
  }

  function forgetMember() {
    change({ forcedAction: null, sessionValidated: false, blockedMessage: null });
    resetUnauthorizedGuard();
    resetForcedActionGuard();
    resetIpBlockedGuard();
    resetAccountSuspendedGuard();
    notifySessionReset();
  }

  /** The one way to be signed in: with the member's record. */
  function admit(user: CurrentUser, more: Partial<AuthState>) {
    const isArrival = context.get().user?.userId !== user.userId;
    // Whoever was there may not have signed out: their session ended by itself, or a provider's answer came late.
    if (isArrival && letIn(user.userId)) forgetMember();
    change({ user, status: 'authenticated', ...more });
  }

  /** The session is there, but not yet whose it is: it could be anybody's but the last member's. */
  function awaitMember(more: Partial<AuthState>) {
    if (endTurn()) forgetMember();
    change({ user: null, status: 'loading', ...more });
  }

  function signOut(): Promise<void> {
    signingOut ??= endSession().finally(() => {
      signingOut = null;
    });
    return signingOut;
  }

  /** Whatever the backend says, the device ends signed out. */
  async function endSession() {
    change({ isLoading: true });
    try {
      await runSignOutSteps();
      await logout();
    } catch (failure) {
      logger.warn('auth', 'logout request failed; cleared locally anyway', failure);
    } finally {
      await clearAuth();
      isLost = false;
      change({ isLoading: false, ...NO_ERROR });
    }
  }

  function setAuthModalOpen(open: boolean) {
    openSheets = Math.max(0, openSheets + (open ? 1 : -1));
    change({ isAuthModalOpen: openSheets > 0 });
    meetForcedAction();
  }

  function clearForcedAction() {
    change({ forcedAction: null });
    resetForcedActionGuard();
  }

  /**
   * Waits until the last auth sheet has closed, and until a new member's record says what they owe. The terms are left to
   * the consent gate where that shows them.
   */
  function meetForcedAction() {
    const { forcedAction, status, user } = context.get();
    if (!forcedAction || openSheets > 0 || arriving > 0) return;
    const gateShows = isConsentExemptRoute() || (status === 'authenticated' && owesLegalAcceptance(user));
    if (forcedAction === FORCED_ACTION_CODES.MUST_ACCEPT_TERMS && gateShows) return;
    const target = forcedActionTarget(forcedAction, surroundings.locale);
    if (target) surroundings.navigate(target);
  }

  function showBlocked(message: string, route: string) {
    change({ blockedMessage: message || null });
    surroundings.navigate(localePath(surroundings.locale, route));
  }

  return {
    context,
    start,
    stop,
    recheckAfterAbsence,
    takeProbeAnswer: probeAnswers.take,
    /** Whether the last sign-in created the account; told once. */
    takeAccountCreated() {
      const created = accountCreated;
      accountCreated = false;
      return created;
    },
    moveTo(next: Surroundings) {
      surroundings = next;
    },
  };
}
