/*
 * Runs sign-out as one sequence: confirm, end the session, show a toast, then go home. A false
 * result means that the member declined or that an earlier run is still open. A failed signOut is
 * logged and doesn't stop the steps after it.
 */
import { useCallback, useRef } from 'react';

import { logger } from '../../core/logger';
import { ROUTES } from '../../core/routes/routePaths';
import { useAuth } from '../../core/session/authContext';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { HOME_TAB_PATH, useInTabStack } from '../screen/screenRoles';
import { confirmDestructive } from '../sheets/confirm';

/** The one way out of an account: asks, signs out and goes home. True when the member has left. */
export function useSignOutFlow(locale: LocaleCode): () => Promise<boolean> {
  const { signOut } = useAuth();
  const toast = useToast();
  const router = useLocaleRouter(locale);
  const inTabStack = useInTabStack();
  // A ref changes at once, without a render, so a second press in the same moment already sees it.
  const busy = useRef(false);

  return useCallback(async () => {
    if (busy.current) return false;
    busy.current = true;
    try {
      const agreed = await confirmDestructive(locale, 'auth.signOutConfirm.title', {
        bodyKey: 'auth.signOutConfirm.body',
        confirmKey: 'nav.logOut',
      });
      if (!agreed) return false;
      // Whatever the backend said, this device has forgotten the session.
      await signOut().catch((error) => logger.warn('auth', 'sign-out failed', error));
      toast.show(t(locale, 'auth.signedOut'), { tone: 'success' });
      if (inTabStack) {
        router.dismissAll();
        router.navigate(ROUTES.HOME);
      } else {
        router.dismissTo(HOME_TAB_PATH);
      }
      return true;
    } finally {
      // Runs on every way out, a refusal or an error included; otherwise one Cancel would block
      // all later attempts.
      busy.current = false;
    }
  }, [locale, signOut, toast, router, inTabStack]);
}
