/*
 * Connects the consent sheet for leaving the app with the opening of a YouTube trailer. The caller
 * renders the returned sheet and calls `ask` with a trailer, which comes back to `onOpen` as the
 * one to open.
 */
import type { ReactNode } from 'react';

import { useLeaveConsent } from '../../../chrome/sheets/leaveConsent';
import { ClapperIcon } from '../../../design/icons';
import { useToast } from '../../../design/toast/ToastProvider';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import type { CatalogTrailer } from '../../../titles/types';
import { openYouTubeTrailer } from './trailers';

/** Asks before a trailer leaves the app, each time. */
export function useYouTubeTrailerConsent(
  locale: LocaleCode,
  testID = 'youtube-consent',
): { ask: (trailer: CatalogTrailer) => void; sheet: ReactNode } {
  const toast = useToast();
  const open = async (trailer: CatalogTrailer) => {
    // A failed opening arrives as `false`, not as a rejection, so the result has to be checked for
    // the toast to appear.
    if (!(await openYouTubeTrailer(trailer))) {
      toast.show(t(locale, 'errors.unexpected'), { tone: 'error' });
    }
  };
  return useLeaveConsent<CatalogTrailer>({
    locale,
    testID,
    Icon: ClapperIcon,
    title: t(locale, 'catalog.trailer.youtubeConsent.title'),
    body: t(locale, 'catalog.trailer.youtubeConsent.body'),
    onOpen: (trailer) => void open(trailer),
  });
}
