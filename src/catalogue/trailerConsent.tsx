/*
 * Holds a trailer back until the reader agrees to open it. The caller must render the returned
 * sheet, since ask merely stores the trailer, and that makes the sheet visible. Confirming or
 * cancelling clears it again.
 */
import { useState, type ReactNode } from 'react';

import { AppSheet } from '../chrome/sheets/AppSheet';
import { ClapperIcon } from '../design/icons';
import { useTheme } from '../design/theme/ThemeProvider';
import { useToast } from '../design/toast/ToastProvider';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { openYouTubeTrailer } from './trailers';
import type { CatalogTrailer } from './types';

/** Asks before a trailer leaves the app, each time. */
export function useYouTubeTrailerConsent(
  locale: LocaleCode,
  testID = 'youtube-consent',
): { ask: (trailer: CatalogTrailer) => void; sheet: ReactNode } {
  const { colors } = useTheme();
  const toast = useToast();
  // One value serves as both the trailer and the sheet's visibility, so the two can't disagree. A
  // second ask replaces the first trailer.
  const [pending, setPending] = useState<CatalogTrailer | null>(null);
  const close = () => setPending(null);

  // Closing first hides the sheet without waiting for the trailer. The pending read afterwards is
  // still the trailer, because this function keeps the value from its own render. A false result
  // shows the error toast.
  const open = async () => {
    close();
    if (pending && !(await openYouTubeTrailer(pending))) {
      toast.show(t(locale, 'errors.unexpected'), { tone: 'error' });
    }
  };

  const sheet = (
    <AppSheet
      locale={locale}
      visible={pending !== null}
      onClose={close}
      testID={testID}
      header={{
        kind: 'gate',
        icon: <ClapperIcon size={28} color={colors.text} />,
        title: t(locale, 'catalog.trailer.youtubeConsent.title'),
        body: t(locale, 'catalog.trailer.youtubeConsent.body'),
      }}
      actions={{
        primary: {
          label: t(locale, 'library.handoff.open'),
          onPress: () => void open(),
          testID: `${testID}-open`,
        },
        secondary: { label: t(locale, 'common.cancel'), onPress: close, testID: `${testID}-cancel` },
      }}
    />
  );
  return { ask: setPending, sheet };
}
