/*
 * Shows how strong a typed password is, as four bars and a word beneath them that also serves as
 * the spoken label. The level from 0 to 4 sets both the number of lit bars and the colour, while a
 * password that breaks a basic rule gets that rule as its text instead.
 */
import { StyleSheet, Text, View } from 'react-native';

import { repeat } from '../../design/ghosts';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import {
  calculatePasswordStrength,
  getStrengthKey,
  isPasswordAsciiOnly,
  MAX_PASSWORD_LENGTH,
} from './passwordStrength';

export function PasswordStrengthMeter({ locale, password }: { locale: LocaleCode; password: string }) {
  const { colors } = useTheme();
  if (!password) return null;
  const level = calculatePasswordStrength(password);
  // Levels 0 and 1 are red, 2 and 3 amber, 4 green. At least one bar is lit, so level 0 looks like
  // level 1 and only the text tells them apart.
  const color = level < 2 ? colors.danger : level < 4 ? colors.warning : colors.success;
  // A forbidden password scores 0, so without this precedence it would read as very weak and the
  // cause would stay hidden.
  const label = t(locale, `validation.password.strength.${problemWith(password) ?? getStrengthKey(level)}`);
  return (
    <View
      accessible
      accessibilityLabel={label}
      accessibilityLiveRegion="polite"
      style={styles.meter}
      testID="password-strength"
    >
      <View style={styles.bars}>
        {repeat(4, (bar) => (
          <View
            key={bar}
            style={[styles.bar, { backgroundColor: bar < Math.max(1, level) ? color : colors.border }]}
            testID={`password-strength-bar-${bar}`}
          />
        ))}
      </View>
      <Text style={[styles.label, { color }]}>{label}</Text>
    </View>
  );
}

function problemWith(password: string): 'tooLong' | 'invalidChars' | null {
  if (password.length > MAX_PASSWORD_LENGTH) return 'tooLong';
  return isPasswordAsciiOnly(password) ? null : 'invalidChars';
}

const styles = StyleSheet.create({
  meter: { gap: Spacing.one },
  bars: { flexDirection: 'row', gap: 4 },
  bar: { flex: 1, height: 4, borderRadius: Radius.full },
  label: { fontFamily: FontFamily.medium, fontSize: FontSize.caption },
});
