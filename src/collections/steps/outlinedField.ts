import type { TextStyle } from 'react-native';

import type { ThemeColors } from '../../design/theme/palettes';
import { Spacing } from '../../design/theme/tokens';

/** The frame of a text field. It thickens with the focus, and the text stays where it is. */
export function outlinedField(colors: ThemeColors, focused: boolean, multiline = false): TextStyle {
  const borderWidth = focused ? 2 : 1;
  const padding = Spacing.three + 1 - borderWidth;
  return {
    borderWidth,
    borderColor: focused ? colors.text : colors.border,
    paddingHorizontal: padding,
    ...(multiline && { paddingTop: padding }),
    backgroundColor: 'transparent',
  };
}
