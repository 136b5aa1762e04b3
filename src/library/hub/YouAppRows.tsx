import type { ComponentType } from 'react';

import { useAccountMenuExtras } from '../../chrome/account/accountMenuExtras';
import { SettingsRows, SettingsSection } from '../../chrome/settings/settingsSections';
import { ROUTES } from '../../core/routes/routePaths';
import { HelpIcon, SettingsIcon, StarBorderIcon } from '../../design/icons';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { HubRowView, type HubRow, type HubRowProps } from './HubRowView';

/** Without a count, whatever the row knows. */
export function PlainHubRow({ item, last }: HubRowProps) {
  return <HubRowView item={{ ...item, count: null }} last={last} />;
}

/** What everybody finds on the You tab: the app's own settings, help and store listing. */
export function YouAppRows({
  locale,
  row: Row = PlainHubRow,
}: {
  locale: LocaleCode;
  row?: ComponentType<HubRowProps>;
}) {
  const { push } = useLocaleRouter(locale);
  const { onRateApp } = useAccountMenuExtras();

  const rows: HubRow[] = [
    {
      key: 'settings',
      title: t(locale, 'nav.settings'),
      Icon: SettingsIcon,
      onPress: () => push(ROUTES.SETTINGS),
    },
    { key: 'help', title: t(locale, 'nav.helpSupport'), Icon: HelpIcon, onPress: () => push(ROUTES.HELP) },
  ];
  if (onRateApp) {
    rows.push({
      key: 'rate-app',
      title: t(locale, 'settings.rateApp'),
      Icon: StarBorderIcon,
      onPress: onRateApp,
      external: true,
    });
  }

  return (
    <SettingsSection testID="mylist-group-app">
      <SettingsRows>
        {rows.map((item) => (
          <Row key={item.key} item={item} />
        ))}
      </SettingsRows>
    </SettingsSection>
  );
}
