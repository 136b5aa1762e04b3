/*
 * Asks for consent before the first other source is opened and remembers the answer in memory and
 * in the device's store. A tap reads the flag first, then either opens the source or shows the
 * sheet; accepting stores the flag and opens.
 */
import type { ReactNode } from 'react';

import { useLeaveConsent } from '../../chrome/sheets/leaveConsent';
import { logger } from '../../core/logger';
import { asyncStore } from '../../device/asyncStore';
import { LinkIcon } from '../../design/icons';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

export const OTHER_SOURCE_SEEN_KEY = 'lumora.handoff.otherSourcePromptSeen';

/**
 * Shared by all users of this module; once true, the store isn't read again until a reset.
 */
let seen = false;

export async function readOtherSourceSeen(store = asyncStore): Promise<boolean> {
  if (seen) return true;
  try {
    seen = (await store.getItem(OTHER_SOURCE_SEEN_KEY)) === '1';
    return seen;
  } catch (error) {
    logger.warn('OtherSourceSeen', 'flag not read; the sheet shows again', { error });
    return false;
  }
}

export async function markOtherSourceSeen(store = asyncStore): Promise<void> {
  try {
    await store.setItem(OTHER_SOURCE_SEEN_KEY, '1');
    // Set only after the write succeeded, so a failed write leaves the next tap asking again.
    seen = true;
  } catch (error) {
    logger.warn('OtherSourceSeen', 'flag not stored; the next tap asks again', { error });
  }
}

/** Forgets what this process knows; what is stored stays. */
export function __resetOtherSourceSeen(): void {
  seen = false;
}

/** Tells once on each device that other sources open in an app that isn't ours, and opens them. */
export function useOtherSourceConsent<Reference>(
  locale: LocaleCode,
  onOpen: (reference: Reference) => void,
  testID = 'handoff-other-source',
): { ask: (reference: Reference) => void; sheet: ReactNode } {
  const consent = useLeaveConsent<Reference>({
    locale,
    testID,
    Icon: LinkIcon,
    title: t(locale, 'library.handoff.otherSource.title'),
    body: t(locale, 'library.handoff.otherSource.body'),
    onOpen(reference) {
      // Not awaited: a slow or failing store must not hold up the opening.
      void markOtherSourceSeen();
      onOpen(reference);
    },
  });
  const ask = (reference: Reference) => {
    // The read turns its own failures into false, so a broken store leads to the sheet rather than
    // to a dead tap.
    void readOtherSourceSeen().then((known) => (known ? onOpen(reference) : consent.ask(reference)));
  };
  return { ask, sheet: consent.sheet };
}
