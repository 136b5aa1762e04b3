/*
 * Catches, reads and drops one named cookie, through the native jar where there is one and through
 * the answer cookies otherwise. Which of the two is used is asked anew on each call. Failures to
 * read or clear end as a warning in the log.
 */
import { forgetAnswerCookie, readAnswerCookie } from '../../device/answerCookies';
import {
  clearCapturedCookie,
  configureCookieJar,
  isCookieJarAvailable,
  readCapturedCookie,
} from '../../device/nativeCore';
import { logger } from '../logger';

export type CookieJar = {
  /** Tells the jar which answers bring the cookie. A refusal is a warning, never a failure. */
  configure(requestPaths: readonly string[]): void;
  captured(): string | undefined;
  empty(): void;
};

/** The jar that catches one cookie from the answers of the API. */
export function openCookieJar(origin: string, name: string): CookieJar {
  let configured = false;

  function accepts(requestPaths: readonly string[]): boolean {
    try {
      return configureCookieJar(origin, name, requestPaths);
    } catch {
      // A throw counts as a refusal, so both end in the same warning.
      return false;
    }
  }

  return {
    configure(requestPaths) {
      // Only success is remembered: after a refusal the next call tries again, while after a
      // success other paths are ignored.
      if (configured || !isCookieJarAvailable()) return;
      configured = accepts(requestPaths);
      if (configured) return;
      const message =
        'the native cookie jar refused its configuration; sign-in cannot persist on this process';
      logger.warn('session-store', message, { origin, name });
    },

    captured() {
      try {
        const value = isCookieJarAvailable() ? readCapturedCookie() : readAnswerCookie(origin, name);
        // A blank value counts as no cookie.
        return value?.trim() || undefined;
      } catch (failure) {
        logger.warn('session-store', 'could not read the native cookie jar', failure);
        return undefined;
      }
    },

    empty() {
      try {
        if (isCookieJarAvailable()) clearCapturedCookie();
        else forgetAnswerCookie(origin, name);
      } catch (failure) {
        logger.warn('session-store', 'could not clear the native cookie jar', failure);
      }
    },
  };
}
