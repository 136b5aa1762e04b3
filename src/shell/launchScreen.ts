/*
 * Connects the app with the launch screen of the device, which may be missing: each call then does
 * nothing, and the time since the launch is null. The plain functions pass on single events, while
 * the two hooks decide when something is passed on. `useLaunchHandOver` waits for the first screen
 * and for the end of the cold start hold, and `useLaunchLabels` sends the words of the current
 * language. Both hooks get the function they call as an argument and don't reach for the device
 * themselves.
 */
import { useEffect, useRef } from 'react';

import { useColdStartHold } from '../ads/coldStartHold';
import { useFirstScreenReady } from '../chrome/screen/FirstScreenReady';
import { number } from '../core/narrow';
import { launchScreen, type LaunchScreen } from '../device/launchScreen';
import type { LocaleCode } from '../i18n/locales';
import { hasTranslation, t } from '../i18n/translate';

export const LAUNCH_LABEL_KEYS = {
  word: 'launch.pleaseWait',
  almostReady: 'launch.almostReady',
  newVersion: 'launch.newVersion',
  version: 'launch.version',
  failedTitle: 'launch.failedTitle',
  restart: 'launch.restart',
} as const;

/** Milliseconds since the process started; null where nobody can tell. */
export function attachLaunchScreen(): number | null {
  // Zero is a valid time and stays zero. A negative number becomes null like a missing one, so
  // callers have a single case to handle.
  const sinceLaunch = number(launchScreen?.attach());
  return sinceLaunch !== undefined && sinceLaunch >= 0 ? sinceLaunch : null;
}

export function hideLaunchScreen(): void {
  launchScreen?.hide();
}

export function adPendingLaunchScreen(): void {
  launchScreen?.adPending();
}

export function setLaunchConsentOpen(open: boolean): void {
  launchScreen?.consentOpen(open);
}

export function setLaunchAdLoading(loading: boolean): void {
  // Here the method itself may be missing too, not only the launch screen, hence the second
  // question mark.
  launchScreen?.adLoading?.(loading);
}

type SetLabels = LaunchScreen['setLabels'];

export const setLaunchLabels: SetLabels = (...labels) => launchScreen?.setLabels(...labels);

/** The launch screen goes once: when the first screen stands and no advertisement is awaited any more. */
export function useLaunchHandOver(hide: () => void): void {
  const firstScreenReady = useFirstScreenReady();
  const { held } = useColdStartHold();
  // A ref, because changing it must not cause another render.
  const handedOver = useRef(false);

  useEffect(() => {
    // The effect runs again whenever `held` changes or the caller passes a new `hide`. Without the
    // ref, each such run after the hand-over would hide the launch screen once more.
    if (handedOver.current || !firstScreenReady || held) return;
    handedOver.current = true;
    hide();
  }, [firstScreenReady, held, hide]);
}

/** Where a language lacks one of the labels, the launch screen keeps its own. */
export function useLaunchLabels(locale: LocaleCode, setLabels: SetLabels): void {
  useEffect(() => {
    const { word, almostReady, newVersion, version, failedTitle, restart } = LAUNCH_LABEL_KEYS;
    // All six or none: a single missing translation keeps the call from happening, so languages
    // are never mixed within one set. Labels that an earlier locale has set aren't taken back.
    if (!Object.values(LAUNCH_LABEL_KEYS).every((key) => hasTranslation(locale, key))) return;
    // The labels go by position, so this order has to match that of `setLabels` in the device
    // module; the names of the keys don't travel along.
    setLabels(
      t(locale, word),
      t(locale, almostReady),
      t(locale, newVersion),
      t(locale, version),
      t(locale, failedTitle),
      t(locale, restart),
    );
  }, [locale, setLabels]);
}
