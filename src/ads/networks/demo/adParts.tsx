/*
 * Supplies the pieces that placeholder ads are built from: a badge, a call to action and a drawn
 * picture. They take their colours from the current theme, and the picture needs no image file,
 * being made of a gradient and two round views.
 */
import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';

import { CHROME_TEXT } from '../../../design/chromeText';
import { gradientBackground } from '../../../design/gradient';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, Radius, Type } from '../../../design/theme/tokens';
import { useAppLocale } from '../../../i18n/LocaleProvider';
import { t } from '../../../i18n/translate';

/**
 * The label is translated into the app's language, unlike the fixed English words of the
 * placeholder.
 */
export function AdBadge() {
  const { colors } = useTheme();
  return (
    <Text
      {...CHROME_TEXT}
      style={[Type.caption, styles.badge, { color: colors.textSecondary, borderColor: colors.border }]}
    >
      {t(useAppLocale(), 'ads.label')}
    </Text>
  );
}

/** What an advertiser would call their next step. It leads nowhere here. */
export function AdCall() {
  const { colors } = useTheme();
  return (
    <Text
      {...CHROME_TEXT}
      numberOfLines={1}
      style={[Type.smallSemibold, styles.call, { color: colors.text, borderColor: colors.border }]}
    >
      Learn more
    </Text>
  );
}

/** Two soft shapes where an advertiser's picture would be. */
export function AdPicture({ style }: { style?: StyleProp<ViewStyle> }) {
  // The caller's style comes last and can override the rest. It also has to give the picture its
  // size, because both shapes are positioned absolutely and add none.
  const { colors } = useTheme();
  return (
    <View
      style={[
        styles.picture,
        gradientBackground(`linear-gradient(135deg, ${colors.surfaceElevated}, ${colors.surfaceSelected})`),
        style,
      ]}
    >
      <View style={[styles.sun, { backgroundColor: colors.border }]} />
      <View style={[styles.hill, { backgroundColor: colors.surface }]} />
    </View>
  );
}

/**
 * Sizes are shares of the picture, so the drawing scales with it. The hill is 140% wide and starts
 * at -20%, so it reaches 20% past both sides, and the picture's hidden overflow cuts it to a
 * curve. Using start and end mirrors the drawing in right-to-left layouts.
 */
const styles = StyleSheet.create({
  badge: {
    fontFamily: FontFamily.bold,
    borderWidth: 1,
    borderRadius: Radius.sm,
    paddingHorizontal: 4,
    overflow: 'hidden',
  },
  call: { borderWidth: 1, borderRadius: 16, paddingHorizontal: 12, paddingVertical: 6, overflow: 'hidden' },
  picture: { overflow: 'hidden' },
  sun: {
    position: 'absolute',
    top: '18%',
    end: '16%',
    width: '22%',
    aspectRatio: 1,
    borderRadius: Radius.full,
  },
  hill: {
    position: 'absolute',
    top: '58%',
    start: '-20%',
    width: '140%',
    aspectRatio: 1,
    borderRadius: Radius.full,
  },
});
