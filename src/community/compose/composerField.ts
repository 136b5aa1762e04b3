import { StyleSheet, type StyleProp, type TextStyle } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, INPUT_FONT_SIZE, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';

/** How the fields of a post and of a request look; a text that has to be mended stands in a red frame. */
export function useComposerFieldLook(): (hasFault?: boolean) => StyleProp<TextStyle> {
  const { colors } = useTheme();
  return (hasFault = false) => [
    styles.field,
    {
      color: colors.text,
      backgroundColor: colors.surface,
      borderColor: hasFault ? colors.danger : colors.border,
    },
  ];
}

export const TEXT_FIELD = { minHeight: 96, textAlignVertical: 'top' } as const satisfies TextStyle;

const styles = StyleSheet.create({
  field: {
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.three,
    paddingVertical: Spacing.two,
    borderWidth: 1,
    borderRadius: Radius.lg,
    fontFamily: FontFamily.regular,
    fontSize: INPUT_FONT_SIZE,
  },
});
