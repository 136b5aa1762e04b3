import { useState, type ReactNode } from 'react';

import { AppSheet } from '../../chrome/sheets/AppSheet';
import { logger } from '../../core/logger';
import { asyncStore } from '../../device/asyncStore';
import { LinkIcon } from '../../design/icons';
import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

export const OTHER_SOURCE_SEEN_KEY = 'lumora.handoff.otherSourcePromptSeen';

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
  const { colors } = useTheme();
  const [pending, setPending] = useState<{ reference: Reference } | null>(null);
  const close = () => setPending(null);

  const ask = (reference: Reference) => {
    void readOtherSourceSeen().then((known) => (known ? onOpen(reference) : setPending({ reference })));
  };
  const open = () => {
    close();
    void markOtherSourceSeen();
    if (pending) onOpen(pending.reference);
  };

  const sheet = (
    <AppSheet
      locale={locale}
      visible={pending !== null}
      onClose={close}
      testID={testID}
      header={{
        kind: 'gate',
        icon: <LinkIcon size={28} color={colors.text} />,
        title: t(locale, 'library.handoff.otherSource.title'),
        body: t(locale, 'library.handoff.otherSource.body'),
      }}
      actions={{
        primary: { label: t(locale, 'library.handoff.open'), onPress: open, testID: `${testID}-open` },
        secondary: { label: t(locale, 'common.cancel'), onPress: close, testID: `${testID}-cancel` },
      }}
    />
  );
  return { ask, sheet };
}
