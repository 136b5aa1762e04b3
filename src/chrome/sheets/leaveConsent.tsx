import { useState, type ReactNode } from 'react';

import type { NamedIcon } from '../../design/icons';
import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { AppSheet } from './AppSheet';

const ICON_PX = 28;

/** Asks before something opens in an app that isn't ours. */
export function useLeaveConsent<Target>({
  locale,
  testID,
  Icon,
  title,
  body,
  onOpen,
}: {
  locale: LocaleCode;
  testID: string;
  Icon: NamedIcon;
  title: string;
  body: string;
  onOpen: (target: Target) => void;
}): { ask: (target: Target) => void; sheet: ReactNode } {
  const { colors } = useTheme();
  const [pending, setPending] = useState<{ target: Target } | null>(null);
  const close = () => setPending(null);
  const open = () => {
    close();
    if (pending) onOpen(pending.target);
  };

  const sheet = (
    <AppSheet
      locale={locale}
      visible={pending !== null}
      onClose={close}
      testID={testID}
      header={{ kind: 'gate', icon: <Icon size={ICON_PX} color={colors.text} />, title, body }}
      actions={{
        primary: { label: t(locale, 'library.handoff.open'), onPress: open, testID: `${testID}-open` },
        secondary: { label: t(locale, 'common.cancel'), onPress: close, testID: `${testID}-cancel` },
      }}
    />
  );
  return { ask: (target) => setPending({ target }), sheet };
}
