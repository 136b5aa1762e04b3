/*
 * Builds the group of app rows for the You tab. YouAppRows puts the entries together as data, with
 * title, icon and press handler, and draws each through a row component that the caller may
 * replace. PlainHubRow is the default look, and a replacement can wrap it to filter rows.
 */
import type { ComponentType } from 'react';

import { useAccountMenuExtras } from '../chrome/account/accountMenuExtras';
import { SettingsRows, SettingsSection } from '../chrome/settings/settingsSections';
import { ROUTES } from '../core/routes/routePaths';
import { ChevronForwardIcon, HelpIcon, SettingsIcon, StarBorderIcon, type NamedIcon } from '../design/icons';
import { ListRow } from '../design/rows';
import { useTheme } from '../design/theme/ThemeProvider';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { useLocaleRouter } from '../navigation/localeRouter';

export type HubRow = {
  /**
   * Identifies the row in React, in its test ID and for row components that pick by key, so
   * renaming one affects those too.
   */
  key: string;
  title: string;
  Icon: NamedIcon;
  count?: number | null;
  onPress: () => void;
  /** Leaves the app. */
  external?: boolean;
};

export type HubRowProps = {
  item: HubRow;
  /** Given by the group around the row. */
  last?: boolean;
};

const HUB_ICON_SIZE = 22;

/**
 * A row that leaves the app is announced as a link and has no chevron, since the chevron stands
 * for a further page inside the app.
 */
export function PlainHubRow({ item: { key, title, Icon, onPress, external = false }, last }: HubRowProps) {
  const { colors } = useTheme();
  return (
    <ListRow
      title={title}
      leading={<Icon size={HUB_ICON_SIZE} color={colors.text} />}
      accessory={!external && <ChevronForwardIcon size={20} color={colors.textMuted} />}
      onPress={onPress}
      accessibilityRole={external ? 'link' : 'button'}
      accessibilityLabel={title}
      last={last}
      testID={`mylist-row-${key}`}
    />
  );
}

/** What everybody finds on the You tab: the app's own settings, help and store listing. */
export function YouAppRows({
  locale,
  row: Row = PlainHubRow,
}: {
  locale: LocaleCode;
  /**
   * Gets the item and may render nothing for it; the list of rows itself is not changed by that.
   */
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
  // The rating row exists only when there is a handler to run. It is pushed last, so it stands
  // below settings and help.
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
    <SettingsSection first testID="mylist-group-app">
      <SettingsRows>
        {rows.map((item) => (
          <Row key={item.key} item={item} />
        ))}
      </SettingsRows>
    </SettingsSection>
  );
}
