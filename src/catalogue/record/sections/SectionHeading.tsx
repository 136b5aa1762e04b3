import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';

import { textLineHeight } from '../../../design/bones';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, FontSize } from '../../../design/theme/tokens';
import { RECORD_RHYTHM } from '../rhythm';

/** Names a block of a title page: a short one, such as the synopsis, or in `SECTION_TITLE_PX` a list. */
export function SectionHeading({
  children,
  fontSize = FontSize.sub,
}: {
  children: ReactNode;
  fontSize?: number;
}) {
  const { colors } = useTheme();
  return (
    <Text
      accessibilityRole="header"
      style={[styles.heading, { fontSize, lineHeight: textLineHeight(fontSize), color: colors.text }]}
    >
      {children}
    </Text>
  );
}

export const SECTION_TITLE_PX = 17;

const styles = StyleSheet.create({
  heading: { marginBottom: RECORD_RHYTHM.headingToRow, fontFamily: FontFamily.semibold },
});
