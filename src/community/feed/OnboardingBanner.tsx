import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { designEl } from '../../design/elementIds';
import { ChevronForwardIcon, CloseIcon, HelpIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { COMMUNITY_SURFACE } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/** Tells newcomers what the community is for. */
export function OnboardingBanner({
  locale,
  requestsEnabled,
  onOpenFaqs,
  onDismiss,
}: {
  locale: LocaleCode;
  requestsEnabled: boolean;
  onOpenFaqs?: () => void;
  onDismiss: () => void;
}) {
  const { colors } = useTheme();
  const body = requestsEnabled ? 'community.onboarding.body' : 'community.onboarding.bodyNoRequests';
  return (
    <View testID={designEl('faqBanner')}>
      <View style={[styles.card, { backgroundColor: colors.surface }]} testID="community-onboarding-cta">
        <Pressable
          accessibilityRole={onOpenFaqs && 'button'}
          accessibilityHint={onOpenFaqs && t(locale, 'community.onboarding.readFaqs')}
          disabled={!onOpenFaqs}
          onPress={onOpenFaqs}
          style={styles.main}
          testID="community-onboarding-main"
        >
          <HelpIcon size={24} color={colors.textSecondary} />
          <View style={styles.words}>
            <Text {...CHROME_TEXT} numberOfLines={1} style={[styles.title, { color: colors.text }]}>
              {t(locale, 'community.onboarding.title')}
            </Text>
            <Text {...CHROME_TEXT} numberOfLines={2} style={[styles.body, { color: colors.textSecondary }]}>
              {t(locale, body)}
            </Text>
          </View>
          {onOpenFaqs && <ChevronForwardIcon size={20} color={colors.textMuted} />}
        </Pressable>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t(locale, 'community.onboarding.dismiss')}
          ripple="borderless"
          onPress={onDismiss}
          style={styles.dismiss}
          testID="community-onboarding-dismiss"
        >
          <CloseIcon size={20} color={colors.textSecondary} />
        </Pressable>
      </View>
    </View>
  );
}

const { faqRowMinHeightPx, faqTitleSizePx, faqBodySizePx } = COMMUNITY_SURFACE;

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: faqRowMinHeightPx,
    marginHorizontal: Spacing.three,
    marginBottom: Spacing.two,
    borderRadius: Radius.xl,
  },
  main: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    minHeight: faqRowMinHeightPx,
    paddingStart: Spacing.three,
    paddingVertical: Spacing.two,
  },
  words: { flex: 1, minWidth: 0 },
  title: { fontFamily: FontFamily.bold, fontSize: faqTitleSizePx },
  body: { fontFamily: FontFamily.regular, fontSize: faqBodySizePx },
  dismiss: {
    width: MIN_TOUCH_TARGET,
    minHeight: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
