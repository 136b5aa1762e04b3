/*
 * Picks the one notice that the sign-in state calls for, or null. A long outage comes first and
 * hides any error, even once it was dismissed; only without an outage does the kind of error
 * choose the notice. Dismissals are kept here as keys, and a key is dropped when its trouble ends.
 * The buttons reach back into the auth context and into the ways the caller hands in.
 */
import { useState } from 'react';

import { OUTAGE_VISIBLE_ATTEMPTS } from '../../auth/AuthProvider';
import { useAuth } from '../../core/session/authContext';
import type { Notice } from '../../design/noticeContext';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { refusedNotice, sessionExpiredNotice, unreachableNotice } from './noticeCatalogue';

const OUTAGE = 'auth-outage';
const ERROR = 'auth-error';

type Ways = {
  locale: LocaleCode;
  offline: boolean;
  /** Tries again whatever waits for the backend: one press brings all of it back. */
  retryAll: () => void;
  openSignIn: (reason: string) => void;
  forgetAction: () => void;
};

/** What the signed-in state has to say. It follows that state, so it is never queued. */
export function useAuthNotice({ locale, offline, retryAll, openSignIn, forgetAction }: Ways): Notice | null {
  const auth = useAuth();
  const [dismissed, setDismissed] = useState<readonly string[]>([]);
  const { isInitializing, status, error, errorKind } = auth;
  const isOutage =
    !isInitializing && status === 'loading' && auth.retryAttempt >= OUTAGE_VISIBLE_ATTEMPTS && !offline;
  const hasError = error !== null && errorKind !== null;

  // Once the trouble is over, the same trouble may be told again.
  const stillDismissed = dismissed.filter((key) => (key === OUTAGE ? isOutage : hasError));
  // Setting state while drawing makes React draw again at once. It can't loop, because it happens
  // only when the list gets shorter.
  if (stillDismissed.length < dismissed.length) setDismissed(stillDismissed);

  const dismiss = (key: string) => setDismissed((keys) => [...keys, key]);

  const retryAuth = () => {
    auth.retryAuth();
    retryAll();
  };

  if (isOutage) {
    if (dismissed.includes(OUTAGE)) return null;
    return unreachableNotice(locale, {
      id: OUTAGE,
      onRetry: retryAuth,
      onDismiss: () => dismiss(OUTAGE),
    });
  }

  // The error's text is part of the key, so a different error shows although the one before it was
  // dismissed.
  const key = `${ERROR}:${errorKind}:${error}`;
  if (!hasError || isInitializing || dismissed.includes(key)) return null;
  // Dismisses and clears the error before `then` runs, so an error that `then` brings up isn't
  // wiped by this press.
  const settleAnd = (then?: () => void) => () => {
    dismiss(key);
    auth.clearError();
    then?.();
  };

  switch (errorKind) {
    case 'unauthorized':
      return sessionExpiredNotice(locale, {
        id: ERROR,
        onSignIn: settleAnd(() => openSignIn(t(locale, 'notice.sessionExpired.reason'))),
        onNotNow: settleAnd(forgetAction),
      });
    case 'transient':
      // The start-up still tries by itself.
      if (status === 'loading') return null;
      return unreachableNotice(locale, {
        id: ERROR,
        onRetry: settleAnd(() => {
          void auth.refreshUser();
          retryAll();
        }),
        onDismiss: settleAnd(),
      });
    case 'refused':
      return refusedNotice(locale, {
        id: ERROR,
        message: error,
        onOk: settleAnd(),
        onRetry: status === 'loading' ? settleAnd(retryAuth) : undefined,
      });
  }
}
