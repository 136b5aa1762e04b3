import { useEffect } from 'react';

import { consentFormOnScreen } from '../../ads/coordinator';
import {
  clearOtaReloadMarker,
  currentProcessToken,
  otaReloadBlocker,
  writeOtaReloadMarker,
} from '../../core/app/reloadGuard';
import { OTA_CHECK_MS } from '../../core/app/updateTimings';
import { breadcrumb, logger } from '../../core/logger';
import { onAppStateChange } from '../../device/appState';
import { fetchUpdate, isUpdateAvailable, overTheAirEnabled } from '../../device/overTheAir';
import { reloadApp } from '../../device/reloadApp';
import { currentRestorableRoute } from '../../navigation/lastScreen';

/** New scripts come in silently: fetched while the app is used, applied while it isn't, back to the same screen. */

const NETWORK_FAILURES = [
  /\btimed? ?out\b/i,
  /unable to resolve host|unknownhostexception|sockettimeoutexception|socketexception/i,
  /connection (?:closed|reset|refused|abort)/i,
  /failed to connect|unexpected end of stream|network is unreachable|stream was reset/i,
  /econn(?:reset|refused)/i,
  /hostname \S+ not verified/i,
];

export function isOtaNetworkFailure(error: unknown): boolean {
  return error instanceof Error && NETWORK_FAILURES.some((phrase) => phrase.test(error.message));
}

function report(failure: 'update check failed' | 'silent update download failed', error: unknown): void {
  if (isOtaNetworkFailure(error)) breadcrumb('Updates', `${failure}: network`);
  else logger.warn('Updates', failure, { error }, { userImpact: 'none' });
}

/** Follows the app's comings and goings; the answer ends it. */
function startSilentUpdates(): () => void {
  let lastCheckAt = 0;
  let downloaded = false;
  let reloading = false;

  async function check(): Promise<void> {
    let available: boolean;
    try {
      available = await isUpdateAvailable();
    } catch (error) {
      report('update check failed', error);
      return;
    }
    if (!available) return;
    try {
      if (await fetchUpdate()) downloaded = true;
    } catch (error) {
      lastCheckAt = 0;
      report('silent update download failed', error);
    }
  }

  function reload(): void {
    const blocker = otaReloadBlocker() ?? (consentFormOnScreen() ? 'consent' : null);
    const route = currentRestorableRoute();
    if (blocker || route === null) {
      logger.trace('Updates', 'a downloaded update waits for a quieter moment');
      return;
    }
    const at = Date.now();
    const process = currentProcessToken();
    if (!writeOtaReloadMarker({ route, at, backgroundedAt: at, ...(process && { process }) })) return;
    reloading = true;
    reloadApp().catch((error: unknown) => {
      reloading = false;
      clearOtaReloadMarker();
      logger.warn('Updates', 'the background update did not apply; the next cold start applies it', {
        error,
      });
    });
  }

  return onAppStateChange((state) => {
    if (!overTheAirEnabled()) return;
    if (state === 'active') {
      reloading = false;
      const since = Date.now() - lastCheckAt;
      if (lastCheckAt !== 0 && since >= 0 && since < OTA_CHECK_MS) return;
      lastCheckAt = Date.now();
      void check();
    } else if (state === 'background' && downloaded && !reloading) {
      reload();
    }
  });
}

export function useSilentOtaFetch(): void {
  useEffect(startSilentUpdates, []);
}
