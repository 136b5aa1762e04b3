import { createElement, useEffect, useRef, useState } from 'react';
import type { TextInput } from 'react-native';

import { AppSheet } from '../chrome/sheets/AppSheet';
import { useAuth } from '../core/session/authContext';
import { useRead } from '../core/state/useRead';
import { AsyncBoundary } from '../design/AsyncBoundary';
import { useSecureScreen } from '../design/secureScreen';
import { focusSheetField } from '../design/textInput';
import { ToastProvider } from '../design/toast/ToastProvider';
import type { LocaleCode } from '../i18n/locales';
import { owesLegalAcceptance } from './consentExempt';
import type { AuthFlowProps } from './flow/AuthFlow';
import { fetchFlow, flowHere } from './flow/flowHere';

export type AuthModalProps = {
  locale: LocaleCode;
  visible: boolean;
  /** Why the person is asked to sign in. */
  reason?: string;
  onClose: () => void;
  /** Comes before `onClose`. */
  onAuthenticated: () => void;
  /** "handle" asks a signed-in member for a username. */
  mode?: 'auth' | 'handle';
};

/** Signs people in over the screen on which they needed it. Each opening starts afresh. */
export function AuthModal({
  locale,
  visible,
  reason,
  onClose,
  onAuthenticated,
  mode = 'auth',
}: AuthModalProps) {
  const { setAuthModalOpen, readLiveAuth } = useAuth();
  const entryField = useRef<TextInput>(null);
  const generation = useOpenings(visible);
  const isSecured = useSecureScreen(visible);

  useEffect(() => {
    if (!visible) return;
    setAuthModalOpen(true);
    return () => setAuthModalOpen(false);
  }, [visible, setAuthModalOpen]);

  const finish = () => {
    onAuthenticated();
    onClose();
  };
  /** Who is signed in when the sheet closes has reached what they came for, also without the last button. */
  const close = () => {
    const { status, user } = readLiveAuth();
    const isIn = mode === 'auth' && status === 'authenticated' && !owesLegalAcceptance(user);
    if (isIn) finish();
    else onClose();
  };

  return (
    <AppSheet
      locale={locale}
      visible={visible && isSecured}
      onClose={close}
      testID="auth-modal"
      keyboard
      chrome
      focusOnShow={entryField}
    >
      <ToastProvider>
        <LateFlow
          key={`${mode}:${generation}`}
          {...{ locale, reason, mode }}
          inSheet
          entryFieldRef={entryField}
          onCancel={close}
          onDone={finish}
        />
      </ToastProvider>
    </AppSheet>
  );
}

/** How often the sheet has been opened. */
function useOpenings(visible: boolean): number {
  const [seen, setSeen] = useState({ visible, count: visible ? 1 : 0 });
  if (seen.visible === visible) return seen.count;
  const count = seen.count + (visible ? 1 : 0);
  setSeen({ visible, count });
  return count;
}

/** The flow with its countries is a lot that the first screen doesn't need. */
function LateFlow(props: AuthFlowProps) {
  // Asked once: an open sign-in must not start anew because its script has come.
  const [{ flow }] = useState(() => ({ flow: flowHere() }));
  return flow ? createElement(flow, props) : <AwaitedFlow {...props} />;
}

function AwaitedFlow(props: AuthFlowProps) {
  const { entryFieldRef } = props;
  const read = useRead('flow', fetchFlow, {
    warning: { namespace: 'AuthModal', message: 'the script of the sign-in did not come' },
  });
  const isReady = read.phase === 'ready';
  // The sheet had no field yet when it showed.
  useEffect(() => {
    if (isReady) focusSheetField(entryFieldRef?.current);
  }, [isReady, entryFieldRef]);

  if (isReady) return createElement(read.value, props);
  return <AsyncBoundary locale={props.locale} phase={read.phase} onRetry={read.retry} />;
}
