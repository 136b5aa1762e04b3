import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../design/chromeText';
import { CheckIcon } from '../design/icons';
import { Pressable } from '../design/Pressable';
import { selectedFill, selectedInk } from '../design/rows';
import { useTheme } from '../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';

export const THEME_TOGGLE_OPTIONS = [
  { value: 'light', labelKey: 'theme.light' },
  { value: 'dark', labelKey: 'theme.dark' },
  { value: 'auto', labelKey: 'theme.auto' },
] as const;

/** Only some home apps leave the choice to the person. */
export function ThemeToggle({ locale }: { locale: LocaleCode }) {
  const { colors, configurable, preference, setPreference } = useTheme();
  if (!configurable) return null;
  return (
    <View accessibilityRole="radiogroup" style={styles.row} testID="theme-toggle">
      {THEME_TOGGLE_OPTIONS.map(({ value, labelKey }) => {
        const isChosen = value === preference;
        const ink = isChosen ? selectedInk(colors) : colors.textSecondary;
        return (
          <Pressable
            key={value}
            accessibilityRole="radio"
            accessibilityState={{ selected: isChosen, checked: isChosen }}
            onPress={() => setPreference(value)}
            style={[
              styles.option,
              { borderColor: colors.divider },
              isChosen && { backgroundColor: selectedFill(colors) },
            ]}
            testID={`theme-${value}`}
          >
            {isChosen && <CheckIcon size={16} color={ink} />}
            <Text {...CHROME_TEXT} style={[Type.small, { color: ink }]}>
              {t(locale, labelKey)}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: Spacing.two },
  option: {
    flex: 1,
    minHeight: MIN_TOUCH_TARGET,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.one,
    borderWidth: 1,
    borderRadius: Radius.md,
  },
});
