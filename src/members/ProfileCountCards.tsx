import { StyleSheet, Text, View } from 'react-native';

import type { ProfileTab } from '../core/routes/profilePaths';
import { CHROME_TEXT } from '../design/chromeText';
import { Pressable } from '../design/Pressable';
import { selectedFill } from '../design/rows';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../design/theme/tokens';
import { FittedText } from '../device/FittedText';
import type { LocaleCode } from '../i18n/locales';
import { formatCount } from '../i18n/numbers';
import { t } from '../i18n/translate';

export const PROFILE_COUNT_CARD_MIN_HEIGHT = MIN_TOUCH_TARGET + Spacing.three;

const KEYS: readonly ProfileTab[] = ['collections', 'posts', 'replies'];

/** How much a member has made and written; each number leads to it. */
export function ProfileCountCards({
  locale,
  counts,
  current,
  onPress,
}: {
  locale: LocaleCode;
  counts: Record<ProfileTab, number>;
  /** The open tab; null where the cards lead to other pages. */
  current?: ProfileTab | null;
  onPress: (key: ProfileTab) => void;
}) {
  const { colors } = useTheme();
  const areTabs = Boolean(current);
  return (
    <View accessibilityRole={areTabs ? 'tablist' : undefined} style={styles.row}>
      {KEYS.map((key) => {
        const selected = key === current;
        return (
          <Pressable
            key={key}
            accessibilityRole={areTabs ? 'tab' : 'button'}
            accessibilityState={areTabs ? { selected } : undefined}
            accessibilityLabel={t(locale, `library.profile.countCard.${key}`, { count: counts[key] })}
            onPress={() => onPress(key)}
            style={[
              styles.card,
              selected
                ? { borderColor: colors.text, backgroundColor: selectedFill(colors) }
                : { borderColor: colors.border, backgroundColor: colors.surface },
            ]}
            testID={`profile-count-${key}`}
          >
            <Text {...CHROME_TEXT} style={[styles.count, { color: colors.text }]}>
              {formatCount(locale, counts[key])}
            </Text>
            <FittedText
              {...CHROME_TEXT}
              minimumFontScale={0.75}
              style={[Type.small, { color: colors.textSecondary }]}
            >
              {t(locale, `library.profile.tab.${key}`)}
            </FittedText>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: Spacing.two },
  card: {
    flex: 1,
    minWidth: 0,
    minHeight: PROFILE_COUNT_CARD_MIN_HEIGHT,
    padding: Spacing.one,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: Radius.md,
  },
  count: { fontFamily: FontFamily.semibold, fontSize: FontSize.h3 },
});
