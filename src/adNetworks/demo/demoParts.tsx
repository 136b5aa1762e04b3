/*
 * Small pieces that the demonstration ads share: the ad label, the call to action and a drawn
 * picture. They take their colours from the theme, and the label its words from the app's
 * language, so they follow changes of either.
 */
import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { gradientBackground } from '../../design/gradient';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Radius } from '../../design/theme/tokens';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { t } from '../../i18n/translate';
import { AdBadge, adStyles } from '../cards/adParts';

export function DemoBadge() {
  return <AdBadge label={t(useAppLocale(), 'ads.label')} />;
}

/** What an advertiser would call their next step. It leads nowhere here. */
export function AdCall() {
  const { colors } = useTheme();
  return (
    <Text
      {...CHROME_TEXT}
      numberOfLines={1}
      style={[adStyles.callToAction, { color: colors.text, borderColor: colors.border }]}
    >
      Learn more
    </Text>
  );
}

/** Two soft shapes where an advertiser's picture would be. */
export function AdPicture({ style }: { style?: StyleProp<ViewStyle> }) {
  const { colors } = useTheme();
  // The caller's style comes last and so wins over the gradient and the clipping.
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
 * Sizes are shares of the picture, so it fits any box. In one of 300 by 200, the sun is 66 wide,
 * 36 from the top and 48 from the end. The hill is 420 wide, begins 60 before the start edge and
 * 116 down, and the clipping leaves just its upper arc.
 */
const styles = StyleSheet.create({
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
