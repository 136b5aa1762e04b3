import { StyleSheet, Text, View } from 'react-native';

import { HourglassIcon } from '../../design/icons';
import { NOTICE_SHEET } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

const { iconPx, titlePx, bodyPx, bodyMaxWidthPx } = NOTICE_SHEET.gate;

/** Stands where something isn't built yet. */
export function ComingSoon({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  return (
    <View style={styles.block} testID="coming-soon">
      <View style={[styles.disc, { backgroundColor: colors.surfaceElevated }]}>
        <HourglassIcon size={28} color={colors.textSecondary} />
      </View>
      <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
        {t(locale, 'comingSoon.heading')}
      </Text>
      <Text style={[styles.about, { color: colors.textMuted }]}>{t(locale, 'comingSoon.description')}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  block: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.three,
    padding: Spacing.five,
  },
  disc: {
    width: iconPx,
    height: iconPx,
    borderRadius: iconPx / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  heading: { fontFamily: FontFamily.bold, fontSize: titlePx, textAlign: 'center' },
  about: {
    fontFamily: FontFamily.regular,
    fontSize: bodyPx,
    lineHeight: 19,
    textAlign: 'center',
    maxWidth: bodyMaxWidthPx,
  },
});
