import { useEffect, useEffectEvent, useState } from 'react';

import { isAbortError } from '../core/errors';
import { logger } from '../core/logger';
import type { AuthStatus } from '../core/session/authContext';
import { onAppStateChange } from '../device/appState';
import type { LocaleContextValue } from '../i18n/localeController';
import { useOptionalLocaleContext } from '../i18n/LocaleProvider';
import { normalizeLocale } from '../i18n/locales';
import type { AuthSession } from './authSession';
import type { UserPreferences } from './preferences';
import { fetchUserPreferences, updateUserLanguage } from './preferencesApi';
import type { ProbeSlot } from './probeAnswer';
import { pause } from './retryPause';

const PROBE_ANSWER_WAIT_MS = 15_000;

/** Keeps the member's language the same in the app and in the account. */
export function useAccountLanguage(session: AuthSession, status: AuthStatus, memberId: string | undefined) {
  const language = useOptionalLocaleContext();
  const returns = useReturnsFromBackground(memberId !== undefined);
  const register = language?.registerAccountWriter;
  const settle = language?.settleUnsyncedChoice;
  const adopt = useEffectEvent((signal: AbortSignal) => language && adoptLanguage(session, language, signal));

  const isGuest = status !== 'loading' && status !== 'authenticated';
  useEffect(() => {
    if (!memberId) return register?.(isGuest ? null : undefined);
    register?.((locale) => updateUserLanguage(locale));
    return () => register?.(null);
  }, [register, memberId, isGuest]);

  useEffect(() => {
    if (status === 'unauthenticated') void settle?.();
  }, [settle, status]);

  useEffect(() => {
    if (!memberId) return;
    const token = new AbortController();
    void adopt(token.signal);
    return () => token.abort();
  }, [memberId, returns]);
}

/** A moment in the inactive state (a dialog, the app switcher) is no absence. */
function useReturnsFromBackground(listens: boolean): number {
  const [returns, setReturns] = useState(0);
  useEffect(() => {
    if (!listens) return;
    let wasAway = false;
    return onAppStateChange((state) => {
      if (state === 'active' && wasAway) setReturns((count) => count + 1);
      if (state !== 'inactive') wasAway = state === 'background';
    });
  }, [listens]);
  return returns;
}

async function adoptLanguage(session: AuthSession, language: LocaleContextValue, signal: AbortSignal) {
  const picks = language.readPickCount();
  const slot = session.takeProbeAnswer();
  if (session.takeAccountCreated()) await language.keepChoiceForAccount(language.locale, picks);
  const outcome = await language.syncUnsyncedChoice();
  if (signal.aborted || outcome === 'kept' || outcome === 'synced') return;

  try {
    const preferences = await readStoredPreferences(slot, language.readAccountWriteCount, signal);
    // A language picked meanwhile is the member's latest word.
    if (signal.aborted || language.readPickCount() !== picks) return;
    const stored = normalizeLocale(preferences.language);
    if (stored && stored !== language.locale) await adoptStored(language, stored);
  } catch (failure) {
    if (signal.aborted || isAbortError(failure)) return;
    logger.warn('Auth', 'stored language read failed; keeping the app language', failure);
  }
}

async function adoptStored({ adoptLocale }: LocaleContextValue, stored: LocaleContextValue['locale']) {
  try {
    await adoptLocale(stored);
  } catch (failure) {
    logger.warn('Auth', 'adopting the stored language failed; the app keeps its own', failure);
  }
}

/** The answer that proved the session serves, unless the account has taken another language since. */
async function readStoredPreferences(
  slot: ProbeSlot | null,
  readAccountWriteCount: () => number,
  signal: AbortSignal,
): Promise<UserPreferences> {
  const probed = slot && (await Promise.race([slot.answer, pause(PROBE_ANSWER_WAIT_MS, signal)]));
  const isFresh = probed && probed.accountWrites === readAccountWriteCount();
  return isFresh ? probed.preferences : fetchUserPreferences({ signal });
}
