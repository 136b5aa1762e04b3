/*
 * Offers an app that can take the link, in a sheet whose visibility the caller controls. The close
 * button and the sheet's own closing share onClose, while the main button calls onGet.
 */
import { AppSheet } from '../../chrome/sheets/AppSheet';
import { DownloadIcon } from '../../design/icons';
import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { isStoreBuild } from '../downloadManager';

/** No app took the link: names one that would. */
export function InstallSheet({
  locale,
  visible,
  onClose,
  onGet,
}: {
  locale: LocaleCode;
  visible: boolean;
  onClose: () => void;
  /**
   * Closing is left to the caller here: HandoffTabs hides the sheet in this handler before it
   * opens the store. The build kind picks the button's label, not the action.
   */
  onGet: () => void;
}) {
  const { colors } = useTheme();
  return (
    <AppSheet
      locale={locale}
      visible={visible}
      onClose={onClose}
      testID="handoff-install"
      header={{
        kind: 'gate',
        icon: <DownloadIcon size={26} color={colors.text} />,
        title: t(locale, 'library.handoff.install.title'),
        body: t(locale, 'library.handoff.install.body'),
      }}
      actions={{
        primary: {
          label: t(
            locale,
            isStoreBuild() ? 'library.handoff.install.getStore' : 'library.handoff.install.get',
          ),
          onPress: onGet,
          testID: 'handoff-install-get',
        },
        tertiary: { label: t(locale, 'common.close'), onPress: onClose, testID: 'handoff-install-close' },
      }}
    />
  );
}
