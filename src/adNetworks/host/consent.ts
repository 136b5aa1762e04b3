import { applyAnalyticsConsent } from '../../ads/analyticsConsent';
import { followColdStartConsentFormFocus, markColdStartConsentOpen } from '../../ads/coldStartHold';
import { markConsentFormOnScreen } from '../../ads/coordinator';
import { logger } from '../../core/logger';
import { adsConsent, type ConsentInfo } from '../../device/adsConsent';
import type { createRetries } from './retries';

type ConsentFollower = {
  retries: ReturnType<typeof createRetries>;
  /** Whether nobody needs an answer any more. */
  isOver(): boolean;
  canRequest(): boolean;
  /** What the phone remembers of an earlier answer. */
  onStored(consent: ConsentInfo): void;
  onAnswer(consent: ConsentInfo): void;
  /** Nobody can say for now. */
  onUnknown(): void;
};

/** Finds out whether the person allows ads, and asks them where they have to be asked. */
export function createConsent({
  retries,
  isOver,
  canRequest,
  onStored,
  onAnswer,
  onUnknown,
}: ConsentFollower) {
  let formClosed: Promise<void> = Promise.resolve();

  async function gather(): Promise<void> {
    try {
      onStored(await adsConsent.getConsentInfo());
    } catch (error) {
      logger.warn('ADS', 'stored consent unreadable; waiting for the form', error);
    }

    try {
      const { status } = await adsConsent.requestInfoUpdate();
      if (isOver()) return;
      onAnswer(await ask(status === 'REQUIRED'));
      retries.succeeded('consent');
    } catch (error) {
      logger.warn('ADS', 'consent gathering failed; using the stored consent', error);
      await fallBackToStored();
      if (!canRequest()) retries.schedule('consent', () => void gather());
    }
    await applyAnalyticsConsent();
  }

  function ask(formIsDue: boolean): Promise<ConsentInfo> {
    if (!formIsDue) return adsConsent.loadAndShowConsentFormIfRequired();
    const answer = showForm();
    const closed = () => {};
    formClosed = answer.then(closed, closed);
    return answer;
  }

  async function fallBackToStored(): Promise<void> {
    try {
      onAnswer(await adsConsent.getConsentInfo());
    } catch (error) {
      logger.warn('ADS', 'consent info unreadable; asking again later', error);
      onUnknown();
    }
  }

  return {
    gather,
    /** Settles once no form is on screen. */
    formClosed: () => formClosed,
  };
}

/** The form belongs to the person: no ad covers it, and the launch waits for it. */
async function showForm(): Promise<ConsentInfo> {
  markConsentFormOnScreen(true);
  markColdStartConsentOpen(true);
  const stopFollowing = followColdStartConsentFormFocus();
  try {
    return await adsConsent.loadAndShowConsentFormIfRequired();
  } finally {
    stopFollowing();
    markColdStartConsentOpen(false);
    markConsentFormOnScreen(false);
  }
}
