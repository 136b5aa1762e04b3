/*
 * Renders a text link that pushes its reach for fingers beyond the text without overlapping its
 * neighbours. The reach is split unevenly above and below, and the lower part is also reserved as
 * margin.
 */
import { StyleSheet, Text } from 'react-native';

import { textLinkHitSlop, textLinkPressedStyle } from '../../../chrome/controls/textLinks';
import { textLineHeight } from '../../../design/bones';
import { Pressable } from '../../../design/Pressable';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET } from '../../../design/theme/tokens';
import { appRouter } from '../../../navigation/routerBinding';
import { goForward } from '../../../navigation/verbs';
import { RECORD_RHYTHM } from '../rhythm';

/** Leads from a section that shows a part of its list to the whole of it. */
export function SectionLink({
  label,
  href,
  fontSize,
  testID,
}: {
  label: string;
  href: string;
  fontSize: number;
  testID?: string;
}) {
  const { colors } = useTheme();
  // How far the touch area should go beyond one line of this size on either side.
  const reach = textLinkHitSlop(textLineHeight(fontSize)).top;
  // What the block above leaves no room for is added below.
  const above = Math.min(reach, RECORD_RHYTHM.blockToControl);
  // Whatever is cut off above moves below, so the total stays at twice the reach. With a reach of
  // 14 and 8 free above, that makes 8 above and 20 below.
  const below = 2 * reach - above;
  return (
    <Pressable
      accessibilityRole="link"
      ripple="none"
      hitSlop={{ top: above, bottom: below }}
      onPress={() => goForward(appRouter, href)}
      style={({ pressed }) => [styles.link, { marginBottom: below }, textLinkPressedStyle(pressed)]}
      testID={testID}
    >
      <Text style={[styles.label, { fontSize, lineHeight: textLineHeight(fontSize), color: colors.accent }]}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { alignSelf: 'flex-start', minWidth: MIN_TOUCH_TARGET, marginTop: RECORD_RHYTHM.blockToControl },
  label: { fontFamily: FontFamily.medium },
});
