import type { RefObject } from 'react';
import type { TextInput } from 'react-native';

import { ApiError, isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';
import { fields } from '../../core/narrow';
import type { AuthContextValue } from '../../core/session/authContext';
import type { LoginResponse } from '../../core/session/member';
import { createStore, patchStore } from '../../core/state/store';
import type { ToastHandle } from '../../design/toast/ToastProvider';
import type { RateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { handleApiCatchError } from '../formErrors';
import type { PhoneChannelState } from '../phone/phoneChannels';
import { owesLegalAcceptance } from '../consentExempt';
import { beginSignUpConsent } from '../consent/signUpConsent';
import { startState, type AuthFlowStep, type FlowState, type Road } from './flowState';

/** What stands around the flow, as of its last drawing. */
export type FlowHost = {
  locale: LocaleCode;
  mode: 'auth' | 'handle';
  auth: AuthContextValue;
  toast: ToastHandle;
  /** Holds everything back that was asked for too often. */
  countdown: RateLimit;
  /** The same for calls alone. */
  callCountdown: RateLimit;
  /** How a phone can be reached right now. */
  phoneOffer: PhoneChannelState;
  reason?: string;
  taglineKey?: string;
  entryField: RefObject<TextInput | null>;
  onDone: () => void;
  /** Done, and on to a page of the app. */
  finishAt: (route: string) => void;
  /** In a sheet: closes it, before a page opens under it. */
  beforeLeaving?: () => void;
  /** Leaves for an address that a refusal asks for. */
  leaveTo: (address: string) => void;
};

export const NO_ERRORS = { formError: null, fieldError: null, emailFirst: false, retry: null };

/** Who hears of an answer that comes after the form was closed. */
const NOBODY = {
  toast: { show: () => {}, hide: () => {} },
  onDone: () => {},
  finishAt: () => {},
  leaveTo: () => {},
} satisfies Partial<FlowHost>;

export type SignInFlow = ReturnType<typeof createSignInFlow>;

/**
 * The one owner of a sign-in's state, from the address to the finished session. An answer may come after its form was
 * closed: it still signs the person in, but no longer touches anything that others see.
 */
export function createSignInFlow(firstStep: AuthFlowStep) {
  const state = createStore<FlowState>(startState(firstStep));
  let host: FlowHost | null = null;
  let isOpen = false;
  let closing = new AbortController();
  let isRunning = false;
  const waiting: (() => void)[] = [];
  let moves = 0;
  let releaseConsent: (() => void) | null = null;

  function surroundings(): FlowHost {
    if (!host) throw new Error('the sign-in flow was used before it was drawn');
    return host;
  }

  function change(next: Partial<FlowState>) {
    if (next.step && next.step !== state.get().step) {
      moves += 1;
      if (next.step !== 'consent') letGateShow();
    }
    patchStore(state, next);
  }

  function letGateShow() {
    releaseConsent?.();
    releaseConsent = null;
  }

  /** One thing at a time: a press that comes meanwhile does nothing. */
  async function run(operation: () => Promise<void>) {
    if (isRunning) return;
    isRunning = true;
    change({ busy: true, ...NO_ERRORS });
    try {
      await operation();
    } finally {
      isRunning = false;
      change({ busy: false });
      waiting.shift()?.();
    }
  }

  /** For what can't be asked for again: it waits for its turn. */
  function runNext(operation: () => Promise<void>): Promise<void> {
    if (!isRunning) return run(operation);
    return new Promise((resolve) => waiting.push(() => resolve(run(operation))));
  }

  /** Shows why a request failed. What the backend said goes through `route`, which knows the form's own cases. */
  async function fail(error: unknown, what: string, route: (refusal: ApiError) => void | Promise<void>) {
    if (isAbortError(error)) return;
    logger.warn('AuthFlow', what, error);
    if (error instanceof ApiError) await route(error);
    else change({ formError: error });
  }

  /** For a refusal without a place of its own on the form. */
  function showRefusal(refusal: ApiError) {
    const { locale, countdown, leaveTo } = surroundings();
    const setFormError = (formError: string) => change({ formError });
    handleApiCatchError(refusal, locale, setFormError, countdown.setRateLimited, leaveTo);
  }

  async function finishSignIn(response: LoginResponse, road: Road) {
    const { auth } = surroundings();
    // From here on the app's own gate would ask for the consent that this flow is about to ask for.
    if (isOpen) releaseConsent ??= beginSignUpConsent();
    try {
      await auth.completeLogin(response);
    } catch (error) {
      letGateShow();
      throw error;
    }
    // Only the full record tells whether the terms were accepted.
    if (auth.readLiveAuth().user?.termsAcceptedAt === undefined) await auth.refreshUser();
    if (!isOpen) return;
    auth.setTwoFactorChallenge(null);
    change({ challenge: null });
    routeAfterSignIn(response, road);
  }

  /** A new session may still owe something. */
  function routeAfterSignIn(response: LoginResponse, road: Road, hasConsented = false) {
    const { user } = surroundings().auth.readLiveAuth();
    if (!hasConsented && owesLegalAcceptance(user)) {
      change({ step: 'consent', pending: { response, road } });
      return;
    }
    const { ipMismatch, mismatchDetails } = response.data ?? response;
    const lacksUsername = owesUsername(response, user);
    if (ipMismatch === true) {
      const newDevice = { details: mismatchDetails ?? {}, road, owesUsername: lacksUsername };
      change({ step: 'new_device', newDevice });
    } else {
      change({ step: lacksUsername ? 'username' : 'done' });
    }
  }

  return {
    state,
    surroundings,
    change,
    run,
    runNext,
    fail,
    showRefusal,
    finishSignIn,
    routeAfterSignIn,
    /** Differs as soon as the person has moved on. */
    moves: () => moves,
    isOpen: () => isOpen,
    /** Ends with the form. */
    whileOpen: () => closing.signal,
    /** A refusal was about the code that stood there before. */
    typeCode: (code: string) => change({ code, ...NO_ERRORS }),
    moveTo(next: FlowHost) {
      host = next;
    },
    open() {
      isOpen = true;
      closing = new AbortController();
      return () => {
        isOpen = false;
        closing.abort();
        letGateShow();
        const { auth } = surroundings();
        auth.setTwoFactorChallenge(null);
        host = { ...surroundings(), ...NOBODY };
      };
    },
    consented() {
      const { pending } = state.get();
      change({ pending: null });
      if (pending) routeAfterSignIn(pending.response, pending.road, true);
      else change({ step: 'done' });
    },
  };
}

/** The answer knows best; where it says nothing, the member's record does. */
function owesUsername(response: LoginResponse, user: object | null): boolean {
  const body = fields(response.data) ?? fields(response);
  const source = [body, fields(body?.user), fields(user)].find((record) => record && 'username' in record);
  return source !== undefined && !source.username;
}
