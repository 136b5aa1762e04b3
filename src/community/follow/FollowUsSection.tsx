import { StyleSheet, View } from 'react-native';

import { SettingsSection } from '../../chrome/settings/settingsSections';
import { FacebookMarkIcon, InstagramMarkIcon, WhatsAppMarkIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { linkedPlatforms, openSocialLink, SOCIAL_PLATFORM_NAMES, useSocialLinks } from './socialLinks';

const MARKS = { whatsapp: WhatsAppMarkIcon, facebook: FacebookMarkIcon, instagram: InstagramMarkIcon };

/** The app's pages elsewhere, among the settings. */
export function FollowUsSection({ locale, app }: { locale: LocaleCode; app: string }) {
  const { colors } = useTheme();
  const links = useSocialLinks(app) ?? {};
  const platforms = linkedPlatforms(links);
  if (platforms.length === 0) return null;
  return (
    <SettingsSection title={t(locale, 'settings.followUs.heading')} testID="settings-section-follow-us">
      <View style={styles.marks}>
        {platforms.map((platform) => {
          const Mark = MARKS[platform];
          return (
            <Pressable
              key={platform}
              accessibilityRole="link"
              accessibilityLabel={t(locale, 'settings.followUs.platform', {
                platform: SOCIAL_PLATFORM_NAMES[platform],
              })}
              ripple="borderless"
              onPress={() => openSocialLink(links[platform] ?? '')}
              style={styles.mark}
              testID={`settings-follow-${platform}`}
            >
              <Mark size={26} color={colors.text} />
            </Pressable>
          );
        })}
      </View>
    </SettingsSection>
  );
}

const styles = StyleSheet.create({
  marks: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two },
  mark: {
    width: MIN_TOUCH_TARGET,
    height: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
