/*
 * Draws a rounded band with a check mark and one line of text saying that the team delivered a
 * request. Given a press handler, the band is a link; otherwise it is a plain view with the same
 * look and the same test id.
 */
import { StyleSheet, Text, View } from 'react-native';

import { CheckIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { withAlpha } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/** On the page of a title that came because somebody asked for it. */
export function CommunityDeliveredRequestFlag({
  locale,
  onPress,
  testID,
}: {
  locale: LocaleCode;
  onPress?: () => void;
  testID?: string;
}) {
  const { colors } = useTheme();
  // Border and fill are the same green at different strengths, 0.32 and 0.1, and both forms of the
  // band share this style.
  const band = [
    styles.band,
    {
      borderColor: withAlpha(colors.successBright, 0.32),
      backgroundColor: withAlpha(colors.successBright, 0.1),
    },
  ];
  const content = (
    <>
      <CheckIcon size={13} color={colors.successBright} />
      <Text numberOfLines={1} style={[styles.label, { color: colors.successBrightText }]}>
        {t(locale, 'community.request.deliveredByTeam')}
      </Text>
    </>
  );
  if (!onPress) {
    return (
      <View style={band} testID={testID}>
        {content}
      </View>
    );
  }
  return (
    <Pressable accessibilityRole="link" hitSlop={SLOP} onPress={onPress} style={band} testID={testID}>
      {content}
    </Pressable>
  );
}

/**
 * Declared below the component but read when it renders, after the module has loaded. The band is
 * about 14 + 10 + 2 = 26 high at the default text size, so 12 above and below bring the touch area
 * to about 50.
 */
const SLOP = { top: 12, bottom: 12 } as const;

const styles = StyleSheet.create({
  band: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: Spacing.two + Spacing.half,
    paddingVertical: 5,
    borderWidth: 1,
    borderRadius: Radius.full,
    overflow: 'hidden',
  },
  label: { flexShrink: 1, fontFamily: FontFamily.semibold, fontSize: 11, lineHeight: 14 },
});
