import { useCallback } from 'react';

import { logger } from '../core/logger';
import { useAuth } from '../core/session/authContext';
import type { LocaleCode } from '../i18n/locales';
import { useLocaleRouter } from '../navigation/localeRouter';

/** The home tab, with nothing above it. */
export const FORCED_ACTION_EXIT_HREF = '/(tabs)/(home)';

/** Leaves a screen that the backend insisted on. Nothing that fails on the way keeps anybody there. */
export function useForcedActionExit(locale: LocaleCode): () => Promise<void> {
  const { refreshUser, revalidateSession } = useAuth();
  const router = useLocaleRouter(locale);
  return useCallback(async () => {
    try {
      await refreshUser();
      await revalidateSession();
    } catch (error) {
      logger.warn('ForcedAction', 'the exit re-read failed; leaving anyway', error);
    }
    router.dismissTo(FORCED_ACTION_EXIT_HREF);
  }, [refreshUser, revalidateSession, router]);
}
