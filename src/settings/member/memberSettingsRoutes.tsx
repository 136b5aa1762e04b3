import type { ComponentType } from 'react';
import type { ImageSourcePropType } from 'react-native';

import { ScreenRoute } from '../../chrome/screen/ScreenRoute';
import type { SettingsScreenProps } from '../../chrome/settings/settingsPage';
import { BRAND_MARK } from '../../design/brandMark';
import { NO_PLAYER_NOTIFICATION_CATEGORIES } from '../../push/notificationRecords';
import { DevicesScreen } from '../devices/DevicesScreen';
import {
  LUMORA_NOTIFICATION_TRANSPORTS,
  NotificationSettingsLoadingPage,
  NotificationSettingsScreen,
} from '../notifications/NotificationSettingsScreen';
import { LUMORA_PREFERENCE_FIELDS, PreferencesLoadingPage, PreferencesScreen } from './PreferencesScreen';
import { RelationshipsScreen } from './RelationshipsScreen';

/** A page of settings for members. Its loading page also stands in while the session is checked. */
export type MemberScreen = ComponentType<SettingsScreenProps> & {
  routeLoading?: ComponentType<SettingsScreenProps>;
};

const REASON = 'library.signIn.settings';

export function MemberSettingsRoute({
  logo,
  screen: Screen,
}: {
  logo: ImageSourcePropType;
  screen: MemberScreen;
}) {
  const Loading = Screen.routeLoading;
  return (
    <ScreenRoute
      logo={logo}
      memberOnlyReasonKey={REASON}
      render={({ locale, topInset }) => <Screen locale={locale} topInset={topInset} />}
      renderLoading={Loading && ((page) => <Loading {...page} />)}
    />
  );
}

export function PreferencesRoute({
  logo,
  ...options
}: { logo: ImageSourcePropType } & Omit<Parameters<typeof PreferencesScreen>[0], keyof SettingsScreenProps>) {
  return (
    <ScreenRoute
      logo={logo}
      memberOnlyReasonKey={REASON}
      render={({ locale, topInset }) => (
        <PreferencesScreen locale={locale} topInset={topInset} {...options} />
      )}
      renderLoading={(page) => <PreferencesLoadingPage {...page} {...options} />}
    />
  );
}

export function NotificationSettingsRoute({
  logo,
  ...options
}: { logo: ImageSourcePropType } & Required<
  Pick<Parameters<typeof NotificationSettingsScreen>[0], 'transports' | 'categories'>
>) {
  return (
    <ScreenRoute
      logo={logo}
      memberOnlyReasonKey={REASON}
      render={({ locale, topInset }) => (
        <NotificationSettingsScreen locale={locale} topInset={topInset} {...options} />
      )}
      renderLoading={(page) => <NotificationSettingsLoadingPage {...page} transports={options.transports} />}
    />
  );
}

export const DevicesRoute = () => <MemberSettingsRoute logo={BRAND_MARK} screen={DevicesScreen} />;

export const LumoraNotificationSettingsRoute = () => (
  <NotificationSettingsRoute
    logo={BRAND_MARK}
    transports={LUMORA_NOTIFICATION_TRANSPORTS}
    categories={NO_PLAYER_NOTIFICATION_CATEGORIES}
  />
);

export const BlocksRoute = () => <MemberSettingsRoute logo={BRAND_MARK} screen={RelationshipsScreen} />;

export const LumoraPreferencesRoute = () => (
  <PreferencesRoute logo={BRAND_MARK} fields={LUMORA_PREFERENCE_FIELDS} activitySharing />
);
