/*
 * Renders a small shield and a translated caption side by side, in the same muted colour, and
 * marks the caption as a header for screen readers.
 */
import { StyleSheet, Text, View } from 'react-native';

import { ShieldIcon } from '../../design/icons';
import { letterSpacing } from '../../design/letterSpacing';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/** Stands above what only staff can do. */
export function StaffGroupLabel({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  // Held in a variable because the letter spacing is worked out from the same text that is shown.
  const label = t(locale, 'community.staff.groupLabel');
  return (
    <View style={styles.row}>
      <ShieldIcon size={12} color={colors.textMuted} />
      <Text
        accessibilityRole="header"
        style={[styles.label, letterSpacing(label, 0.4), { color: colors.textMuted }]}
      >
        {label}
      </Text>
    </View>
  );
}

/**
 * Capitals are applied by the style, so the translation can stay in its normal case.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.one },
  label: {
    fontFamily: FontFamily.semibold,
    fontSize: FontSize.caption,
    textTransform: 'uppercase',
  },
});
