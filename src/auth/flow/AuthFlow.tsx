import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState, type RefObject } from 'react';
import { ScrollView, StyleSheet, type TextInput } from 'react-native';

import { useAuth } from '../../core/session/authContext';
import { useStore } from '../../core/state/store';
import { useSecureScreen } from '../../design/secureScreen';
import { Spacing } from '../../design/theme/tokens';
import { useToast } from '../../design/toast/ToastProvider';
import { AuthScreenShell } from '../../forms/formShell';
import { Note } from '../../forms/formTexts';
import { useRateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { claimMagicLinks } from '../../navigation/signInLinks';
import { ConsentStep } from '../consent/ConsentStep';
import type { AuthFlowStep } from './flowState';
import { createSignInFlow, type FlowHost } from './signInFlow';
import { CodeStep } from './steps/CodeStep';
import { DoneStep } from './steps/DoneStep';
import { EntryStep } from './steps/EntryStep';
import type { StepProps } from './steps/stepParts';
import { UsernameStep } from './steps/UsernameStep';
import { verifyWaitingLink } from './verify';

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
  const [flow] = useState(() => createSignInFlow(mode === 'handle' ? 'username' : 'entry'));
  const state = useStore(flow.state);
  useSecureScreen(SECURE_STEPS.has(state.step));

  const host: FlowHost = {
    ...{ locale, mode, auth, toast, countdown, reason, taglineKey, onDone },
    entryField: entryFieldRef ?? ownEntryField,
    beforeLeaving: inSheet ? onCancel : undefined,
    leaveTo(address) {
      if (!inSheet) return router.replaceUrl(address);
      onCancel?.();
      router.navigateUrl(address);
    },
  };
  useLayoutEffect(() => flow.moveTo(host));
  useEffect(() => flow.open(), [flow]);

  const takeLink = useEffectEvent(() => verifyWaitingLink(flow));
  useEffect(() => {
    if (mode === 'handle') return;
    takeLink();
    return claimMagicLinks(() => takeLink());
  }, [mode]);

  return (
    <AuthScreenShell inSheet={inSheet}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={inSheet ? styles.inSheet : styles.onPage}
      >
        {reason && state.step !== 'entry' ? <Note>{reason}</Note> : null}
        <Step flow={flow} state={state} host={host} />
      </ScrollView>
    </AuthScreenShell>
  );
}

function Step(props: StepProps) {
  const { flow, state, host } = props;
  switch (state.step) {
    case 'magic_link_sent':
    case 'phone_otp':
      return <CodeStep {...props} />;
    case 'consent':
      return (
        <ConsentStep
          locale={host.locale}
          onAccepted={flow.consented}
          onBeforeRouteDoor={host.beforeLeaving}
        />
      );
    case 'username':
      return <UsernameStep {...props} />;
    case 'done':
      return <DoneStep {...props} />;
    default:
      return <EntryStep {...props} />;
  }
}

const styles = StyleSheet.create({
  inSheet: { gap: Spacing.two, paddingBottom: Spacing.three },
  onPage: { gap: Spacing.three, paddingBottom: Spacing.five },
});
