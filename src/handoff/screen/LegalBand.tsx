/*
 * Draws a legal line and a link to the full policy, with the wording chosen by variant. Opening
 * the policy is left to the caller, and the variant also ends up in the test id.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '../../design/Pressable';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/** Stands under every state of the hand-off screen: whose files these are, and the policy in full. */
export function LegalBand({
  locale,
  onReadPolicy,
  variant = 'links',
  compact = false,
}: {
  locale: LocaleCode;
  onReadPolicy: () => void;
  /** "links" where other people's sources stand above. */
  variant?: 'links' | 'noLinks';
  /**
   * Drops the hairline together with its top padding; GateSkeleton uses this and sets its own
   * margin around the band.
   */
  compact?: boolean;
}) {
  const { colors } = useTheme();
  return (
    <View
      testID={`handoff-legal-band-${variant}`}
      style={[styles.band, !compact && [styles.divided, { borderTopColor: colors.divider }]]}
    >
      <Text style={[styles.text, { color: colors.textMuted }]}>
        {t(locale, variant === 'links' ? 'library.handoff.legalBand' : 'library.handoff.legalBandNoLinks')}
      </Text>
      <Pressable role="link" onPress={onReadPolicy} style={styles.link} testID="handoff-read-policy">
        <Text style={[styles.linkText, { color: colors.textSecondary }]}>
          {t(locale, 'library.handoff.readPolicy')}
        </Text>
      </Pressable>
    </View>
  );
}

/**
 * The divider's colour is added at render time because it comes from the theme. The link keeps the
 * full touch height but is only as wide as its text.
 */
const styles = StyleSheet.create({
  band: { alignSelf: 'stretch' },
  divided: { borderTopWidth: HAIRLINE, paddingTop: Spacing.three },
  text: { ...Type.small, lineHeight: 18 },
  link: { alignSelf: 'flex-start', minHeight: MIN_TOUCH_TARGET, justifyContent: 'center' },
  linkText: { fontFamily: FontFamily.medium, fontSize: FontSize.small, textDecorationLine: 'underline' },
});
