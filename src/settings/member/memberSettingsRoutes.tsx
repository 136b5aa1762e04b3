import type { ComponentType } from 'react';
import type { ImageSourcePropType } from 'react-native';

import { ScreenRoute } from '../../chrome/screen/ScreenRoute';
import { BRAND_MARK } from '../../design/brandMark';
import type { LocaleCode } from '../../i18n/locales';
import { LUMORA_PREFERENCE_FIELDS, PreferencesLoadingPage, PreferencesScreen } from './PreferencesScreen';
import { RelationshipsScreen } from './RelationshipsScreen';

export type MemberScreenProps = { locale: LocaleCode; topInset?: number };

/** A page of settings for members. Its loading page also stands in while the session is checked. */
export type MemberScreen = ComponentType<MemberScreenProps> & {
  routeLoading?: ComponentType<MemberScreenProps>;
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
}: { logo: ImageSourcePropType } & Omit<Parameters<typeof PreferencesScreen>[0], keyof MemberScreenProps>) {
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

export const BlocksRoute = () => <MemberSettingsRoute logo={BRAND_MARK} screen={RelationshipsScreen} />;

export const LumoraPreferencesRoute = () => (
  <PreferencesRoute logo={BRAND_MARK} fields={LUMORA_PREFERENCE_FIELDS} activitySharing />
);
