import { ScrollView, StyleSheet, Text, type ImageSourcePropType } from 'react-native';

import { useAds } from '../ads/AdsRuntimeProvider';
import { ScreenRoute } from '../chrome/screen/ScreenRoute';
import { useOwnPageHeading } from '../chrome/screen/screenRoles';
import { SettingsSection } from '../chrome/settings/settingsSections';
import { FollowUsSection } from '../community/follow/FollowUsSection';
import { ListRow } from '../design/rows';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, Spacing } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { LocalePicker } from './LocalePicker';
import { SettingsAccountAction } from './SettingsAccountAction';
import { SettingsLinks } from './SettingsLinks';
import { ThemeToggle } from './ThemeToggle';

type Props = {
  logo: ImageSourcePropType;
  /** The pages that this home app links. */
  links: readonly string[];
  /** Whose pages elsewhere are linked; none without it. */
  socialsApp?: string;
  /** Absent where the app can't be rated. */
  onRateApp?: () => void;
};

export function SettingsIndexScreen({ logo, ...props }: Props) {
  return (
    <ScreenRoute
      logo={logo}
      noHide
      render={({ locale, topInset }) => <Index locale={locale} topInset={topInset} {...props} />}
    />
  );
}

function Index({
  locale,
  topInset,
  links,
  socialsApp,
  onRateApp,
}: Omit<Props, 'logo'> & { locale: LocaleCode; topInset: number }) {
  const { colors, configurable } = useTheme();
  const ownHeading = useOwnPageHeading();
  const ads = useAds();
  return (
    <ScrollView
      style={{ backgroundColor: colors.background }}
      contentContainerStyle={[styles.column, { paddingTop: topInset + Spacing.three }]}
      testID="settings-index"
    >
      {ownHeading && (
        <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
          {t(locale, 'nav.settings')}
        </Text>
      )}
      <SettingsSection first testID="settings-section-language">
        <LocalePicker />
      </SettingsSection>
      <SettingsLinks locale={locale} routes={links} />
      {socialsApp && <FollowUsSection locale={locale} app={socialsApp} />}
      {onRateApp && (
        <SettingsSection testID="settings-section-rate">
          <ListRow
            title={t(locale, 'settings.rateApp')}
            accessibilityRole="link"
            divider={false}
            onPress={onRateApp}
            testID="settings-rate-app"
          />
        </SettingsSection>
      )}
      {configurable && (
        <SettingsSection
          title={t(locale, 'theme.label')}
          description={t(locale, 'theme.description')}
          testID="settings-section-theme"
        >
          <ThemeToggle locale={locale} />
        </SettingsSection>
      )}
      {ads.privacyOptionsRequired && (
        <SettingsSection testID="settings-section-ad-privacy">
          <ListRow
            title={t(locale, 'ads.privacy.row')}
            supporting={t(locale, 'ads.privacy.rowBody')}
            supportingLines={2}
            divider={false}
            onPress={ads.openPrivacyOptions}
            testID="settings-ad-privacy-options"
          />
        </SettingsSection>
      )}
      <SettingsSection testID="settings-section-account-action">
        <SettingsAccountAction locale={locale} />
      </SettingsSection>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  column: { paddingBottom: 96 },
  heading: { marginHorizontal: Spacing.three, fontFamily: FontFamily.semibold, fontSize: 24 },
});
