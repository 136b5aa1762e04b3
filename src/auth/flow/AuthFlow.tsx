/*
 * Draws the sign-in one step at a time and gives the flow what it needs from React. The flow is
 * created once and keeps its state in a store; each render gathers a host of callbacks, countdowns
 * and phone channels and hands it over with moveTo. The step in the store then decides what is
 * drawn, which moments are listened for and whether the screen is secured.
 */
import { useEffect, useLayoutEffect, useRef, useState, type RefObject } from 'react';
import { ScrollView, StyleSheet, type TextInput } from 'react-native';

import { useAuth } from '../../core/session/authContext';
import { useStore } from '../../core/state/store';
import { useSecureScreen } from '../../design/secureScreen';
import { useSharedRetry } from '../../design/sharedRetry';
import { AUTH_NATIVE_SHELL } from '../../design/tables/surfaces';
import { Spacing } from '../../design/theme/tokens';
import { useToast } from '../../design/toast/ToastProvider';
import { AuthScreenShell } from '../../forms/formShell';
import { Note } from '../../forms/formTexts';
import { useRateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { usePhoneChannelState } from '../phone/phoneChannels';
import { firstStep, useFlowMoments } from './flowMoments';
import type { AuthFlowStep } from './flowState';
import { createSignInFlow, type FlowHost } from './signInFlow';
import { Step } from './steps/Step';
import { WhoseAccount } from './steps/WhoseAccount';

/** Steps on which a secret may stand. */
const SECURE_STEPS: ReadonlySet<AuthFlowStep> = new Set([
  'magic_link_sent',
  'phone_otp',
  'two_factor',
  'oauth_link',
]);

export type AuthFlowProps = {
  locale: LocaleCode;
  onDone: () => void;
  /** Why the person is asked to sign in. */
  reason?: string;
  onCancel?: () => void;
  taglineKey?: string;
  /** "handle" only asks a signed-in member for a username. */
  mode?: 'auth' | 'handle';
  inSheet?: boolean;
  entryFieldRef?: RefObject<TextInput | null>;
};

/** Signs somebody in, one question at a time. */
export function AuthFlow({
  locale,
  onDone,
  reason,
  onCancel,
  taglineKey,
  mode = 'auth',
  inSheet = false,
  entryFieldRef,
}: AuthFlowProps) {
  const auth = useAuth();
  const toast = useToast();
  const router = useLocaleRouter(locale);
  const countdown = useRateLimit();
  const ownEntryField = useRef<TextInput>(null);
  const callCountdown = useRateLimit();
  const knownOffer = usePhoneChannelState();
  // The initialiser runs at mount, so a later change of mode neither makes a new flow nor alters
  // its step.
  const [flow] = useState(() => createSignInFlow(firstStep(mode)));
  const state = useStore(flow.state);
  useSecureScreen(SECURE_STEPS.has(state.step));

  const host: FlowHost = {
    ...{ locale, mode, auth, toast, countdown, callCountdown, reason, taglineKey, onDone },
    phoneOffer: state.phoneOffer ?? knownOffer,
    entryField: entryFieldRef ?? ownEntryField,
    beforeLeaving: inSheet ? onCancel : undefined,
    finishAt(route) {
      onDone();
      router.push(route);
    },
    leaveTo(address) {
      // A page is replaced and leaves onCancel alone; a sheet is cancelled first and then
      // navigates.
      if (!inSheet) return router.replaceUrl(address);
      onCancel?.();
      router.navigateUrl(address);
    },
  };
  // Without a dependency list this runs after each commit, and as a layout effect it comes before
  // the effects below, so open() and the moments find the current host in place.
  useLayoutEffect(() => flow.moveTo(host));
  // What open() returns becomes the effect's cleanup, so it has to be a function or nothing.
  useEffect(() => flow.open(), [flow]);
  useFlowMoments(flow, state.step, host);
  useSharedRetry(state.retry ?? undefined);

  // The key remounts the scroll view when the step changes, so the next step starts at the top
  // with fresh local state.
  return (
    <AuthScreenShell inSheet={inSheet}>
      <ScrollView
        key={state.step}
        keyboardShouldPersistTaps="handled"
        style={styles.toTheEdge}
        contentContainerStyle={inSheet ? styles.inSheet : styles.onPage}
      >
        {reason && state.step !== 'entry' ? <Note>{reason}</Note> : null}
        {state.byUnaskedLink && <WhoseAccount flow={flow} host={host} />}
        <Step flow={flow} state={state} host={host} />
      </ScrollView>
    </AuthScreenShell>
  );
}

/** What doesn't fit scrolls on through the room that the column leaves below itself. */
const BELOW = AUTH_NATIVE_SHELL.padding.bottom;

/**
 * The negative margin and the added padding both use BELOW and have to change together, or the
 * last item could no longer be scrolled clear of the edge.
 */
const styles = StyleSheet.create({
  toTheEdge: { marginBottom: -BELOW },
  inSheet: { gap: Spacing.two, paddingBottom: Spacing.three + BELOW },
  onPage: { gap: Spacing.three, paddingBottom: Spacing.five + BELOW },
});
