import { useRef, type ReactNode } from 'react';

import { AuthModal } from '../../auth/AuthModal';
import { useSheet } from '../../chrome/sheets/useSheet';
import { useAuth } from '../../core/session/authContext';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/**
 * Lets members through and asks guests to sign in. What a guest pressed then waits until the collection has been read
 * as the member: it may turn out to be their own.
 */
export function useSignInGate(locale: LocaleCode) {
  const { status } = useAuth();
  const isMember = status === 'authenticated';
  const isPending = status === 'loading' || status === 'two_factor_pending';
  const signIn = useSheet<{ reason: string; action: () => void }>();
  const waiting = useRef<(() => void) | null>(null);

  return {
    isMember,
    isPending,
    gate: (reasonKey: string, action: () => void) => () => {
      if (isPending) return;
      if (isMember) action();
      else signIn.open({ reason: t(locale, reasonKey), action });
    },
    takeWaiting(): (() => void) | null {
      const action = waiting.current;
      waiting.current = null;
      return action;
    },
    renderSheet: (onSignedIn: () => void): ReactNode =>
      signIn.about && (
        <AuthModal
          locale={locale}
          visible={signIn.isOpen}
          reason={signIn.about.reason}
          onClose={signIn.close}
          onAuthenticated={() => {
            waiting.current = signIn.about?.action ?? null;
            onSignedIn();
          }}
        />
      ),
  };
}
