/*
 * Chooses the opening step and turns outside events into changes of the open flow. Links and
 * provider outcomes are listened for as long as the mode stays the same, while the call timer and
 * the return to the app belong to the steps that wait for a code.
 */
import { useEffect, useEffectEvent } from 'react';

import { onAppActive } from '../../device/appState';
import { claimMagicLinks } from '../../navigation/signInLinks';
import { peekResumableOAuthOutcome, subscribeResumableOAuthOutcome } from '../oauth/resumableOutcome';
import { phoneSignInOffered } from '../phone/phoneChannels';
import { funnelResumedOnCodeStep } from '../signInFunnel';
import type { AuthFlowStep } from './flowState';
import { VOICE_FALLBACK_DELAY_MS } from './phoneCodes';
import { takeWaitingOutcome } from './providerSignIn';
import type { FlowHost, SignInFlow } from './signInFlow';
import { verifyWaitingLink } from './verify';

/** A finished sign-in that waits for its last steps needs no entry. */
export function firstStep(mode: FlowHost['mode']): AuthFlowStep {
  if (mode === 'handle') return 'username';
  // Peeks without taking, because takeWaitingOutcome has to find the same outcome after the mount
  // to lead on from 'resuming'.
  const waiting = peekResumableOAuthOutcome();
  return waiting?.callback.kind === 'success' && waiting.response ? 'resuming' : 'entry';
}

/** What reaches the open flow by itself: time, mailed links, a provider's answers, the person who comes back. */
export function useFlowMoments(flow: SignInFlow, step: AuthFlowStep, { mode, phoneOffer }: FlowHost): void {
  const takeLink = useEffectEvent(() => verifyWaitingLink(flow));
  const takeOutcome = useEffectEvent((isFirst: boolean) => takeWaitingOutcome(flow, isFirst));
  useEffect(() => {
    if (mode === 'handle') return;
    // What arrived before the mount is handled ahead of the subscriptions. True allows a fall back
    // to the entry step if no session stands.
    takeOutcome(true);
    takeLink();
    const stops = [
      subscribeResumableOAuthOutcome(() => takeOutcome(false)),
      claimMagicLinks(() => takeLink()),
    ];
    return () => stops.forEach((stop) => stop());
  }, [mode]);

  useEffect(() => {
    if (step !== 'phone_otp') return;
    // Leaving the step clears the timer; a resend that stays on it doesn't start the wait anew.
    const timer = setTimeout(() => flow.change({ offersCall: true }), VOICE_FALLBACK_DELAY_MS);
    return () => clearTimeout(timer);
  }, [flow, step]);

  useEffect(() => {
    if (step !== 'phone_otp' && step !== 'magic_link_sent') return;
    return onAppActive(() => funnelResumedOnCodeStep(step === 'phone_otp' ? 'phone' : 'email'));
  }, [step]);

  const hasLostPhone = step === 'phone_entry' && !phoneSignInOffered(phoneOffer);
  useEffect(() => {
    if (hasLostPhone) flow.change({ step: 'entry' });
  }, [flow, hasLostPhone]);
}
