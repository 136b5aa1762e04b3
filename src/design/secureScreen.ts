/*
 * Asks the device to block screen capture while a screen wants it, and releases the block
 * afterwards. The hook keeps one key per mounted caller and runs secureWindow in an effect, whose
 * cleanup is the function that secureWindow returns. A request that fails for want of a window is
 * repeated after a delay or when the app becomes active; other failures are logged and not
 * repeated.
 */
import { useEffect, useState } from 'react';

import { breadcrumb, logger } from '../core/logger';
import { fields, text } from '../core/narrow';
import { currentAppState, onAppActive } from '../device/appState';
import { blockScreenCapture, releaseScreenCapture } from '../device/screenCapture';

const RETRY_DELAY_MS = 500;
const TIMED_RETRIES = 3;

let keys = 0;
const nextKey = () => `secure-screen-${++keys}`;

/**
 * Keeps the window out of screenshots while `enabled`. True once the first request is answered, granted or not:
 * a screen that can't be secured still has to show.
 */
export function useSecureScreen(enabled: boolean): boolean {
  const [key] = useState(nextKey);
  const [settled, setSettled] = useState(false);

  useEffect(() => {
    if (!enabled) return;
    const release = secureWindow(key, () => setSettled(true));
    return () => {
      release();
      setSettled(false);
    };
  }, [enabled, key]);

  // When enabled turns false, this render already answers false, before the cleanup has reset
  // settled.
  return enabled && settled;
}

function secureWindow(key: string, onSettled: () => void): () => void {
  let alive = true;
  let retries = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let stopForeground: (() => void) | undefined;

  const stopWaiting = () => {
    clearTimeout(timer);
    timer = undefined;
    stopForeground?.();
    stopForeground = undefined;
  };

  // The catch turns a refusal into a normal end, so onSettled runs after it too.
  const request = () => blockScreenCapture(key).catch(refused);

  const again = async () => {
    stopWaiting();
    // A refused key counts as blocked until it is released; without that the next request would do nothing.
    await releaseScreenCapture(key).catch(() => undefined);
    // The screen may have gone during the release; a block requested now would have nobody left to
    // release it.
    if (alive) await request();
  };

  const refused = (failure: unknown) => {
    if (!lacksWindow(failure)) {
      logger.error('ui', 'could not secure the window; this screen stays capturable', failure, {
        userImpact: 'risk',
      });
      return;
    }
    breadcrumb('ui', 'secure window deferred: no current Activity');
    if (!alive) return;
    stopForeground?.();
    stopForeground = onAppActive(() => void again());
    // At most three timed tries in all, 500 ms apart; after them only the app becoming active
    // starts another.
    if (currentAppState() === 'active' && !timer && retries < TIMED_RETRIES) {
      retries += 1;
      timer = setTimeout(again, RETRY_DELAY_MS);
    }
  };

  void request().then(() => {
    if (alive) onSettled();
  });

  return () => {
    alive = false;
    stopWaiting();
    releaseScreenCapture(key).catch((error) =>
      logger.warn('ui', 'could not release the secure window', error),
    );
  };
}

function lacksWindow(failure: unknown): boolean {
  const { code, message } = fields(failure) ?? {};
  return (
    code === 'ERR_MISSING_ACTIVITY' || /current activity is no longer available/i.test(text(message) ?? '')
  );
}
