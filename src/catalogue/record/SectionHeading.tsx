import { StyleSheet, Text } from 'react-native';

import { textLineHeight } from '../../design/bones';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize } from '../../design/theme/tokens';
import { RECORD_RHYTHM } from './rhythm';

/** Names a short block of a title page, such as its synopsis. */
export function SectionHeading({ children }: { children: string }) {
  const { colors } = useTheme();
  return (
    <Text role="heading" style={[styles.heading, { color: colors.text }]}>
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  heading: {
    marginBottom: RECORD_RHYTHM.headingToRow,
    fontFamily: FontFamily.semibold,
    fontSize: FontSize.sub,
    lineHeight: textLineHeight(FontSize.sub),
  },
});
